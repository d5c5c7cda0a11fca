import QtQuick
import Rome

// A store of goods: the current amount, the amount after the trade, and the capacity.
Sheet {
    id: store

    // { name, sprite, stored, capacity }. `sprite`: a building, a place of the map or another picture; `stored`: the
    // current amount; `capacity`: 0 = unlimited
    property var record: ({})
    property real change  // amount that the trade adds; below 0 it removes some
    property int unitsInCargo: 1  // amounts are shown in cargoes of this many units
    readonly property real stored: record.stored ?? 0
    readonly property real capacity: record.capacity ?? 0
    readonly property real amountAfter: Math.max(0, stored + change)
    readonly property bool isMapPicture: /^(building|places)\//.test(record.sprite ?? "")

    function format(amount) {
        // Shows 9.5 instead of 9: with 9 it would look as if another unit fitted into a store for 10.
        // Tenths are cut off, since 0.97 isn't a unit that can be sold.
        const hasFraction = unitsInCargo === 1 && amount < 10 && amount % 1 >= 0.1
        return hasFraction ? Rich.tenths(Math.floor(amount * 10) / 10)
            : Rich.shortened(Math.floor(amount / unitsInCargo))
    }

    implicitWidth: 400
    implicitHeight: 168

    Item {
        id: view
        x: 12
        width: 140
        height: parent.height
        Icon {
            anchors.centerIn: parent
            size: Math.min(store.isMapPicture ? 140 : 100, store.height - 12)
            sprite: store.record.sprite ?? ""
            tint: Style.tyrian
        }
    }
    Column {
        anchors {
            left: view.right
            leftMargin: 14
            right: parent.right
            rightMargin: 18
            verticalCenter: parent.verticalCenter
        }
        spacing: 6
        Label {
            objectName: "txtSourceName"
            width: parent.width
            fontSizeMode: Text.HorizontalFit
            elide: Text.ElideRight
            markup: store.record.name ?? ""
            color: Style.inkSoft
        }
        Row {
            spacing: 8
            Strong {
                id: amount
                objectName: "txtValue"
                markup: store.format(store.amountAfter)
                font.pixelSize: Style.heading
                color: store.change > 0 ? Style.leaf
                    : store.change < 0 ? Style.tyrian
                    : Style.ink
            }
            Label {
                visible: store.capacity > 0
                anchors.baseline: amount.baseline
                markup: "/ " + store.format(store.capacity)
                color: Style.inkSoft
            }
        }
        Progress {  // a bar of the current amount and the one after the trade
            visible: store.capacity > 0
            width: parent.width
            height: 18
            Part {
                amount: Math.max(store.amountAfter, store.stored)
                color: store.change > 0 ? "#b9d98a" : "#c98aa8"
            }
            Part { amount: Math.min(store.amountAfter, store.stored); color: Style.laurel }
        }
    }

    component Part: Rectangle {  // a part of the bar, from its beginning
        property real amount
        x: 3
        y: 3
        visible: amount > 0
        width: Math.max(height, (parent.width - 6) * Math.min(1, amount / Math.max(1, store.capacity)))
        height: 12
        radius: 6
    }
}
