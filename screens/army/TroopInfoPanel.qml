import QtQuick
import Rome

// A troop type with its level and properties. The arrows lead to other types.
PanelFrame {
    id: panel

    property var stats: []

    w: 1440
    h: 830

    Item {
        objectName: "leftSide"
        width: 360
        height: parent.height

        Plate {
            width: 360
            height: 400
            radius: 8
            face: "#e2d3c4"
            Icon {
                objectName: "imgTroopIcon"
                anchors {
                    horizontalCenter: parent.horizontalCenter
                    bottom: parent.bottom
                    bottomMargin: 3
                }
                size: 352
            }
        }
        Row {
            y: 424
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: Style.gap
            Icon {
                objectName: "imgTroopCategory"
                tint: Style.tyrian
                anchors.verticalCenter: parent.verticalCenter
            }
            Label { objectName: "txtTroopType"; height: 44 }
        }
        Progress {
            objectName: "ResearchProgressBar"
            y: 490
            width: 360
            height: 40
            face: Style.tyrian
        }
    }
    Carved { objectName: "txtTroopName"; x: 408; y: -6; font.pixelSize: Style.large }
    Paragraph {
        objectName: "txtTroopDescription"
        x: 408
        y: 58
        width: parent.width - x
        color: Style.inkSoft
    }
    Sheet {
        x: 408
        y: 142
        width: parent.width - x
        height: parent.height - y
        Column {
            anchors { fill: parent; margins: 20 }
            Repeater {
                model: panel.stats
                Item {
                    id: row
                    required property var modelData
                    width: parent?.width ?? 0
                    height: Math.max(58, value.implicitHeight + 12)
                    Hairline { anchors.bottom: parent.bottom }
                    Icon {
                        x: 4
                        anchors.verticalCenter: parent.verticalCenter
                        sprite: row.modelData.sprite
                        size: 36
                        tint: Style.tyrian
                    }
                    Label { x: 58; height: parent.height; markup: row.modelData.label; color: Style.inkSoft }
                    Strong {
                        id: value
                        anchors {
                            left: parent.left
                            leftMargin: 376
                            right: parent.right
                            verticalCenter: parent.verticalCenter
                        }
                        markup: row.modelData.value
                        wrapMode: Text.Wrap
                        font.pixelSize: Style.body
                    }
                }
            }
        }
    }
    Arrow {
        objectName: "btnLeft"
        size: 84
        iconAngle: 180
        x: 60
        anchors.bottom: parent.bottom
    }
    Arrow { objectName: "btnRight"; size: 84; x: 216; anchors.bottom: parent.bottom }
}
