import QtQuick
import Rome

// A row of pictures, the middle one large. Another one comes to the middle by drag, wheel, arrow keys or a tap on it.
// `items`: [{ sprite, text }].
PathView {
    id: album

    readonly property bool worksAfterWorldEnd: true  // Fader.cpp: can be tapped after the world's end
    property var items: []
    property real size: 220  // of the middle picture
    property alias selectedIndex: album.currentIndex
    property Component drawing  // drawn instead of a sprite; its parent has `record`, the entry of `items`
    signal turned  // another picture is in the middle now
    signal chosen  // the middle picture was tapped

    readonly property int turnTime: 400  // milliseconds
    readonly property real outerScale: 0.46  // scale of the pictures at both ends

    function turnTo(index, isInstant) {
        highlightMoveDuration = isInstant ? 0 : turnTime
        currentIndex = index
        highlightMoveDuration = turnTime
    }

    implicitWidth: 900
    implicitHeight: size + 64
    model: items.length
    pathItemCount: items.length === 4 ? 3 : Math.min(5, items.length)  // of four, one side would show only one
    preferredHighlightBegin: 0.5
    preferredHighlightEnd: 0.5
    highlightRangeMode: PathView.StrictlyEnforceRange
    snapMode: PathView.SnapToItem
    highlightMoveDuration: turnTime
    interactive: items.length > 1
    activeFocusOnTab: true
    onCurrentIndexChanged: turned()
    Keys.onLeftPressed: decrementCurrentIndex()
    Keys.onRightPressed: incrementCurrentIndex()
    Keys.onReturnPressed: chosen()
    Keys.onSpacePressed: chosen()
    WheelSteps {
        onTurned: (step) => {  // upwards to the previous picture
            if (step > 0) album.decrementCurrentIndex()
            else album.incrementCurrentIndex()
        }
    }

    path: Path {
        startX: album.size * 0.2
        startY: album.size / 2
        PathAttribute { name: "growth"; value: album.outerScale }
        PathLine { x: album.width / 2; y: album.size / 2 }
        PathAttribute { name: "growth"; value: 1 }
        PathLine { x: album.width - album.size * 0.2; y: album.size / 2 }
        PathAttribute { name: "growth"; value: album.outerScale }
    }
    delegate: Item {
        id: item
        required property int index
        readonly property var record: album.items[index] ?? {}
        readonly property real growth: PathView.growth ?? 1
        width: album.size
        height: album.size
        scale: growth
        opacity: Math.min(1, 0.5 + (growth - album.outerScale) * 4)  // fades at both ends
        z: growth

        Shadow { opacity: 0.6 }
        Plate {
            anchors.fill: parent
            rim: 5
            Rectangle {  // paper instead of the plate's dark face
                anchors { fill: parent; margins: 6 }
                radius: 2
                gradient: Blend {
                    from: item.index === album.selectedIndex ? Style.paper : "#f0e4ca"
                    to: item.index === album.selectedIndex ? "#f1e2bf" : "#d9c7a0"
                }
            }
            FocusRing { shown: album.activeFocus && item.index === album.selectedIndex }
        }
        Icon {
            anchors.centerIn: parent
            sprite: item.record.sprite ?? ""
            size: Math.round(album.size * 0.74)
        }
        Loader {
            anchors.fill: parent
            readonly property var record: item.record
            sourceComponent: album.drawing
        }
        TapHandler {
            onTapped: if (album.selectedIndex === item.index) album.chosen()
            else album.currentIndex = item.index
        }
    }
    Strong {
        objectName: "txt"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        fontSizeMode: Text.HorizontalFit
        markup: album.items[album.selectedIndex]?.text ?? ""
    }
}
