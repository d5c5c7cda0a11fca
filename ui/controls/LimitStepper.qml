import QtQuick
import Rome

// A number with its limit between two buttons: "3 / 12". A button that is held down counts on, over long ranges faster
// and faster.
Row {
    id: stepper

    property int value
    property int from
    property int to: 12
    property int step: 1
    property bool showsLimit: true
    property var jumps: []  // [10, 100] adds buttons for these steps
    property string clearText  // text of a button that returns to the minimum; empty: none
    signal moved

    // A number beyond a changed limit moves to that limit.
    onFromChanged: if (value < from) set(from)
    onToChanged: if (value > to) set(to)

    function set(amount) {
        const amountWithinLimits = Math.max(from, Math.min(to, amount))
        if (amountWithinLimits === value) return
        value = amountWithinLimits
        moved()
    }

    property int stepsInARow  // since the button was pressed
    function count(direction) {
        const range = to - from
        let factor = 1
        if (stepsInARow > 30 && range >= 1000) factor = 100
        else if (stepsInARow > 10 && range >= 100) factor = 10
        ++stepsInARow
        set(value + direction * factor * step)
    }

    objectName: "Stepper"
    spacing: Style.gap

    Medal {
        objectName: "btnLeft"
        sprite: "icnMinus"
        size: 60
        face: Style.dusk
        enabled: stepper.value > stepper.from
        autoRepeat: true
        onPressedChanged: stepper.stepsInARow = 0
        onClicked: stepper.count(-1)
    }
    Item {
        width: Math.max(70, stepper.showsLimit ? 2 * widestNumber.width + 56 : widestNumber.width + 30)
        height: 60
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: 8
            Strong {
                objectName: "txtStepper"
                markup: Rich.number(stepper.value)
                height: 60
                font.pixelSize: Style.heading
            }
            Label {
                visible: stepper.showsLimit
                markup: "/ " + Rich.number(stepper.to)
                height: 60
                color: Style.inkSoft
            }
        }
        // Wide enough for the largest number, so that the buttons don't move
        TextMetrics {
            id: widestNumber
            text: Rich.number(Math.max(10, stepper.to))
            font { family: Style.written; pixelSize: Style.heading; weight: Font.DemiBold }
        }
    }
    Medal {
        objectName: "btnRight"
        sprite: "IcnCross"  // a plus
        size: 60
        face: Style.dusk
        enabled: stepper.value < stepper.to
        autoRepeat: true
        onPressedChanged: stepper.stepsInARow = 0
        onClicked: stepper.count(1)
    }
    Repeater {
        model: stepper.jumps
        Button {
            required property int modelData
            objectName: "btn" + modelData
            width: 100
            height: 60
            face: Style.stone
            text: "+" + modelData
            ignoresDoubleTap: false
            enabled: stepper.value + modelData <= stepper.to
            onClicked: stepper.set(stepper.value + modelData)
        }
    }
    Loader {
        active: stepper.clearText
        visible: active
        sourceComponent: Button {
            implicitWidth: 120
            implicitHeight: 60
            face: Style.stone
            text: stepper.clearText
            enabled: stepper.value > stepper.from
            onClicked: stepper.set(stepper.from)
        }
    }
}
