import QtQuick
import Rome

// The player's balances, with buttons to the shop and to the forum's goods at the ends.
Item {
    id: bar

    property real cellWidth: 118
    property int onlyCounter: -1  // index of the only visible counter, for the senate; -1 = all are visible
    property string loudest  // "shop" if the shop's sign attracts attention
    property string shopNews  // text of the shop's sign
    property bool isStoreOpen  // the goods of the forum are on show
    readonly property real endWidth: 74  // width for the button at each end

    QtObject {  // the mask of hidden counters: it contains no point, so that taps pass through them
        id: nowhere
        function contains(point: point): bool { return false }
    }

    width: cells.width + 2 * endWidth
    height: 76

    MapPlate {  // behind all counters, or behind the only visible one
        readonly property real overhang: bar.onlyCounter < 0 ? 12 : -4  // at each end
        x: cells.x + Math.max(0, bar.onlyCounter) * bar.cellWidth - overhang
        y: 6
        width: (bar.onlyCounter < 0 ? cells.width : bar.cellWidth) + 2 * overhang
        height: 64
        radius: 5
    }
    Row {
        id: cells
        objectName: "topInfoBar"
        property Component entry: Counter {
            id: counter
            readonly property int counterIndex: Positioner.index
            readonly property bool isShown: bar.onlyCounter < 0 || bar.onlyCounter === counterIndex
            width: bar.cellWidth
            opacity: isShown ? 1 : 0
            containmentMask: isShown ? null : nowhere
            Hairline {
                visible: counter.counterIndex > 0 && bar.onlyCounter < 0
                y: 16
                width: Style.hair
                height: 40
                opacity: 0.45
            }
        }
        // A single counter is moved to the right, until its plate ends at the edge of the bar.
        x: bar.onlyCounter < 0 ? bar.endWidth : bar.width - (bar.onlyCounter + 1) * bar.cellWidth + 4
        y: 2
    }
    IcnShop {
        objectName: "btnShop"
        property bool shown: true
        visible: shown && bar.onlyCounter < 0
        Pip { text: bar.shopNews; isLoud: bar.loudest === "shop" }
    }
    Medal {
        objectName: "btnResources"
        property bool shown: true
        visible: shown && bar.onlyCounter < 0
        anchors.right: parent.right
        sprite: "IcnCargo"
        face: bar.isStoreOpen ? Style.laurel : Style.dusk
    }
}
