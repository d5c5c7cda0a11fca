import QtQuick
import Rome

// The lanes of a sacred space, one for each legion inside.
Item {
    id: sacred

    property var page: ({})  // a PlacePage
    readonly property int numLanes: page.numLanes ?? 0
    readonly property int freeLanes: page.freeLanes ?? 0

    Row {
        id: count
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 22 }
        spacing: Style.gap
        Strong {
            id: freeCount
            objectName: "txt"
            markup: sacred.freeLanes
            color: Style.tyrian
            font.pixelSize: Style.display
        }
        Label {
            anchors.baseline: freeCount.baseline
            markup: sacred.page.lanesText ?? ""
            color: Style.inkSoft
            font.pixelSize: Style.title
        }
    }
    Grid {
        id: lanes
        anchors { horizontalCenter: parent.horizontalCenter; top: count.bottom; topMargin: 14 }
        columns: 8
        spacing: 10
        Repeater {
            model: sacred.numLanes
            Rectangle {
                required property int index
                readonly property bool isTaken: index < sacred.numLanes - sacred.freeLanes
                width: 56
                height: 56
                radius: 28
                color: isTaken ? Style.paperLocked : "#e9f0d4"
                border { width: 2; color: isTaken ? "#b7a585" : Style.laurel }
                Icon {
                    anchors.centerIn: parent
                    sprite: parent.isTaken ? "IcnBarracks" : ""
                    tint: Style.inkDisabled
                    size: 30
                }
            }
        }
    }
    Column {
        anchors { left: parent.left; right: parent.right; top: lanes.bottom; topMargin: 20 }
        Centred {
            objectName: "descriptionCont"
            markup: sacred.page.hint ?? ""
            color: Style.inkSoft
        }
        EventTime { objectName: "opens"; visible: seconds > 0 }
    }
}
