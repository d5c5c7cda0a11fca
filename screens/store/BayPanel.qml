import QtQuick
import Rome

// The base of a panel that stands in a bay of the shop.
Fader {
    anchors.fill: parent

    readonly property real shelf: parent?.shelf ?? 460  // y of the bay's shelf
    readonly property real frontCenter: parent?.frontCenter ?? 0  // y of the middle below the shelf
}
