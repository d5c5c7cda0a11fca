import QtQuick
import Rome

// A question within the alliance panel, with the seal of the player whom it concerns.
Loader {
    id: popup

    // { heading, textAbove, textBelow, person, name, note, yes, no, isDangerous }; undefined hides the question.
    // person: { seal, rank, leader, text }, with the player's name as its text
    // name, note: describe an alliance or house
    // yes, no: texts of the buttons
    // isDangerous: "yes" harms a player or can't be undone
    property var question
    signal yes
    signal closed

    active: !!question
    z: 2
    anchors.fill: parent

    sourceComponent: Popup {
        h: texts.height + 140
        title: popup.question?.heading ?? ""
        onClosed: popup.closed()
        Column {
            id: texts
            x: 70
            y: 78
            width: parent.width - 140
            spacing: 22
            Centred { objectName: "txtMessage1"; markup: popup.question?.textAbove ?? "" }
            UserSealAndSurround {
                visible: !!popup.question?.person
                anchors.horizontalCenter: parent.horizontalCenter
                size: 200  // large enough to read the rank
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
                Centred { markup: popup.question?.note ?? ""; color: Style.inkSoft }
            }
            Centred { objectName: "txtMessage2"; markup: popup.question?.textBelow ?? "" }
            Row {
                anchors.horizontalCenter: parent.horizontalCenter
                topPadding: 10
                spacing: 20
                Button {
                    objectName: "btnYes"
                    width: Math.max(240, implicitWidth)
                    face: popup.question?.isDangerous ? Style.clay : Style.tyrian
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
                    Component.onDestruction: previousFocus?.forceActiveFocus(Qt.TabFocusReason)
                    visible: text
                    width: 240
                    face: Style.stone
                    text: popup.question?.no ?? ""
                    onClicked: popup.closed()
                }
            }
        }
    }
}
