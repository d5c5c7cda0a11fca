import QtQuick
import Rome

// A view of the communications panel or the reports. It tells its panel how high that has to be, and which background it
// needs.
Fader {
    id: page

    property real neededHeight: 5000  // height that the view needs; by default more than any window has
    property bool hasParchment
    // True while chosen recipients would be lost with the panel: a tap beside it doesn't close it then.
    property bool holdsInput

    anchors.fill: parent
    Binding { target: page.parent; property: "neededHeight"; value: page.neededHeight }
    Binding { target: page.parent; property: "hasParchment"; value: page.hasParchment }
}
