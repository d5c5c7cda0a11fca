import QtQuick
import Rome

// A view of the communications panel. It tells the panel how high it has to be, and which background it needs.
Fader {
    id: page

    property real need: 5000        // height that the view needs; by default all there is
    property bool parchment

    anchors.fill: parent
    Binding { target: page.parent; property: "need"; value: page.need }
    Binding { target: page.parent; property: "parchment"; value: page.parchment }
}
