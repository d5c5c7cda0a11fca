import QtQuick
import Rome

// A wharf: goods change between the player's forum and the city's wharves, for denarii.
Fader {
    anchors.fill: parent
    Coins { }
    SubSubPnlResourceTrade { objectName: "trade"; anchors.fill: parent }
}
