import QtQuick
import Rome

// A short message above all panels, which disappears by itself.
Fader {
    anchors.fill: parent
    Toast { objectName: "words" }
}
