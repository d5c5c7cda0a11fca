import QtQuick
import Rome

// A number from 0 to 999, with a wheel for each digit.
Row {
    id: stepper

    property int value
    readonly property int from: 0
    readonly property int to: 999
    signal moved

    // Turns the wheel for 100, 10 or 1 by a step of 1 or -1. A 9 is followed by a 0, without a change of the other
    // digits.
    function turn(unit, step) {
        const digit = Math.floor(value / unit) % 10
        const newDigit = (digit + step + 10) % 10
        value += (newDigit - digit) * unit
        moved()
    }

    objectName: "Stepper"
    spacing: 10

    Repeater {
        model: [100, 10, 1]
        Column {
            id: wheel
            required property int modelData
            objectName: modelData + "s"
            spacing: 6
            Arrow {
                objectName: "btnUp"
                iconAngle: 270
                size: 60
                autoRepeat: true
                onClicked: stepper.turn(wheel.modelData, 1)
            }
            Rectangle {  // the wheel
                width: 60
                height: 68
                radius: 4
                clip: true
                border { width: 2; color: Style.bronze }
                gradient: Gradient {
                    GradientStop { position: 0; color: "#cdbb96" }
                    GradientStop { position: 0.3; color: Style.paper }
                    GradientStop { position: 0.7; color: Style.paper }
                    GradientStop { position: 1; color: "#cdbb96" }
                }
                Strong {
                    anchors.centerIn: parent
                    markup: Math.floor(stepper.value / wheel.modelData) % 10
                    font.pixelSize: Style.large
                }
                WheelSteps { onTurned: (step) => stepper.turn(wheel.modelData, step) }
            }
            Arrow {
                objectName: "btnDown"
                iconAngle: 90
                size: 60
                autoRepeat: true
                onClicked: stepper.turn(wheel.modelData, -1)
            }
        }
    }
}
