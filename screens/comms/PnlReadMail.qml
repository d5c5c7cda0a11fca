import QtQuick
import Rome

// One letter, with buttons to answer, forward or delete it.
CommsPage {
    id: page

    property string seal  // the sender's
    property bool listsRecipients
    hasParchment: true

    Item {
        id: letter
        objectName: "letter"
        anchors {
            left: parent.left
            leftMargin: 4
            top: parent.top
            bottom: buttons.top
            bottomMargin: 20
        }
        width: Math.min(900, parent.width - 60)

        Carved {
            id: subject
            objectName: "txtSubject"
            width: parent.width - 60
            wrapMode: Text.Wrap
            maximumLineCount: 2
            elide: Text.ElideRight
            color: Style.tyrian
            font.pixelSize: Style.large
        }
        Item {
            id: sender
            objectName: "topSection"
            anchors { top: subject.bottom; topMargin: 10 }
            width: parent.width
            height: 60
            Row {
                anchors.verticalCenter: parent.verticalCenter
                spacing: Style.gap
                Label {
                    objectName: "txtFrom"
                    color: Style.inkSoft
                    anchors.verticalCenter: parent.verticalCenter
                }
                Strong {
                    objectName: "txtSender"
                    font.pixelSize: Style.body
                    anchors.verticalCenter: parent.verticalCenter
                }
                Medal {
                    objectName: "btnBlock"
                    sprite: "IcnBlock"
                    size: 60
                    face: Style.dusk
                    anchors.verticalCenter: parent.verticalCenter
                }
            }
        }
        Row {
            id: recipients
            objectName: "ccSection"
            anchors.top: sender.bottom
            visible: page.listsRecipients
            height: visible ? Math.min(names.implicitHeight, 108) : 0  // three lines; more of them scroll
            spacing: Style.gap
            Label { id: toLabel; objectName: "txtCC"; color: Style.inkSoft }
            Scroll {
                width: letter.width - toLabel.width - Style.gap - 60
                height: parent.height
                Paragraph { id: names; objectName: "txtCCNames" }
            }
        }
        Hairline { id: rule; anchors { top: recipients.bottom; topMargin: 10 } height: 2 }
        Scroll {
            objectName: "inpMessage"
            anchors {
                top: rule.bottom
                topMargin: 22
                left: parent.left
                right: parent.right
                rightMargin: -Style.rail
                bottom: parent.bottom
            }
            Paragraph { objectName: "txtMessage"; width: letter.width; lineHeight: 1.12 }
        }
    }
    Icon {
        id: wax
        anchors { right: parent.right; rightMargin: 20; top: parent.top; topMargin: 16 }
        sprite: "WaxSeal"
        size: 190
        Seal {
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 32 }
            design: page.seal
            size: 74
        }
    }
    Label {
        objectName: "txtDate"
        anchors { horizontalCenter: wax.horizontalCenter; top: wax.bottom; topMargin: 16 }
        horizontalAlignment: Text.AlignHCenter
        color: Style.inkSoft
        font.pixelSize: Style.small
    }
    Row {
        id: buttons
        objectName: "bottomButtons"
        anchors { left: parent.left; bottom: parent.bottom }
        spacing: Style.gap
        Button { objectName: "btnDelete"; face: Style.stone; sprite: "IcnDelete" }
        Button { objectName: "btnForward"; face: Style.stone }
        Button { objectName: "btnReplyToAll"; face: Style.stone }
    }
    Button {
        objectName: "btnReply"
        anchors { right: parent.right; bottom: parent.bottom }
        sprite: "IcnCompose"
    }
}
