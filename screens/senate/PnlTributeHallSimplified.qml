import QtQuick
import Rome

// Five shelves of goods. Senators take from one of them when their turn comes, and vote for the next goods of the third
// and fourth.
PanelFrame {
    id: panel

    property string view  // "vote", "target", or "" for the shelves
    property var shelves: []  // [{ sprite, amount, isLocked, hint }]
    property bool canCollect
    property bool isTurnKnown  // the time of the player's next turn is known
    property bool waitsForRestock  // the player has no turn before the shelves are filled again
    property var votes: []  // [{ name, sprite, hint }]
    property var texts: ({})  // top, turn, turnHint, vote
    signal shelfTapped(int shelf)  // counts from 0
    signal voteTapped(int vote)  // index in `votes`

    w: 1240
    h: 700

    SubPnlVoteForTributeCommodity {
        objectName: "vote"
        visible: panel.view === "vote"
        anchors.fill: parent
    }
    SubPnlSelectTargetShardForTributeDelivery {
        objectName: "target"
        visible: panel.view === "target"
        anchors.fill: parent
    }

    Carved {
        id: head
        objectName: "txtTop"
        visible: !panel.view
        width: parent.width
        height: 56
        horizontalAlignment: Text.AlignHCenter
        markup: panel.texts.top ?? ""
        color: Style.tyrian
    }
    Row {
        objectName: "row1"
        visible: !panel.view
        anchors { top: head.bottom; topMargin: 16; horizontalCenter: parent.horizontalCenter }
        spacing: 20
        Repeater {
            model: panel.shelves.length
            TributeShelf {
                required property int index
                readonly property var record: panel.shelves[index] ?? {}
                objectName: "slotButton" + (index + 1)
                number: index + 1
                sprite: record.sprite
                amount: record.amount
                isLocked: record.isLocked
                hint: record.hint
                cannotCollect: !panel.canCollect
                onClicked: panel.shelfTapped(index)
            }
        }
    }
    Sheet {
        objectName: "row2"
        visible: !panel.view
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        height: 124
        Row {
            id: time
            objectName: "time"
            anchors {
                left: parent.left
                leftMargin: 28
                right: choices.left
                rightMargin: 16
                verticalCenter: parent.verticalCenter
            }
            spacing: 18
            Icon {
                id: sign
                sprite: panel.canCollect ? "IcnAccept" : "timer"
                tint: panel.canCollect ? Style.laurel : Style.tyrian
                size: 56
                anchors.verticalCenter: parent.verticalCenter
            }
            Column {
                width: parent.width - sign.width - parent.spacing
                anchors.verticalCenter: parent.verticalCenter
                Strong {
                    visible: !panel.isTurnKnown
                    width: parent.width
                    wrapMode: Text.Wrap
                    markup: panel.texts.turn ?? ""
                    color: panel.canCollect ? Style.leaf : Style.inkSoft
                    font.pixelSize: Style.body
                }
                TimeLeft {
                    objectName: "txtBottom"
                    visible: panel.isTurnKnown || panel.waitsForRestock
                    sprite: ""
                    textSize: panel.isTurnKnown ? Style.title : Style.body
                }
            }
        }
        Item { anchors.fill: time; Hint { text: panel.isTurnKnown ? panel.texts.turnHint ?? "" : "" } }
        Row {
            id: choices
            objectName: "right"
            visible: panel.votes.length
            anchors { right: parent.right; rightMargin: 20; verticalCenter: parent.verticalCenter }
            spacing: 16
            Label {
                markup: panel.texts.vote ?? ""
                color: Style.inkSoft
                anchors.verticalCenter: parent.verticalCenter
            }
            Repeater {
                model: panel.votes.length
                Button {
                    required property int index
                    readonly property var record: panel.votes[index] ?? {}
                    objectName: "tributeButton" + index
                    face: record.sprite ? Style.stone : Style.tyrian
                    text: record.name ?? ""
                    sprite: record.sprite || "IcnQuestionMark"
                    hint: record.hint ?? ""
                    onClicked: panel.voteTapped(index)
                }
            }
        }
    }
}
