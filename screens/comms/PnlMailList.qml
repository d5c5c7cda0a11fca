import QtQuick
import Rome

// The list of letters. Unread ones stand out.
CommsPage {
    id: page

    property var mails: []          // letters on the current page
    property string emptyText
    signal opened(int index)

    CountedTabs {
        id: tabs
        objectName: "TabSystem"
        x: 14
        z: 1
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
        Column {
            id: list
            anchors { fill: parent; margins: 1 }
            Repeater {
                model: page.mails.length
                MailLine {
                    required property int index
                    mail: page.mails[index] ?? ({})
                    width: list.width
                    height: list.height / 5  // five letters on a page
                    onClicked: page.opened(index)
                }
            }
        }
        Label {
            visible: !page.mails.length
            anchors.centerIn: parent
            width: parent.width - 80
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            markup: page.emptyText
            color: Style.inkSoft
            font.italic: true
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
