import QtQuick
import Rome

// A card for a cohort's troops, or for troops on offer.
Tappable {
    id: card

    property string sprite
    property string footText  // the level, the price or what is missing
    property color footColour: Style.ink
    property string emptyText  // text of an empty cohort
    property bool isLocked  // can't be used yet
    property int troops  // number in the cohort
    property int maxTroops  // number in a full cohort
    property bool hasInfo  // has an "i" button, which opens the page about these troops
    property string infoHint  // hint of that button
    property bool canTake: true  // otherwise the card is faint and only opens the page about the troops
    property bool sent  // ordered, and waits for the server's answer
    property bool isMovable  // can be dragged onto another card to swap cohorts
    property int swapTarget: -1  // index of the card that this one was dropped on
    signal swapped
    signal infoRequested

    implicitWidth: 178
    implicitHeight: 236
    hoverEnabled: !isLocked
    focusPolicy: isLocked ? Qt.NoFocus : Qt.TabFocus

    background: CardGround {
        card: card
        isLocked: card.isLocked
        shade: 0.5
        reach: 10
    }
    contentItem: Loader {
        sourceComponent: card.isLocked ? closed
            : card.sprite ? cohort
            : card.emptyText ? invitation
            : null
    }

    Component {
        id: closed
        Item { Icon { anchors.centerIn: parent; sprite: "icnLock"; tint: Style.inkDisabled; size: 56 } }
    }
    Component {
        id: invitation
        Item {
            Column {
                anchors.centerIn: parent
                spacing: 10
                Disc {
                    anchors.horizontalCenter: parent.horizontalCenter
                    size: 64
                    face: Style.laurel
                    sprite: "IcnCross"  // a plus
                }
                Strong {
                    anchors.horizontalCenter: parent.horizontalCenter
                    markup: card.emptyText
                    color: Style.laurel
                    font.pixelSize: Style.body
                }
            }
        }
    }
    Component {
        id: cohort
        Item {
            Rectangle {
                x: 10
                y: 10
                width: parent.width - 20
                height: 120
                gradient: Blend { from: "#e2d3c4"; to: "#b99e8e" }
                border { width: Style.hair; color: Style.bronze }
                Icon {
                    anchors.centerIn: parent
                    sprite: card.sprite
                    size: 108
                    opacity: card.canTake ? 1 : Style.pale
                }
                Spinner { anchors.centerIn: parent; visible: card.sent }
            }
            Strong {
                x: 8
                y: 134
                width: parent.width - 16
                height: 32
                markup: card.text
                font.pixelSize: Style.small
                fontSizeMode: Text.HorizontalFit
                horizontalAlignment: Text.AlignHCenter
            }
            Row {  // a disc for each troop of a full cohort, coloured if the cohort has it
                anchors.horizontalCenter: parent.horizontalCenter
                y: 170
                spacing: 6
                visible: card.maxTroops > 0
                Repeater {
                    model: card.maxTroops
                    Rectangle {
                        required property int index
                        width: 18
                        height: 18
                        radius: 9
                        color: index < card.troops ? Style.tyrian : Style.groove
                        border { width: 2; color: index < card.troops ? Style.gold : Style.bronze }
                    }
                }
            }
            Strong {
                // The item is centred, not its text: an icon in centred text would stay at the left.
                anchors.horizontalCenter: parent.horizontalCenter
                y: parent.height - 42
                height: 34
                scale: Style.scaleToFit(implicitWidth, parent.width - 12)
                markup: card.footText
                visible: markup
                color: card.footColour
                font.pixelSize: Style.small
            }
        }
    }
    MouseArea {  // lets the player drag the card onto another one
        id: mover
        anchors.fill: parent
        enabled: card.isMovable
        preventStealing: true
        property point start
        readonly property int dragDistance: 16  // a shorter movement is a tap
        onPressed: (mouse) => {
            start = Qt.point(mouse.x, mouse.y)
            card.down = true
        }
        onPositionChanged: (mouse) => {
            const isDrag = Math.abs(mouse.x - start.x) + Math.abs(mouse.y - start.y) > dragDistance
            if (isDrag || ghost.visible) {
                ghost.visible = true
                card.z = 9  // above the other cards
                ghost.x = mouse.x - start.x
                ghost.y = mouse.y - start.y
            }
        }
        function endDrag() {
            ghost.visible = false
            card.z = 0
            card.down = undefined  // follows the pointer again
        }
        onCanceled: endDrag()
        onReleased: (mouse) => {
            const wasDragged = ghost.visible
            endDrag()
            if (!wasDragged) {
                card.clicked()
                return
            }
            const drop = mover.mapToItem(card.parent, mouse.x, mouse.y)
            const target = card.parent.childAt(drop.x, drop.y)
            if (!target || target === card || !target.isMovable) return
            card.swapTarget = Array.from(card.parent.children).indexOf(target)
            card.swapped()
        }
        Late {
            id: ghost
            visible: false
            Plate {
                width: card.width
                height: 140
                opacity: 0.9
                face: Style.parchment
                Icon { anchors.centerIn: parent; sprite: card.sprite; size: 116 }
            }
        }
    }
    Loader {
        active: card.hasInfo
        z: 3
        anchors { right: parent.right; top: parent.top; margins: 8 }
        sourceComponent: Medal {
            size: Style.isLow ? 56 : 40  // large enough for a finger
            sprite: "IcnInfo"
            hint: card.infoHint
            onClicked: card.infoRequested()
        }
    }
}
