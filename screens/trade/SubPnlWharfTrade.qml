import QtQuick
import Rome

// Trade between the player's forum and the city's wharves, for coins.
Fader {
    anchors.fill: parent
    Balance {}
    SubSubPnlResourceTrade { objectName: "trade"; anchors.fill: parent }
}
