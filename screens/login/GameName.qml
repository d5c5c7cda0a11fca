import QtQuick
import Rome

// The game's name, on the login and update screens.
Strong {
    markup: "Pomerium"
    color: Style.gold
    font {
        family: Style.carved
        pixelSize: 104
        weight: Font.Normal
        capitalization: Font.AllUppercase
        letterSpacing: 12
    }
    style: Text.Raised
    styleColor: "#c0200a10"
}
