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
                height: list.height / pager.pageSize
                focusPolicy: Qt.ClickFocus
                onClicked: list.tap(index)
            }
        }
    }
    Pager {
        id: pager
        objectName: "contSideButtons"
        anchors { horizontalCenter: write.horizontalCenter; top: tabs.bottom }
        visible: count > pageSize
        upright: true
        pageSize: 5
    }
    Button {
        id: write
        objectName: "btnCompose"
        anchors { right: parent.right; bottom: parent.bottom }
        sprite: "IcnCompose"
    }
}
