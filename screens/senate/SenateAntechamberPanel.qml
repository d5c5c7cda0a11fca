import QtQuick
import Rome

// The players who wait for a seat. The button at the foot adds the player to the list; then a note says how much time
// is left.
SenateFrame {
    id: panel

    property bool isOutside  // the player is neither here nor in the hall
    property var texts: ({})  // count, player, house, rank, power, time
    property string number
    property string note  // what waiting costs, or when it ends

    w: 1240
    h: Math.max(680, Math.min(850, maxHeight))

    corner: Medal { objectName: "btnHelpRound"; face: Style.dusk; sprite: "IcnQuestionMark" }
    Row {
        id: count
        objectName: "txtNumPlayers"
        anchors.horizontalCenter: parent.horizontalCenter
        height: 44
        spacing: Style.gap
        Icon {
            sprite: "IcnSenate"
            tint: Style.tyrian
            size: 36
            anchors.verticalCenter: parent.verticalCenter
        }
        Label { height: parent.height; markup: panel.texts.count ?? ""; color: Style.inkSoft }
        Strong { height: parent.height; markup: panel.number }
    }
    Sheet {
        anchors {
            left: parent.left
            right: parent.right
            top: count.bottom
            topMargin: 14
            bottom: foot.visible ? foot.top : parent.bottom
            bottomMargin: foot.visible ? 20 : 0
        }
        CellTable {
            objectName: "contAntechamberPlayers"
            anchors { fill: parent; margins: 1 }
            columns: [
                { title: panel.texts.player, kind: "person", cell: "person" },
                { title: panel.texts.house, width: 130, kind: "god", cell: "god" },
                { title: panel.texts.rank, width: 140, cell: "rank", right: true },
                { title: panel.texts.power, width: 160, cell: "power", right: true, strong: true },
                { title: panel.texts.time, width: 240, cell: "time", right: true }
            ]
            emptySprite: "IcnSenate"
        }
    }
    Item {
        id: foot
        objectName: "contBottomButtons"
        visible: panel.isOutside || panel.note
        width: parent.width
        height: (panel.note ? note.implicitHeight : 0) + (panel.isOutside ? 96 : 0)
        anchors.bottom: parent.bottom
        Centred {
            id: note
            objectName: "txtNote"
            visible: markup
            markup: panel.note
            color: Style.inkSoft
        }
        PriceButton {
            objectName: "btnEnterAntechamber"
            visible: panel.isOutside
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
            width: reason ? parent.width - 80 : 460
            face: Style.laurel
        }
    }
}
