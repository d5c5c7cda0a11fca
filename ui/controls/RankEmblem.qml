import QtQuick
import Rome

// A player's rank: a plate and its number between two branches of laurel, with a star for the highest. 0 shows nothing.
Item {
    id: emblem

    property int rank
    property color tint: "#ffffff"     // the seal's, by who leads the city
    property bool withPlate: true      // and its number
    property string seal               // what stands in the middle

    width: 120; height: 120

    Item {  // laid out on 256 x 256, its middle free for a seal or a portrait
        anchors.centerIn: parent
        width: 256; height: 256
        scale: emblem.width / 256

        Icon { anchors { centerIn: parent; verticalCenterOffset: -26 } sprite: emblem.rank ? emblem.seal : ""; tint: Style.gold; size: 120 }
        Repeater {
            model: Rich.rankLayers(emblem.rank)
            Icon {
                required property int index
                required property string modelData
                // plate, rank, left branch, right branch, star
                readonly property point place: [Qt.point(0, 63), Qt.point(0, 123), Qt.point(-82, -30), Qt.point(82, -30), Qt.point(0, -135)][index]
                anchors { centerIn: parent; horizontalCenterOffset: place.x; verticalCenterOffset: place.y }
                z: index === 1 ? 1 : index === 2 || index === 3 ? -1 : 0
                size: [190, 150, 216, 216, 76][index]
                sprite: modelData
                light: emblem.tint
                visible: emblem.withPlate || index > 1
                mirror: index === 3
            }
        }
    }
}
