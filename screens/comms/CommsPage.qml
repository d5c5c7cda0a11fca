import QtQuick
import Rome

// A view of the communications panel. It says how high the slab has to be, and on what it is written.
Fader {
    id: page

    property real need: 5000        // all that there is
    property bool parchment

    anchors.fill: parent
    Binding { target: page.parent; property: "need"; value: page.need }
    Binding { target: page.parent; property: "parchment"; value: page.parchment }
}
