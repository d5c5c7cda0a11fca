import QtQuick
import Rome

// The slab behind panels.
Item {
    id: frame

    property string ground: "marble"  // "marble" or "parchment"
    property bool ornate: true  // has an ornament in each corner
    property bool hasBorderLines: true  // false where rows extend to the edge

    Shadow { reach: 26 }
    Rectangle {
        anchors.fill: parent
        radius: 3
        gradient: Gradient {
            GradientStop { position: 0; color: Style.bronzeLight }
            GradientStop { position: 0.12; color: Style.bronze }
            GradientStop { position: 0.8; color: Qt.darker(Style.bronze, 1.25) }
            GradientStop { position: 1; color: Style.bronzeDark }
        }
    }
    Rectangle { anchors { fill: parent; margins: 5 } color: Style.bronzeDark }
    Image {  // drawn at twice its size, so that it hardly repeats
        x: 6
        y: 6
        width: (parent.width - 12) / 2
        height: (parent.height - 12) / 2
        scale: 2
        transformOrigin: Item.TopLeft
        source: "image://stone/" + frame.ground
        fillMode: Image.Tile
    }
    Rectangle {  // makes the stone lighter at the top and darker below
        anchors { fill: parent; margins: 6 }
        gradient: Gradient {
            GradientStop { position: 0; color: "#30fffaf0" }
            GradientStop { position: 0.5; color: "#00a88860" }
            GradientStop { position: 1; color: "#2e8a6844" }
        }
    }
    Rectangle {
        visible: frame.hasBorderLines
        anchors { fill: parent; margins: 15 }
        color: "transparent"
        border { width: Style.hair; color: Style.bronze }
        opacity: 0.75
    }
    Repeater {
        model: frame.ornate ? 4 : 0
        Image {
            required property int index
            x: index % 2 ? frame.width - width - 10 : 10
            y: index > 1 ? frame.height - height - 10 : 10
            width: 40
            height: 40
            sourceSize: Qt.size(80, 80)
            source: "qrc:/ornaments/corner.svg"
            rotation: [0, 90, 270, 180][index]
            mipmap: true
        }
    }
    MouseArea { anchors.fill: parent; onWheel: {} }  // keeps taps from what lies behind
}
