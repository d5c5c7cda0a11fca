import QtQuick
import Rome

// The card of a god: a picture in a niche, the name, the power that the god lends, and a button to call on the god.
Item {
    id: card
    // { god, active, power, cap, rate, note, hint, reason, isSent }. `rate` is the power that is added each day, `note`
    // explains a higher cap. With a `reason` the god is still locked. `isSent`: the player's order is on its way.
    property var details: ({})
    property bool isRuling
    property string title  // on the pedestal: says that the god rules now, or next
    property var texts: ({})  // labels: rate, active, activate
    property real textHeight: 318  // below the niche, with room for a note
    signal buttonTapped
    readonly property bool isLocked: !!details.reason
    readonly property bool isBright: details.active || isRuling
    readonly property color dye: {
        const full = Gods.dye(details.god)
        if (isLocked) return "#b3a793"
        return isBright ? full : Qt.tint(full, "#a8cdbfa4")
    }

    Rectangle {  // the pillar beneath the niche
        anchors { fill: parent; topMargin: niche.height - 20 }
        radius: 3
        color: card.details.active ? "#f3f4df"
            : card.isLocked ? Style.paperLocked
            : Style.paper
        border { width: card.isRuling ? 3 : Style.hair; color: Style.bronze }
    }
    Niche {
        id: niche
        width: parent.width
        height: card.height - card.textHeight
        color: card.isRuling ? "#dcb14e" : Style.bronze
        rim: card.isRuling ? 9 : 5
        dye: card.dye
        shade: card.isBright ? "#80200810" : "#38200810"
        Icon {
            objectName: "imgGod"
            anchors {
                horizontalCenter: parent.horizontalCenter
                bottom: parent.bottom
                bottomMargin: card.title ? 34 : 4
            }
            size: Math.min(262, parent.height * 0.82)
            sprite: Gods.portrait(card.details.god)
            opacity: card.isLocked ? Style.pale
                : card.isBright ? 1
                : 0.8
        }
        Loader {  // the pedestal
            active: card.title
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
            sourceComponent: Rectangle {
                implicitHeight: 40
                color: card.isRuling ? Style.tyrian : Style.dusk
                border { width: 2; color: card.isRuling ? Style.gold : Style.bronze }
                Strong {
                    anchors.centerIn: parent
                    markup: card.title
                    color: Style.gold
                    font.pixelSize: Style.small
                    scale: Style.scaleToFit(implicitWidth, parent.width - 12)
                }
            }
        }
    }
    Column {
        anchors {
            left: parent.left
            right: parent.right
            top: niche.bottom
            topMargin: 10
            margins: 14
        }
        spacing: 4
        Carved {
            objectName: "txtGodName"
            anchors.horizontalCenter: parent.horizontalCenter
            markup: Gods.name(card.details.god)
            color: card.isLocked ? Style.inkSoft : Style.tyrian
        }
        Loader {
            width: parent.width
            active: !card.isLocked
            sourceComponent: Column {
                objectName: "txtContent"
                spacing: 6
                Row {
                    anchors.horizontalCenter: parent.horizontalCenter
                    spacing: 6
                    Strong {
                        markup: card.details.power ?? ""
                        font.pixelSize: Style.large
                        height: 52
                        color: card.details.active ? Style.leaf : Style.ink
                    }
                    Label {
                        markup: "/ " + card.details.cap
                        height: 47
                        verticalAlignment: Text.AlignBottom
                        color: Style.inkSoft
                    }
                }
                Progress {
                    width: parent.width
                    height: 14
                    fill: (card.details.power ?? 0) / (card.details.cap || 1)
                }
                Label {
                    anchors.horizontalCenter: parent.horizontalCenter
                    markup: (card.texts.rate ?? "") + " " + card.details.rate
                    color: Style.inkSoft
                    font.pixelSize: Style.small
                    scale: Style.scaleToFit(implicitWidth, parent.width)
                }
                Centred {
                    visible: markup
                    markup: card.details.note ?? ""
                    color: Style.leaf
                    font { pixelSize: Style.tiny; italic: true }
                }
            }
        }
    }
    Icon {
        anchors { horizontalCenter: parent.horizontalCenter; top: niche.bottom; topMargin: 70 }
        sprite: card.isLocked ? "icnLock" : ""
        tint: Style.inkDisabled
        size: 72
    }
    PriceButton {
        objectName: "tglActive"
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 12 }
        face: card.details.active ? Style.laurel
            : card.isLocked ? Style.disabled
            : Style.stone
        text: card.details.reason || (card.details.active ? card.texts.active : card.texts.activate) || ""
        hint: card.details.hint ?? ""
        sent: !!card.details.isSent
        onPaid: card.buttonTapped()
    }
}
