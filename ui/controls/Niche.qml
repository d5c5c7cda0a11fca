import QtQuick
import Rome

// An arch in the wall, behind a god or other figures.
Rectangle {
    id: niche
    property color dye
    property real rim: 5  // width of the edge
    property color shade: "#60200810"  // the shadow at the top of the arch
    radius: width / 2
    color: Style.bronze
    Rectangle {  // below the arch the niche has straight sides
        width: parent.width
        height: parent.height / 2
        anchors.bottom: parent.bottom
        color: niche.color
    }
    Rectangle {
        anchors { fill: parent; margins: niche.rim }
        radius: width / 2
        color: niche.dye
        Rectangle {  // straight sides, too
            width: parent.width
            height: parent.height / 2
            anchors.bottom: parent.bottom
            color: niche.dye
        }
        Rectangle {
            anchors.fill: parent
            radius: width / 2
            gradient: Blend { from: niche.shade; to: "#00200810"; end: 0.75 }
        }
    }
}
