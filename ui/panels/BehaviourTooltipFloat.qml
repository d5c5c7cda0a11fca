import QtQuick
import Rome

Fader {
    anchors.fill: parent
    Toast { objectName: "words" }
}
