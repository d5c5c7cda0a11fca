import QtQuick
import Rome

// What the player has. At its ends the ways to more of it: the shop beside the aurei, the forum's store.
Item {
    id: bar

    property real cell: 118
    property int only: -1           // the senate shows one counter, in the corner: elsewhere it would hide a god's cloth
    property string loudest
    property string shopNews
    property bool storeOpen
    readonly property real cap: 74  // what a round end leaves free of the bar

    QtObject { // what is not shown lets taps through to the hall
        id: nowhere
        function contains(point: point): bool { return false }
    }

    width: cells.width + 2 * cap; height: 76

    MapPlate {
        x: cells.x + Math.max(0, bar.only) * bar.cell - (bar.only < 0 ? 12 : -4); y: 6
        width: bar.only < 0 ? cells.width + 24 : bar.cell - 8; height: 64
        radius: 5
    }
    Row {
        id: cells
        objectName: "topInfoBar"
        property Component entry: Counter {
            id: counter
            readonly property int place: Positioner.index
            readonly property bool stays: bar.only < 0 || bar.only === place
            width: bar.cell
            opacity: stays ? 1 : 0
            containmentMask: stays ? null : nowhere
            Rectangle { visible: counter.place > 0 && bar.only < 0; y: 16; width: Style.hair; height: 40; color: Style.bronze; opacity: 0.45 }
        }
        x: bar.only < 0 ? bar.cap : bar.width - (bar.only + 1) * bar.cell + 4; y: 2
    }
    IcnShop {
        objectName: "btnShop"
        property bool shown: true
        visible: shown && bar.only < 0
        Pip { text: bar.shopNews; loud: bar.loudest === "shop" }
    }
    Medal {
        objectName: "btnResources"
        property bool shown: true
        visible: shown && bar.only < 0
        anchors.right: parent.right
        size: 76
        sprite: "IcnCargo"
        face: bar.storeOpen ? Style.laurel : Style.dusk
    }
}
