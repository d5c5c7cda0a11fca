import QtQuick
import Rome

// A view of the communications panel. It tells the panel how high it has to be, and which background it needs.
Fader {
    id: page

    property real neededHeight: 5000  // height that the view needs; by default more than any window has
    property bool parchment
    property bool holdsInput        // the player has chosen recipients, who would be lost with the panel

    anchors.fill: parent
    Binding { target: page.parent; property: "neededHeight"; value: page.neededHeight }
    Binding { target: page.parent; property: "parchment"; value: page.parchment }
}
