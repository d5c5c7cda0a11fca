import QtQuick
import Rome

// The emblem of a rank: a plate, a shield with a Roman numeral, two branches of laurel, and a star for the highest
// ranks. Rank 0 has no emblem.
Item {
    id: emblem

    property int rank
    property color light: "#fff"  // colour of the light on the emblem: golden for the city's leader
    property bool showsPlate: true  // the plate and its shield

    width: 120
    height: 120

    Item {  // drawn in 256 x 256, with room for a seal or portrait in the middle
        anchors.centerIn: parent
        width: 256
        height: 256
        scale: emblem.width / 256

        Repeater {
            model: Rich.rankLayers(emblem.rank)
            Icon {
                required property int index
                required property string modelData
                // Plate, shield with a Roman numeral, left branch, right branch and star
                readonly property var layout: [
                    { x: 0, y: 63, size: 190, belongsToPlate: true },
                    { x: 0, y: 123, size: 150, belongsToPlate: true, z: 1 },
                    { x: -82, y: -30, size: 216, z: -1 },
                    { x: 82, y: -30, size: 216, z: -1, isMirrored: true },
                    { x: 0, y: -135, size: 76 }
                ][index]
                anchors {
                    centerIn: parent
                    horizontalCenterOffset: layout.x
                    verticalCenterOffset: layout.y
                }
                z: layout.z ?? 0
                size: layout.size
                sprite: modelData
                light: emblem.light
                visible: emblem.showsPlate || !layout.belongsToPlate
                mirror: !!layout.isMirrored
            }
        }
        Icon {  // the rim of the shield
            anchors { centerIn: parent; verticalCenterOffset: 125 }
            z: 2
            size: 146
            sprite: emblem.rank > 0 && emblem.showsPlate ? "RankLevelIconsSheet/rankOnlyOverlay" : ""
            light: emblem.light
        }
    }
}
