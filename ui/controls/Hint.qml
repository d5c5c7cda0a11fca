import QtQuick
import Rome

// Explains its parent when the pointer rests on it for half a second, or a finger for a second.
Loader {
    id: hint

    property string text

    anchors.fill: parent
    active: text
    function isShown() { return Style.overlay && Style.overlay.hintOwner === hint }
    onTextChanged: {
        if (!isShown()) return
        if (text) Style.overlay.showHint(hint, text)
        else Style.overlay.hideHint()
    }
    Component.onDestruction: if (isShown()) Style.overlay.hideHint()

    sourceComponent: Item {
        id: watch
        property bool isDismissed  // no hint after a tap, until the pointer returns
        readonly property bool isPressed: !!hint.parent?.down
        // A finger presses the item even if it only rests there to see the hint.
        onIsPressedChanged: if (!finger.active) { isDismissed = true; waitAnew() }
        function waitAnew() {
            if (hint.isShown()) Style.overlay.hideHint()
            if ((pointer.hovered || finger.active) && Style.hints && !isDismissed) restTimer.restart()
            else restTimer.stop()
        }
        HoverHandler {
            id: pointer
            acceptedDevices: PointerDevice.Mouse | PointerDevice.TouchPad
            onHoveredChanged: { if (!hovered) watch.isDismissed = false; watch.waitAnew() }
            // The position is reported in each frame; only movements count.
            property point lastPosition
            onPointChanged: if (point.scenePosition !== lastPosition) {
                lastPosition = point.scenePosition
                watch.waitAnew()
            }
        }
        PointHandler {
            id: finger
            acceptedDevices: PointerDevice.TouchScreen
            onActiveChanged: { if (active) watch.isDismissed = false; watch.waitAnew() }
        }
        Timer {
            id: restTimer
            interval: finger.active ? 1000 : 500
            onTriggered: {
                // A tap may have opened this item below the pointer. The hint waits until the pointer moves.
                const hasMovedSinceTap = pointer.point.scenePosition !== Style.overlay.lastTapPosition
                if (finger.active || hasMovedSinceTap) Style.overlay.showHint(hint, hint.text)
            }
        }
    }
}
