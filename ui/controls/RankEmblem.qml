import QtQuick
import Rome

// The emblem of a rank: a plate with the number between two branches of laurel, and a star for the highest ranks. Rank
// 0 has none.
Item {
    id: emblem

    property int rank
    property color tint: "#ffffff"     // colour of the seal's ring, for the city's leader and deputies
    property bool withPlate: true      // shows the plate with the number
    property string seal               // design of a seal in the middle

    width: 120; height: 120

    Item {  // drawn in 256 x 256, with room for a seal or portrait in the middle
        anchors.centerIn: parent
        width: 256; height: 256
        scale: emblem.width / 256

        Icon { anchors { centerIn: parent; verticalCenterOffset: -26 } sprite: emblem.rank ? emblem.seal : ""; tint: Style.gold; size: 120 }
        Repeater {
            model: Rich.rankLayers(emblem.rank)
            Icon {
                required property int index
                required property string modelData
                // positions of plate, rank, left branch, right branch and star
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
