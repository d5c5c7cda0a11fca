import QtQuick
import Rome

// The shop's page for buying card packs: at the right all kinds of packs, on the shelf the chosen kind in the amount to
// be bought.
Fader {
    id: page

    property var packs: []  // [{ name, sprite }]
    property int selectedPack  // index of the chosen kind
    signal packTapped(int pack)

    readonly property var record: packs[selectedPack] ?? {}

    anchors.fill: parent

    ShopWall {
        id: wall
        objectName: "LeftSide"
        width: parent.width - 380
        height: parent.height
        shelf: 288

        Strong {
            objectName: "txtCardPackName"
            y: 74
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            color: Style.tyrian
            font.pixelSize: Style.heading
        }
        Item {
            id: stack
            objectName: "cardpackcontainer"
            readonly property int maxShown: 20
            readonly property int rows: amount.value > 5 ? 2 : 1  // up to five packs are shown larger, in one row
            x: 36
            y: wall.shelf - height + 8
            width: parent.width - 72 - 130  // room for the number of further packs
            height: 160
            Repeater {
                model: stack.maxShown
                Icon {
                    required property int index
                    readonly property int packsPerRow: 5 * stack.rows
                    x: index % packsPerRow * stack.width / packsPerRow
                    y: index < packsPerRow ? stack.height - size : 0  // the lower row first
                    size: stack.height / stack.rows
                    sprite: page.record.sprite ?? ""
                    opacity: index < amount.value ? 1 : 0
                    Behavior on opacity { NumberAnimation { duration: Style.quick } }
                }
            }
            Tag {
                objectName: "contAdditionalPacks"
                property int shown: Math.max(0, amount.value - stack.maxShown)
                Behavior on shown { NumberAnimation { duration: 400 } }
                visible: amount.value > stack.maxShown
                anchors {
                    left: parent.right
                    leftMargin: 14
                    verticalCenter: parent.verticalCenter
                }
                width: 116
                height: 52
                markup: "+" + shown
            }
        }

        Column {
            anchors {
                left: parent.left
                right: amount.left
                verticalCenter: amount.verticalCenter
                margins: 36
            }
            spacing: 18
            Paragraph { objectName: "txtDescription" }
            Well {
                width: parent.width
                height: info.height + 24
                Paragraph {
                    id: info
                    objectName: "txtPlayerInfo"
                    x: 18
                    y: 12
                    width: parent.width - 36
                    color: Style.ivory
                }
            }
        }
        DigitStepper {
            id: amount
            anchors { right: buy.left; rightMargin: 32 }
            y: wall.frontCenter - height / 2
        }
        Button {
            id: buy
            objectName: "btnBuy"
            anchors { right: parent.right; rightMargin: 36; verticalCenter: amount.verticalCenter }
            width: 220
        }
    }

    Scroll {
        objectName: "CardPacksSideBar"
        anchors {
            left: wall.right
            leftMargin: 20
            right: parent.right
            top: parent.top
            bottom: open.top
            bottomMargin: 16
        }
        spacing: 8
        Repeater {
            model: page.packs.length
            Tappable {
                id: pack
                required property int index
                readonly property var record: page.packs[index] ?? {}
                readonly property bool isChosen: index === page.selectedPack
                width: parent?.width ?? 0  // the parent is gone while the shop closes
                height: 84
                transform: ButtonScale { button: pack }
                onClicked: page.packTapped(index)
                background: Plate {
                    face: pack.isChosen ? Style.tyrian
                        : pack.hovered ? Style.lit(Style.stone)
                        : Style.stone
                    pressed: pack.down
                    FocusRing { shown: pack.visualFocus }
                }
                contentItem: Item {
                    Icon {
                        objectName: "cardImage"
                        x: 14
                        anchors.verticalCenter: parent.verticalCenter
                        size: 72
                        sprite: pack.record.sprite ?? ""
                    }
                    Strong {
                        objectName: "contName"
                        x: 100
                        width: parent.width - x - 16
                        height: parent.height
                        fontSizeMode: Text.HorizontalFit
                        markup: pack.record.name ?? ""
                        color: pack.isChosen ? Style.ivory : Style.ink
                        font.pixelSize: Style.body
                    }
                }
            }
        }
    }
    Button {
        id: open
        objectName: "btnOpenPacks"
        anchors {
            left: wall.right
            leftMargin: 20
            right: parent.right
            rightMargin: Style.rail
            bottom: parent.bottom
        }
    }
}
