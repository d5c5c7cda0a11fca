import QtQuick
import QtQuick.Templates as T

// An invisible item over the tutorial's target, which follows it and shows an arrow. ui/TutorialFakeButton.h has the
// class.
T.Button {
    id: fake

    property Item target  // a control of any panel, or a pin of the map
    property size pinSize  // size of a pin, in units of the canvas
    property real angle  // direction of the arrow in degrees: 0 right, 90 down, 180 left, 270 up
    property bool pointing: true  // shows the arrow
    property bool takesTaps  // takes taps instead of the target
    signal targetTapped  // not emitted for taps that this button takes itself

    // Covers the target's whole area, also while its panel scrolls, zooms or opens.
    function followTarget() {
        const isPin = pinSize.width > 0
        shown = !!target && target.visible && !!parent
        if (!shown) return
        const start = parent.mapFromItem(target, 0, 0)
        const end = parent.mapFromItem(target, target.width, target.height)
        width = isPin ? pinSize.width : end.x - start.x
        height = isPin ? pinSize.height : end.y - start.y
        x = isPin ? start.x - width / 2 : start.x
        y = isPin ? start.y - height / 2 : start.y
    }
    property bool shown  // the target is visible

    enabled: takesTaps && shown
    // For ui/Reach.cpp: while this button is disabled, taps reach the target.
    readonly property bool letsTapsThrough: true
    onTargetChanged: followTarget()
    Keys.onReturnPressed: clicked()

    Connections {
        target: fake.target
        ignoreUnknownSignals: true
        function onClicked() { fake.targetTapped() }
        function onToggled() { fake.targetTapped() }
    }
    FrameAnimation { running: fake.visible && !!fake.target; onTriggered: fake.followTarget() }

    PointingArrow {
        readonly property real reach: size + 34  // greatest distance between the target and the arrow's end
        readonly property size parentSize: fake.parent ? Qt.size(fake.parent.width, fake.parent.height) : Qt.size(0, 0)
        // Above a tall card the arrow would cover other items, so it points from below.
        readonly property bool fromBelow: fake.angle === 90 && fake.pinSize.width <= 0 && fake.height > 2 * size
        visible: fake.shown && fake.pointing
        // It points from the other side if there is no room at the window's right edge.
        angle: fromBelow ? 270
            : fake.angle === 180 && fake.x + fake.width + reach > parentSize.width ? 0
            : fake.angle
        // The tip is at the middle of an edge: for 0 degrees the left one, for 90 the upper one.
        x: fake.width / 2 * (1 - Math.cos(angle * Math.PI / 180))
        y: fromBelow ? Math.min(fake.height, parentSize.height - reach - fake.y)
            : fake.height / 2 * (1 - Math.sin(angle * Math.PI / 180))
    }
}
