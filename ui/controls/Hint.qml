import QtQuick
import Rome

// Explains its parent when the pointer rests on it for half a second, or a finger for a second.
Loader {
    id: hint

    property string text

    anchors.fill: parent
    active: text
    onTextChanged: if (
        Style.overlay && Style.overlay.hintOwner === hint
    ) Style.overlay.explain(text ? hint : null, text)
    Component.onDestruction: if (Style.overlay && Style.overlay.hintOwner === hint) Style.overlay.explain(null, "")

    sourceComponent: Item {
        id: watch
        property bool known  // no hint after a tap, until the pointer returns
        readonly property bool tapped: hint.parent?.down ?? false
        onTappedChanged: if (!finger.active) { known = true; changed() }
        function changed() {
            if (Style.overlay.hintOwner === hint) Style.overlay.explain(null, "")
            if ((pointer.hovered || finger.active) && Style.hints && !known) restTimer.restart()
            else restTimer.stop()
        }
        HoverHandler {
            id: pointer
            acceptedDevices: PointerDevice.Mouse | PointerDevice.TouchPad
            onHoveredChanged: { if (!hovered) watch.known = false; watch.changed() }
            // The position is reported in each frame; only movements count.
            property point last
            onPointChanged: if (point.scenePosition !== last) { last = point.scenePosition; watch.changed() }
        }
        PointHandler {
            id: finger
            acceptedDevices: PointerDevice.TouchScreen
            onActiveChanged: { if (active) watch.known = false; watch.changed() }
        }
        Timer {
            id: restTimer
            interval: finger.active ? 1000 : 500
            onTriggered: if (
                finger.active || pointer.point.scenePosition !== Style.overlay.tapped
            ) Style.overlay.explain(hint, hint.text)
        }
    }
}
