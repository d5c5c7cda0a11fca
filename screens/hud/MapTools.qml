import QtQuick
import Rome

// The tools at the right edge: the zoom, the way home and the map's legend.
Column {
    id: tools

    property bool hasSlider: true  // false on phones, where the player can pinch

    spacing: Style.gap

    Item {
        visible: tools.hasSlider && slider.to !== slider.from
        width: Style.touch
        height: 250
        Rectangle {  // a dark strip, so that the slider is visible on any ground
            anchors {
                horizontalCenter: parent.horizontalCenter
                top: parent.top
                bottom: parent.bottom
            }
            width: 34
            radius: 17
            color: Qt.alpha(Style.dusk, 0.63)
            Repeater {  // a line for each step, if there is room
                model: slider.to > slider.from && slider.to - slider.from < 30 ? slider.to - slider.from + 1 : 0
                Rectangle {
                    required property int index
                    // The distance between the first and the last position of the handle's middle. The slider is
                    // turned upright, so its width is its length.
                    readonly property real travel: slider.availableWidth - slider.handle.width
                    readonly property real step: travel / Math.max(1, slider.to - slider.from)
                    x: 3
                    y: 33 + index * step  // 33: from the bar's end to the first position
                    width: 28
                    height: Style.hair
                    color: Style.bronzeLight
                    opacity: 0.5
                }
            }
        }
        Slider {
            id: slider
            objectName: "ZoomSlider"
            anchors.centerIn: parent
            width: parent.height - 8
            rotation: -90
        }
    }
    component Tool: Medal { property bool shown; visible: shown; size: Style.touch; face: Style.dusk }
    Tool { objectName: "btnLocate"; sprite: "IcnForum" }
    Tool { objectName: "btnLegend"; sprite: "IcnInfo" }
}
