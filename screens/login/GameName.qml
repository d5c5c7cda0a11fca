import QtQuick
import Rome

// The game's name, on the login and update screens.
Carved {
    markup: "POMERIUM"
    color: Style.gold
    font { pixelSize: 104; letterSpacing: 12 }
    style: Text.Raised
}
