import QtQuick
import Rome

BehaviourInformationPanel {
    footHeight: 50
    Label {
        objectName: "txtCounter"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
        color: Style.inkSoft
    }
}
