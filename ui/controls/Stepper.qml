import QtQuick
import Rome

// A number between two buttons. A finger that stays down counts on.
Row {
    id: stepper

    property int value
    property int from: 0
    property int to: 99
    property int step: 1
    signal moved

    spacing: Style.gap

    function go(by) {
        const next = Math.max(from, Math.min(to, value + by))
        if (next === value) return
        value = next
        moved()
    }

    Medal { sprite: "icnMinus"; size: 60; face: Style.dusk; enabled: stepper.value > stepper.from; autoRepeat: true; onClicked: stepper.go(-stepper.step) }
    Strong { markup: stepper.value; width: 110; height: 60; horizontalAlignment: Text.AlignHCenter }
    Medal { sprite: "IcnCross"; size: 60; face: Style.dusk; enabled: stepper.value < stepper.to; autoRepeat: true; onClicked: stepper.go(stepper.step) }
}
