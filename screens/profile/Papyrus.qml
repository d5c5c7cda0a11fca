import QtQuick
import Rome

// A papyrus between two rods, with the drawing of a research.
Item {
    id: papyrus

    property string sprite

    Rectangle {
        id: sheet
        anchors { fill: parent; margins: 12; leftMargin: 22; rightMargin: 22 }
        color: Style.parchment
        border { width: Style.hair; color: "#b08d58" }
        clip: true

        Image {
            anchors { fill: parent; margins: 1 }
            source: "image://stone/parchment"
            fillMode: Image.Tile
        }
        Icon {
            anchors.centerIn: parent
            sprite: "Ornaments/light"
            soft: true
            size: Math.round(parent.height * 1.2)
            opacity: 0.8
        }
        Repeater {  // construction lines: three circles
            model: 3
            Rectangle {
                required property int index
                anchors.centerIn: parent
                width: sheet.height * [0.84, 0.66, 1.2][index]
                height: width
                radius: width / 2
                color: "transparent"
                border { width: index ? Style.hair : 2; color: Style.bronze }
                opacity: [0.5, 0.35, 0.25][index]
            }
        }
        Hairline { anchors.centerIn: parent; opacity: 0.3 }  // the axes
        Hairline { anchors.centerIn: parent; width: Style.hair; height: parent.height; opacity: 0.3 }
        Icon {
            objectName: "imgMain"
            anchors.centerIn: parent
            sprite: papyrus.sprite
            size: Math.round(sheet.height * 0.6)
        }
        Repeater {  // shadows below the rods
            model: 2
            Rectangle {
                required property int index
                width: sheet.width
                height: 34
                y: index ? sheet.height - height : 0
                rotation: index ? 180 : 0
                gradient: Blend { from: "#70603c18"; to: "#00603c18" }
            }
        }
    }
    Repeater {  // the rods
        model: 2
        Item {
            required property int index
            width: papyrus.width
            height: 28
            y: index ? papyrus.height - height : 0
            Plate {
                width: parent.width
                height: 16
                radius: 8
                rim: 2
                face: Style.bronze
                anchors.centerIn: parent
            }
            Plate {
                anchors { fill: parent; leftMargin: 16; rightMargin: 16 }
                radius: 5
                rim: 2
            }
        }
    }
}
