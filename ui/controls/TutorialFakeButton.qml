import QtQuick
import QtQuick.Templates as T

// Lies unseen over what the guide means, wherever that moves, and points at it. ui/TutorialFakeButton.h places it.
T.Button {
    id: fake

    property Item target            // a control of any panel, or a pin of the map
    property size extent            // of a pin, in units of the canvas
    property real angle             // where the arrow points, in degrees: 0 right, 90 down, 180 left, 270 up
    property bool pointing: true
    property bool takesTaps         // in place of the target
    signal reached                  // the target itself was tapped

    // The target's whole area: its window may be scrolled, zoomed or still growing.
    function place() {
        const isPin = extent.width > 0
        shown = !!target && target.visible && !!parent
        if (!shown) return
        const start = parent.mapFromItem(target, isPin ? -extent.width / 2 : 0, isPin ? -extent.height / 2 : 0)
        const end = parent.mapFromItem(target, isPin ? extent.width / 2 : target.width, isPin ? extent.height / 2 : target.height)
        x = start.x; y = start.y
        width = end.x - start.x; height = end.y - start.y
    }
    property bool shown

    enabled: takesTaps && shown      // else taps fall through to the target
    onTargetChanged: place()
    Keys.onReturnPressed: clicked()

    Connections {
        target: fake.target
        ignoreUnknownSignals: true
        function onClicked() { fake.reached() }
        function onToggled() { fake.reached() }
    }
    FrameAnimation { running: fake.visible && !!fake.target; onTriggered: fake.place() }

    PointingArrow {
        id: arrow
        readonly property real reach: size + 34
        readonly property size room: fake.parent ? Qt.size(fake.parent.width, fake.parent.height) : Qt.size(0, 0)
        // Above a tall card it would lie on other things: it comes from below, near the window's edge over the card's foot.
        readonly property bool fromBelow: fake.angle === 90 && fake.height > 2 * size
        visible: fake.shown && fake.pointing
        angle: fromBelow ? 270 : fake.angle === 180 && fake.x + fake.width + reach > room.width ? 0 : fake.angle
        x: fake.width / 2 * (1 - Math.cos(angle * Math.PI / 180))
        y: fromBelow ? Math.min(fake.height, room.height - reach - fake.y) : fake.height / 2 * (1 - Math.sin(angle * Math.PI / 180))
    }
}
