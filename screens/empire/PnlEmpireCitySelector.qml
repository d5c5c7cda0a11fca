import QtQuick
import Rome

// The player's cities in the lower left corner. On the map, a tap on a city flies to it. In another player's city only
// one is shown, which leads home.
Fader {
    id: selector

    property bool isVisiting
    property real size: 128

    anchors.fill: parent

    Row {
        objectName: "overall"
        property Component entry: Item {
            property alias city: item
            width: selector.size
            height: selector.size
            CitySelectorItem {
                id: item
                objectName: "city"
                scale: parent.width / width
                transformOrigin: Item.TopLeft
            }
            Disc {
                visible: selector.isVisiting
                anchors {
                    horizontalCenter: parent.right
                    verticalCenter: parent.top
                    horizontalCenterOffset: -8
                    verticalCenterOffset: 8
                }
                size: 48
                face: Style.laurel
                sprite: "IcnHome"
            }
        }
        spacing: 18
    }
}
