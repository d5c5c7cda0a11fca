import QtQuick
import Rome

// The upgrade of a building by donations: what the next level needs, its effects, and the latest gifts. A tap on goods
// opens their donation.
Fader {
    id: page

    property var goods: []  // [{ sprite, name, amount, fill, isNeeded, isMet }]
    property bool isComplete  // nothing is missing: any citizen can start the upgrade
    property bool isDonating  // the donation of a commodity is open

    anchors.fill: parent

    Item {
        visible: !page.isDonating
        anchors.fill: parent
        Strong { id: prompt; objectName: "txtChooseResourceMessage"; color: Style.tyrian }
        Row {
            id: grid
            objectName: "goods"
            anchors { top: prompt.bottom; topMargin: 12 }
            spacing: 9
            signal tapped(int index)
            Repeater {
                model: page.goods.length
                GoodsTile {
                    id: tile
                    required property int index
                    readonly property var record: page.goods[index] ?? {}
                    width: (page.width - (page.goods.length - 1) * grid.spacing) / page.goods.length
                    height: 132
                    isNotNeeded: !record.isNeeded
                    sprite: record.sprite
                    amount: record.amount
                    fill: record.fill
                    hint: record.name
                    supply: record.isNeeded && record.isMet ? "enough" : ""
                    pressable: record.isNeeded && !record.isMet
                    onClicked: if (pressable) grid.tapped(index)
                    Disc {  // complete, or a plus for what is missing
                        visible: tile.record.isNeeded
                        anchors { right: parent.right; top: parent.top; margins: -8 }
                        size: 36
                        face: tile.record.isMet ? Style.laurel : Style.tyrian
                        sprite: tile.record.isMet ? "IcnAccept" : "IcnCross"
                    }
                }
            }
        }
        Item {  // the effects of the next level; beside them the latest gifts, or the button to upgrade
            objectName: "contDonationsAndChanges"
            anchors {
                top: grid.bottom
                topMargin: 24
                left: parent.left
                right: parent.right
                bottom: parent.bottom
                bottomMargin: 2
            }
            Strong { id: nextLevel; objectName: "txtNext"; color: Style.tyrian }
            Scroll {
                anchors { top: nextLevel.bottom; topMargin: 8; bottom: parent.bottom }
                width: 420
                Facts { objectName: "txtChanges"; width: parent.width; lineHeight: 44 }
            }
            Sheet {
                visible: !page.isComplete
                anchors {
                    left: parent.left
                    leftMargin: 450
                    right: parent.right
                    top: parent.top
                    bottom: parent.bottom
                }
                Rows {
                    objectName: "DonationsScrollView"
                    anchors { fill: parent; margins: 2 }
                    delegate: ThingRow {
                        required property int index
                        required property var modelData
                        height: 76
                        hoverEnabled: false
                        striped: index % 2
                        sprite: modelData.sprite
                        text: modelData.giver
                        note: modelData.note
                        isOwn: modelData.isOwn
                        figure: modelData.amount
                    }
                }
            }
            Button {
                objectName: "btnUpgrade"
                visible: page.isComplete
                anchors { right: parent.right; bottom: parent.bottom }
                width: 320
                height: 80
                face: Style.laurel
                sprite: "IcnUpgrade"
            }
        }
    }
    Item { objectName: "donate"; anchors.fill: parent; visible: page.isDonating }
}
