import QtQuick
import Rome

// A god in a niche: name, the power that the god lends, and whether the player has called on this god.
Item {
    id: card
    // { god, active, power, cap, rate, note, reason }; with a reason the god is still locked
    property var who: ({})
    property bool rules
    property string title           // on the pedestal: the god rules now, or next
    property var words: ({})        // rate, active, activate
    signal pressed
    readonly property bool bright: who.active || rules
    readonly property color dye: {
        const full = Gods.dye(who.god)
        return who.reason ? "#b3a793" : bright ? full : Qt.tint(full, "#a8cdbfa4")
    }

    Rectangle {  // the pillar beneath the niche
        anchors { fill: parent; topMargin: niche.height - 20 }
        radius: 3
        color: card.who.active ? "#f3f4df" : card.who.reason ? "#d8ccb6" : Style.paper
        border { width: card.rules ? 3 : 1; color: Style.bronze }
    }
    GodNiche {
        id: niche
        width: parent.width; height: card.height - 318
        color: card.rules ? "#dcb14e" : Style.bronze; rim: card.rules ? 9 : 5
        dye: card.dye
        shade: card.bright ? "#80200810" : "#38200810"
        Icon {
            objectName: "imgGod"
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: card.title ? 34 : 4 }
            size: Math.min(262, parent.height * 0.82)
            sprite: "GodsVertical/" + Gods.picture(card.who.god)
            opacity: card.who.reason ? 0.45 : card.bright ? 1 : 0.8
        }
        Loader {  // the pedestal
            active: card.title
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
            sourceComponent: Rectangle {
                implicitHeight: 40
                color: card.rules ? Style.tyrian : Style.dusk
                border { width: 2; color: card.rules ? Style.gold : Style.bronze }
                Strong { anchors.centerIn: parent; markup: card.title; color: Style.gold; font.pixelSize: Style.small; scale: Math.min(1, (parent.width - 12) / implicitWidth) }
            }
        }
    }
    Column {
        anchors { left: parent.left; right: parent.right; top: niche.bottom; topMargin: 10; margins: 14 }
        spacing: 4
        Strong { objectName: "txtGodName"; anchors.horizontalCenter: parent.horizontalCenter; markup: Gods.name(card.who.god); color: card.who.reason ? Style.inkSoft : Style.tyrian; font { family: Style.carved; pixelSize: 34; weight: Font.Normal } }
        Loader {
            width: parent.width
            active: !card.who.reason
            sourceComponent: Column {
                objectName: "txtContent"
                spacing: 6
                Row {
                    anchors.horizontalCenter: parent.horizontalCenter
                    spacing: 6
                    Strong { markup: card.who.power ?? ""; font.pixelSize: 44; height: 52; color: card.who.active ? Style.leaf : Style.ink }
                    Label { markup: "/ " + card.who.cap; height: 47; verticalAlignment: Text.AlignBottom; color: Style.inkSoft; font.pixelSize: 25 }
                }
                Progress { width: parent.width; implicitHeight: 14; fill: Math.min(1, (card.who.power ?? 0) / (card.who.cap || 1)) }
                Label { anchors.horizontalCenter: parent.horizontalCenter; markup: (card.words.rate ?? "") + ": " + card.who.rate; color: Style.inkSoft; font.pixelSize: 21; scale: Math.min(1, parent.width / implicitWidth) }
                Label { width: parent.width; horizontalAlignment: Text.AlignHCenter; wrapMode: Text.Wrap; visible: markup; markup: card.who.note ?? ""; color: Style.leaf; font { pixelSize: 21; italic: true } }
            }
        }
    }
    Loader { active: !!card.who.reason; anchors { horizontalCenter: parent.horizontalCenter; top: niche.bottom; topMargin: 70 } sourceComponent: Icon { sprite: "icnLock"; tint: Style.inkDisabled; size: 72 } }
    PriceButton {
        objectName: "tglActive"
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 12 }
        face: card.who.active ? Style.laurel : card.who.reason ? Style.disabled : Style.stone
        text: card.who.reason || (card.who.active ? card.words.active : card.words.activate) || ""
        hint: card.who.hint ?? ""
        onPaid: card.pressed()
    }
}
