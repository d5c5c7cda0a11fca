import QtQuick
import Rome

// Shows who invades from an invasion marker, the time until the next wave, and the number of waves.
PanelFrame {
    id: panel

    property point markedPoint  // the marker on the map, where the line to this panel begins
    property int waveNumber  // of the current or next wave, from 1; after the last wave one more than numWaves
    property int numWaves: 1
    property string statusText  // shown instead of the time while a wave is under way
    property string waveText  // such as "Wave 2 of 4"
    property string timeLabel
    property string help  // what a wave does
    property var page: ({})  // { kind, sprite, name }, for the heading section
    readonly property bool isOver: waveNumber > numWaves
    readonly property real toolsEdge: width - Style.empireTools
    readonly property real rightOfMarker: markedPoint.x + 120
    readonly property bool fitsAtRight: rightOfMarker + w * shrinkFactor < toolsEdge

    w: 620
    h: 660
    shade: -1  // leaves the map usable
    marginTop: Style.isLow ? 90 : 42
    marginBottom: marginTop
    // In a low window there is no room below the map's search, only beside it.
    readonly property real minX: Style.isLow ? Style.besideSearch : 24
    readonly property real wantedX: fitsAtRight ? rightOfMarker
        : Math.min(markedPoint.x - 70, toolsEdge) - w * shrinkFactor
    readonly property real leftEdge: Math.max(minX, wantedX)
    readonly property real minY: leftEdge < Style.besideSearch ? 280 : 120  // below the map's search, or the counters
    readonly property real wantedY: Math.max(
        minY, Math.min(height - h * shrinkFactor - 40, markedPoint.y - h * shrinkFactor / 2)
    )
    offset: Qt.point(offsetToX(leftEdge), offsetToY(wantedY))

    PlaceLine {
        objectName: "imgLineToMarker"
        parent: panel
        z: -1
        x: panel.markedPoint.x
        y: panel.markedPoint.y
        visible: x > 0 && panel.fitsAtRight
    }
    EmpireCityHeadingSection {
        id: head
        objectName: "HeadingSection"
        page: panel.page
    }
    Sheet {
        objectName: "InvasionInfoSection"
        anchors {
            left: parent.left
            right: parent.right
            top: head.bottom
            topMargin: 18
            bottom: parent.bottom
        }
        Column {
            anchors.centerIn: parent
            width: parent.width - 52
            spacing: 4
            Label {
                anchors.horizontalCenter: parent.horizontalCenter
                visible: !panel.statusText && !panel.isOver
                markup: panel.timeLabel
                color: Style.inkSoft
            }
            EventTime { objectName: "time"; visible: !panel.statusText && !panel.isOver }
            Strong {
                anchors.horizontalCenter: parent.horizontalCenter
                visible: markup
                markup: panel.statusText
                color: Style.clay
                font.pixelSize: Style.heading
            }
            Item { width: 1; height: 12 }
            Row {  // a step for each wave
                id: steps
                width: parent.width
                spacing: 8
                Repeater {
                    model: panel.numWaves
                    Rectangle {
                        required property int index
                        width: (steps.width - (panel.numWaves - 1) * steps.spacing) / panel.numWaves
                        height: 18
                        radius: 4
                        color: index < panel.waveNumber - 1 ? "#8a7a72"  // past
                            : index === panel.waveNumber - 1 ? Style.clay
                            : "#e4d8c0"
                        border { width: Style.hair; color: Style.bronzeDark }
                    }
                }
            }
            Strong {
                anchors.horizontalCenter: parent.horizontalCenter
                markup: panel.waveText
                color: panel.isOver ? Style.leaf : Style.ink
                font.pixelSize: Style.body
            }
            Item { width: 1; height: 12 }
            Centred { markup: panel.help; color: Style.inkSoft; font.pixelSize: Style.small }
        }
    }
}
