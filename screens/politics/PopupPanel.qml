import QtQuick
import Rome

// A question within the alliance panel, with the seal of the player whom it concerns.
Loader {
    id: popup

    // { heading, textAbove, textBelow, person, name, note, yes, no, isBad }; undefined hides the question.
    // person: { seal, rank, leader, text }, with the player's name as its text
    // name, note: describe an alliance or house
    // yes, no: texts of the buttons
    // isBad: "yes" harms a player or can't be undone
    property var question
    signal yes
    signal closed

    active: !!question
    z: 2
    anchors { fill: parent; margins: -34; topMargin: -58 }  // up to the edge of the panel's frame

    sourceComponent: Item {
        Rectangle {
            objectName: "CloseMask"
            anchors.fill: parent
            color: Style.veil
            opacity: 0.6
            MouseArea { anchors.fill: parent; onClicked: popup.closed(); onWheel: {} }
        }
        Item {
            // on a phone, below the panel's heading
            anchors { centerIn: parent; verticalCenterOffset: scale < 1 ? 30 : 0 }
            width: 860
            height: texts.height + 140
            scale: Math.min(1, (popup.height - 130) / height)
            Frame { anchors.fill: parent; MouseArea { anchors.fill: parent } }
            Heading {
                anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.top }
                text: popup.question?.heading ?? ""
            }
            Column {
                id: texts
                x: 70
                y: 78
                width: parent.width - 140
                spacing: 22
                Label {
                    objectName: "txtMessage1"
                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    wrapMode: Text.Wrap
                    markup: popup.question?.textAbove ?? ""
                }
                UserSealAndSurround {
                    visible: !!popup.question?.person
                    anchors.horizontalCenter: parent.horizontalCenter
                    size: 200       // large enough to read the rank
                    enabled: false
                    seal: popup.question?.person?.seal ?? ""
                    rank: popup.question?.person?.rank ?? 0
                    leader: popup.question?.person?.leader ?? ""
                    name: popup.question?.person?.text ?? ""
                }
                Column {
                    visible: !!popup.question?.name
                    width: parent.width
                    Carved {
                        width: parent.width
                        horizontalAlignment: Text.AlignHCenter
                        markup: popup.question?.name ?? ""
                        color: Style.tyrian
                    }
                    Label {
                        width: parent.width
                        horizontalAlignment: Text.AlignHCenter
                        markup: popup.question?.note ?? ""
                        color: Style.inkSoft
                    }
                }
                Label {
                    objectName: "txtMessage2"
                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    wrapMode: Text.Wrap
                    markup: popup.question?.textBelow ?? ""
                }
                Row {
                    anchors.horizontalCenter: parent.horizontalCenter
                    topPadding: 10
                    spacing: 20
                    Button {
                        objectName: "btnYes"
                        width: Math.max(240, implicitWidth)
                        face: popup.question?.isBad ? Style.clay : Style.tyrian
                        text: popup.question?.yes ?? ""
                        onClicked: popup.yes()
                    }
                    Button {
                        objectName: "btnNo"
                        // As in other questions, the harmless answer has the keyboard focus.
                        property Item previousFocus
                        Component.onCompleted: {
                            if (!text) return
                            previousFocus = Window.activeFocusItem
                            forceActiveFocus(Qt.TabFocusReason)
                        }
                        Component.onDestruction: previousFocus?.forceActiveFocus(Qt.OtherFocusReason)
                        visible: text
                        width: 240
                        face: Style.stone
                        text: popup.question?.no ?? ""
                        onClicked: popup.closed()
                    }
                }
            }
            Medal {
                objectName: "btnExit"
                anchors {
                    horizontalCenter: parent.right
                    verticalCenter: parent.top
                    horizontalCenterOffset: -16
                    verticalCenterOffset: 16
                }
                size: 76
                sprite: "IcnCancel"
                onClicked: popup.closed()
            }
        }
    }
}
