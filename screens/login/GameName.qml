import QtQuick
import Rome

// Where the game begins.
Strong {
    markup: "Pomerium"
    color: Style.gold
    font { family: Style.carved; pixelSize: 104; weight: Font.Normal; capitalization: Font.AllUppercase; letterSpacing: 12 }
    style: Text.Raised; styleColor: "#c0200a10"
}
