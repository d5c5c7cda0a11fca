import QtQuick
import Rome

// One side of a battle: the number of troops before and after.
Column {
    id: side

    property var army  // { name, owner, troops: [{ sprite, name, total, remaining }] }

    component Losses: Item {
        property int total
        property int remaining
        anchors.right: parent.right
        width: 160
        height: 34
        Strong {
            anchors { right: parent.right; rightMargin: 88; verticalCenter: parent.verticalCenter }
            markup: parent.total
            font.pixelSize: Style.body
            color: parent.remaining < parent.total ? Style.inkSoft : Style.ink
        }
        Icon {
            x: parent.width - 74
            anchors.verticalCenter: parent.verticalCenter
            sprite: parent.remaining < parent.total ? "IcnRightTriangle" : ""
            tint: Style.bronze
            size: 16
        }
        Strong {
            anchors { right: parent.right; rightMargin: 12; verticalCenter: parent.verticalCenter }
            visible: parent.remaining < parent.total
            markup: parent.remaining
            color: Style.clay
            font.pixelSize: Style.body
        }
    }
    Item {
        width: parent.width
        height: 64
        Strong {
            id: name
            anchors { left: parent.left; bottom: parent.bottom; bottomMargin: 8 }
            markup: side.army.name
            color: Style.tyrian
            font.pixelSize: Style.body
        }
        Label {
            anchors { left: name.right; leftMargin: 10; baseline: name.baseline }
            width: parent.width - x - 170
            elide: Text.ElideRight
            markup: side.army.owner
            color: Style.inkSoft
            font.pixelSize: Style.small
        }
        Losses {
            anchors { bottom: parent.bottom; bottomMargin: 8 }
            total: side.army.troops.reduce((sum, troop) => sum + troop.total, 0)
            remaining: side.army.troops.reduce((sum, troop) => sum + troop.remaining, 0)
        }
        Hairline { anchors.bottom: parent.bottom }
    }
    Repeater {
        model: side.army.troops
        Rectangle {
            id: troop
            required property int index
            required property var modelData
            width: side.width
            height: 50
            color: index % 2 ? Style.stripe : "transparent"
            Icon {
                x: 8
                anchors.verticalCenter: parent.verticalCenter
                sprite: troop.modelData.sprite
                size: 44
            }
            Label {
                x: 66
                anchors.verticalCenter: parent.verticalCenter
                width: parent.width - 230
                elide: Text.ElideRight
                markup: troop.modelData.name
            }
            Losses {
                anchors.verticalCenter: parent.verticalCenter
                total: troop.modelData.total
                remaining: troop.modelData.remaining
            }
        }
    }
}
