import QtQuick
import Rome

// The city's chat: the player's own lines at the right, the others at the left.
CommsPage {
    Sheet {
        anchors {
            left: parent.left
            right: parent.right
            top: parent.top
            bottom: inputRow.top
            bottomMargin: 20
        }
        Rows {
            objectName: "ChatListRect"
            anchors { fill: parent; margins: 1; leftMargin: 24; rightMargin: 20 }
            followsEnd: true
            header: Item { height: 20 }
            footer: Item { height: 16 }
            delegate: ChatLine {
                required property var modelData
                width: ListView.view.rowWidth
                isOwn: modelData.isOwn
                seal: modelData.seal
                continuesLast: modelData.continuesLast
                name: modelData.name
                time: modelData.time
                date: modelData.date
                message: modelData.message
            }
        }
    }
    Item {
        id: inputRow
        objectName: "InputFieldAndSendButton"
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        height: Style.touch
        Input {
            objectName: "inputField"
            anchors { left: parent.left; right: send.left; rightMargin: 16 }
            countsDown: true
            font.pixelSize: Style.body
        }
        Button { id: send; objectName: "btnSend"; anchors.right: parent.right }
    }
}
