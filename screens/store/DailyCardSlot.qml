import QtQuick
import Rome

// A slot for daily cards. In the storefront a tag on the shelf shows its price, or the time until the next card. On the
// table it has a large button, and a tap puts a collected card away.
Tappable {
    id: slot

    required property int index
    // { isOpen, isReady, isSent, time, exactTime, price, note, isLocked, hasTwoCards, cards }. A slot that isn't open can
    // be bought, unless it is locked because another one has to be bought before. Both times say when the next card
    // comes: `time` is short, for the tag; `exactTime` is for the table.
    property var record: ({})
    property real shelf  // y of the shelf on which the cards stand
    property bool isCompact  // a low window: smaller cards
    property bool isOnTable  // on the shop's page of daily cards, which shows them on a table
    property string collectText
    property string readyText  // shown on the table
    property string readyInText

    readonly property var collected: record.cards ?? []  // collected, and not put away yet
    // Shown by a card that lies face down; "Av" = available, "UnAv" = unavailable
    readonly property string back: record.isOpen ? "Av" : "UnAv"
    readonly property bool sent: !!record.isSent  // waits for the server's answer, see ui/InputGuard.h
    property bool isSwapped  // of two cards, the second lies in front
    readonly property int numCollected: collected.length
    ignoresDoubleTap: numCollected < 2  // the second tap would put the new card away, or collect the next one
    signal tapped

    implicitWidth: 226
    enabled: numCollected > 1 ? true  // a tap swaps the two cards
        : isOnTable ? numCollected > 0 || !!record.isReady
        : !record.isLocked && !record.time  // the slot can be bought, or its card collected
    transform: ButtonScale { button: slot }
    onClicked: {
        if (numCollected > 1 && record.time) isSwapped = !isSwapped  // until the next cards are due
        else tapped()
    }
    background: Item { FocusRing { shown: slot.visualFocus; gap: -6 } }
    contentItem: Item {
        Loader {
            active: !!slot.record.hasTwoCards
            x: 34
            y: slot.shelf - height - 8
            sourceComponent: StoreCard {
                size: slot.record.isOpen ? 206 : 186
                faceDown: slot.numCollected < 2
                back: slot.back
                record: slot.collected[slot.isSwapped ? 0 : 1]
            }
        }
        Rays {
            anchors.horizontalCenter: parent.horizontalCenter
            y: slot.shelf - 390
            spin: 0
            size: 420
            sprite: slot.record.isReady ? "Ornaments/rays" : ""
        }
        StoreCard {
            x: slot.record.hasTwoCards ? 4 : (slot.width - size) / 2
            y: slot.shelf - height + 2
            size: !slot.record.isOpen ? 186
                : slot.isCompact || slot.record.hasTwoCards ? 206
                : 222
            faceDown: !slot.numCollected
            back: slot.back
            record: slot.collected[slot.isSwapped && slot.numCollected > 1 ? 1 : 0]
        }
        Plate {  // the tag, or on the table the button
            id: tag
            // On the table it is hidden if the next card is due, but the last one hasn't been put away yet.
            visible: !slot.isOnTable || !slot.record.isOpen || !!slot.record.isReady || !!slot.record.exactTime
            anchors.horizontalCenter: parent.horizontalCenter
            y: slot.shelf + 14
            width: slot.isOnTable ? 216 : 200
            height: slot.isOnTable ? 96 : 60
            face: slot.record.isReady ? Style.laurel
                : slot.record.isOpen ? Style.dusk
                : slot.record.isLocked || slot.isOnTable ? Style.disabled
                : Style.tyrian
            Spinner { anchors.centerIn: parent; size: 44; visible: slot.sent }
            Loader {
                anchors.centerIn: parent
                visible: !slot.sent
                sourceComponent: {
                    if (slot.isOnTable) return slot.record.isOpen ? buttonText : lock
                    if (slot.record.isReady) return collect
                    return slot.record.isOpen ? timeLeft : price
                }
            }
        }
        Centred {
            visible: !slot.isOnTable
            anchors { top: tag.bottom; topMargin: 10; horizontalCenter: parent.horizontalCenter }
            width: parent.width - 24
            lineHeight: 0.9
            markup: slot.record.note ?? ""
            color: Style.inkSoft
            font.pixelSize: Style.small
        }
    }

    // The contents of the tag or button.
    Component { id: collect; Strong { markup: slot.collectText; color: Style.ivory } }
    Component {
        id: timeLeft
        Amount {
            visible: markup
            sprite: "timer"
            tint: Style.ivory
            size: 28
            markup: slot.record.time ?? ""
            color: Style.ivory
            textSize: Style.body
        }
    }
    Component {
        id: price
        Amount {
            layoutDirection: Qt.RightToLeft
            sprite: "vevovo_small_pile"
            size: 38
            pictureOpacity: slot.record.isLocked ? Style.pale : 1
            markup: slot.record.price ?? ""
            color: slot.record.isLocked ? Style.inkSoft : Style.gold
        }
    }
    Component {
        id: buttonText
        Column {
            objectName: "txtBtn"
            width: tag.width - 20
            Strong {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                fontSizeMode: Text.HorizontalFit
                markup: slot.record.isReady ? slot.readyText : slot.readyInText
                color: slot.record.isReady ? Style.ivory : Style.gold
                font.pixelSize: slot.record.isReady ? Style.body : Style.small
            }
            Strong {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                fontSizeMode: Text.HorizontalFit
                markup: slot.record.isReady ? slot.collectText : slot.record.exactTime ?? ""
                color: Style.ivory
                font.pixelSize: slot.record.isReady ? Style.small : Style.body
            }
        }
    }
    Component {
        id: lock
        Icon { objectName: "imgLock"; sprite: "icnLock"; tint: Style.inkSoft; size: 48 }
    }
}
