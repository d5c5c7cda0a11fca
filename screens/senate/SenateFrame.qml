import QtQuick
import Rome

// A panel over the senate's hall, beside the side panel if the window is wide enough.
PanelFrame {
    anchors.leftMargin: parent?.width > 1700 ? Style.besideSenate : 0
    offset: Qt.point(0, 10)
}
