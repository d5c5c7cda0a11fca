import QtQuick
import Rome

// The list of letters. Unread ones stand out.
CommsPage {
    CountedTabs {
        id: tabs
        objectName: "TabSystem"
        width: parent.width - 300
    }
    Sheet {
        anchors {
            top: tabs.bottom
            left: parent.left
            right: write.left
            rightMargin: 24
            bottom: parent.bottom
        }
        Rows {
            id: list
            objectName: "letters"
            anchors { fill: parent; margins: 1 }
            delegate: MailLine {
                required property int index
                required property var modelData
                mail: modelData
                width: list.rowWidth
                height: list.height / 5  // five letters on a page
                focusPolicy: Qt.ClickFocus
                onClicked: list.tap(index)
            }
        }
    }
    Pager {
        objectName: "contSideButtons"
        anchors { horizontalCenter: write.horizontalCenter; top: tabs.bottom }
        visible: count > size
        upright: true
        size: 5
    }
    Button {
        id: write
        objectName: "btnCompose"
        anchors { right: parent.right; bottom: parent.bottom }
        sprite: "IcnCompose"
    }
}
