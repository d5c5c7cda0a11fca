import QtQuick
import Rome

// A hand that shows a drag: it waits, presses, moves and releases. Its fingertip is at (0, 0).
Item {
    id: hand

    property Item from  // start: a pin of the map, or a control
    property Item to
    property real size: 140
    property real progress  // from 0 to 1
    property bool isPressing

    function middleOf(item) { return parent.mapFromItem(item, item.width / 2, item.height / 2) }
    function updatePosition() {
        if (!from || !to || !parent) return
        const start = middleOf(from)
        const end = middleOf(to)
        x = start.x + (end.x - start.x) * progress
        y = start.y + (end.y - start.y) * progress
    }

    visible: from && to

    Rectangle {  // a ring below the pressing finger
        anchors.centerIn: parent
        width: 76
        height: 76
        radius: 38
        color: Qt.alpha(Style.gold, 0.25)
        border { width: 4; color: Style.gold }
        scale: hand.isPressing ? 1 : 0.3
        opacity: hand.isPressing ? 1 : 0
        Behavior on scale { NumberAnimation { duration: 200; easing.type: Easing.OutBack } }
        Behavior on opacity { NumberAnimation { duration: Style.quick } }
    }
    Icon {
        x: -width * 0.42
        y: -height * 0.05
        sprite: "TutorialHand"
        size: hand.size
        transformOrigin: Item.Top
        rotation: -24
        scale: hand.isPressing ? 0.9 : 1
        Behavior on scale { NumberAnimation { duration: Style.quick } }
    }
    // In each frame, since the map may move
    FrameAnimation { running: hand.visible; onTriggered: hand.updatePosition() }
    SequentialAnimation {
        running: hand.visible
        loops: Animation.Infinite
        ScriptAction { script: { hand.progress = 0; hand.updatePosition() } }
        PauseAnimation { duration: 750 }
        ScriptAction { script: hand.isPressing = true }
        PauseAnimation { duration: 250 }
        NumberAnimation {
            target: hand
            property: "progress"
            to: 1
            duration: 500
            easing.type: Easing.InOutQuart
        }
        PauseAnimation { duration: 250 }
        ScriptAction { script: hand.isPressing = false }
        PauseAnimation { duration: 500 }
    }
}
