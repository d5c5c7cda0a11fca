import QtQuick
import Rome

// The form for a letter: recipients, subject and text.
CommsPage {
    id: page

    property bool hasFixedRecipients  // the recipients can't be changed
    hasParchment: true

    Column {
        id: address
        anchors { left: parent.left; right: parent.right }
        spacing: 16

        component Line: Item {  // a label and its field
            default property alias fields: fieldArea.data
            width: parent?.width ?? 0
            height: Style.touch
            Label { objectName: "txt"; width: 150; height: parent.height; color: Style.inkSoft }
            Item { id: fieldArea; anchors { fill: parent; leftMargin: 160 } }
        }
        Line {
            objectName: "topSection"
            Rectangle {
                anchors {
                    fill: parent
                    rightMargin: page.hasFixedRecipients ? 0 : change.width + 16
                }
                radius: 4
                color: Qt.alpha(Style.paper, 0.25)
                border { width: Style.hair; color: Style.bronze }
                Strong {
                    objectName: "txtRecipientName"
                    anchors { fill: parent; leftMargin: 22; rightMargin: 22 }
                    elide: Text.ElideRight
                    color: Style.tyrian
                    font.pixelSize: Style.body
                }
                TapHandler { enabled: !page.hasFixedRecipients; onTapped: change.clicked() }
            }
            Button {
                id: change
                objectName: "btnOpenSearch"
                visible: !page.hasFixedRecipients
                anchors.right: parent.right
                face: Style.stone
            }
        }
        Line {
            objectName: "middleSection"
            Input {
                objectName: "inpSubject"
                anchors.fill: parent
                countsDown: true
                font.pixelSize: Style.body
            }
        }
    }
    Label {
        objectName: "txtMessage"
        anchors { top: address.bottom; topMargin: 30 }
        color: Style.inkSoft
    }
    InputArea {
        objectName: "inpMessage"
        anchors {
            top: address.bottom
            topMargin: 16
            left: parent.left
            leftMargin: 160
            right: parent.right
            bottom: send.top
            bottomMargin: 20
        }
    }
    PriceButton {
        id: send
        objectName: "btnSend"
        anchors { right: parent.right; bottom: parent.bottom }
        width: 200
        height: Style.touch
    }
}
