import QtQuick
import Rome

// The upgrade of a building by donations: what the next level needs, its effects, and the latest gifts. A tap on goods
// opens their donation.
Fader {
    id: page
    anchors.fill: parent

    property var goods: []          // always nine, in this order: [{ sprite, name, amount, fill, asked, met }]
    property bool complete  // nothing is missing: any citizen can start the upgrade
    property bool giving  // the donation of a commodity is open

    Item {
        visible: !page.giving
        anchors.fill: parent
        Strong { id: prompt; objectName: "txtChooseResourceMessage"; color: Style.tyrian }
        Row {
            id: grid
            objectName: "goods"
            anchors { top: prompt.bottom; topMargin: 12 }
            spacing: 9
            signal tapped(int index)
            Repeater {
                model: page.goods
                GoodsTile {
                    id: tile
                    required property int index
                    required property var modelData
                    implicitWidth: (page.width - 8 * grid.spacing) / 9; implicitHeight: 132
                    opacity: modelData.asked ? 1 : 0.4
                    sprite: modelData.sprite
                    amount: modelData.amount
                    fill: modelData.fill
                    hint: modelData.name
                    frame: modelData.asked && modelData.met ? "enough" : ""
                    pressable: modelData.asked && !modelData.met
                    onClicked: if (pressable) grid.tapped(index)
                    Rectangle {  // the gifts, and the button to upgrade
                        visible: tile.modelData.asked
                        anchors { right: parent.right; top: parent.top; margins: -8 }
                        width: 34; height: 34; radius: 17
                        color: tile.modelData.met ? Style.laurel : Style.tyrian
                        border { width: 2; color: Style.ivory }
                        Icon { anchors.centerIn: parent; sprite: tile.modelData.met ? "IcnAccept" : "IcnCross"; tint: Style.ivory; size: 18 }
                    }
                }
            }
        }
        Item {
            objectName: "contDonationsAndChanges"
            anchors { top: grid.bottom; topMargin: 24; left: parent.left; right: parent.right; bottom: parent.bottom; bottomMargin: 2 }
            Strong { id: brings; objectName: "txtNext"; color: Style.tyrian }
            Scroll {
                anchors { top: brings.bottom; topMargin: 8; bottom: parent.bottom }
                width: 420
                Facts { objectName: "txtChanges"; width: parent.width; lineHeight: 44 }
            }
            Rectangle {
                visible: !page.complete
                anchors { left: parent.left; leftMargin: 450; right: parent.right; top: parent.top; bottom: parent.bottom }
                color: Style.paperLit
                border { width: Style.hair; color: Style.bronze }
                Rows {
                    id: list
                    objectName: "DonationsScrollView"
                    anchors { fill: parent; margins: 2 }
                    delegate: ThingRow {
                        required property int index
                        required property var modelData
                        width: list.rowWidth; implicitHeight: 76
                        hoverEnabled: false
                        striped: index % 2
                        sprite: modelData.sprite
                        text: modelData.who; note: modelData.note
                        isOwn: modelData.isOwn
                        figure: modelData.amount
                    }
                }
            }
            Button { objectName: "btnUpgrade"; visible: page.complete; anchors { right: parent.right; bottom: parent.bottom } implicitWidth: 320; implicitHeight: 80; face: Style.laurel; sprite: "IcnUpgrade" }
        }
    }
    Item { objectName: "donate"; anchors.fill: parent; visible: page.giving }
}
