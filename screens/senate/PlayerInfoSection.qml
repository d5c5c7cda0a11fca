import QtQuick
import Rome

// The player's senate points, and how many of them the player's seat costs.
Sheet {
    id: section

    property string points
    property string heading
    property var costs: []  // [{ name, value, hint, isTotal, isBad }]

    height: 96 + lines.height

    Row {
        objectName: "SenatePointsInfo"
        anchors.horizontalCenter: parent.horizontalCenter
        y: 14
        spacing: Style.gap
        Icon { sprite: "spqr"; size: 56; anchors.verticalCenter: parent.verticalCenter }
        Column {
            Strong {
                objectName: "txtValue"
                markup: section.points
                font.pixelSize: Style.heading
                height: 38
            }
            Label { markup: section.heading; color: Style.inkSoft; font.pixelSize: Style.small }
        }
    }
    Column {
        id: lines
        anchors { left: parent.left; right: parent.right; top: parent.top; topMargin: 88 }
        Repeater {
            model: section.costs
            Rectangle {
                id: line
                required property var modelData
                width: lines.width
                height: 48
                color: modelData.isTotal ? Qt.alpha(Style.bronze, 0.19) : "transparent"
                Hairline {}
                Label {
                    x: 16
                    width: parent.width - 32 - value.width - 10
                    fontSizeMode: Text.HorizontalFit
                    anchors.verticalCenter: parent.verticalCenter
                    markup: line.modelData.name
                    color: line.modelData.isTotal ? Style.ink : Style.inkSoft
                }
                Strong {
                    id: value
                    anchors {
                        right: parent.right
                        rightMargin: 16
                        verticalCenter: parent.verticalCenter
                    }
                    markup: line.modelData.value
                    color: line.modelData.isBad ? Style.clay
                        : line.modelData.isTotal ? Style.tyrian
                        : Style.ink
                    font.pixelSize: Style.body
                }
                Hint { text: line.modelData.hint ?? "" }
            }
        }
    }
}
