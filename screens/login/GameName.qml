import QtQuick
import Rome

// The game's name, on the login and update screens.
Carved {
    markup: "Pomerium"
    color: Style.gold
    font { pixelSize: 104; capitalization: Font.AllUppercase; letterSpacing: 12 }
    style: Text.Raised
    styleColor: Style.outline
}
