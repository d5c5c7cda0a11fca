import QtQuick
import Rome

// The shopkeeper's note, beside pictures of goods. It stands on the shelf of a bay.
Row {
    id: note

    property string heading
    property var goods: []  // up to three pictures, the largest first
    default property alias contents: column.data

    anchors.horizontalCenter: parent.horizontalCenter
    y: parent.shelf - height + 2
    spacing: 40

    Item {
        id: pile
        visible: note.goods.length
        anchors.bottom: parent.bottom
        width: 430
        height: 280
        Rays {
            anchors {
                horizontalCenter: parent.horizontalCenter
                verticalCenter: parent.bottom
                verticalCenterOffset: -130
            }
            size: 640
        }
        Repeater {
            model: note.goods
            Icon {
                required property int index
                required property string modelData
                x: [100, -4, 284][index]
                z: 3 - index
                anchors { bottom: pile.bottom; bottomMargin: -8 }
                size: [236, 180, 164][index]
                sprite: modelData
            }
        }
    }
    Item {
        anchors.bottom: parent.bottom
        width: Math.min(860, note.parent.width - pile.width - note.spacing - 40)
        height: column.height + 88
        Frame { anchors.fill: parent; ornate: false; ground: "parchment" }
        Column {
            id: column
            x: 48
            y: 40
            width: parent.width - 96
            spacing: 20
            Carved {
                width: parent.width
                fontSizeMode: Text.HorizontalFit
                markup: note.heading
                color: Style.tyrian
                font.pixelSize: Style.large
            }
        }
    }
}
