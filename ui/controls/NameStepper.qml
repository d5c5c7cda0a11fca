import QtQuick
import Rome

// Chooses one of several names or pictures with two buttons, back and forward. `options`: [{ text, sprite }].
Row {
    id: stepper

    readonly property bool worksAfterWorldEnd: true  // Fader.cpp: can be tapped after the world's end
    property var options: []
    property int selectedIndex
    property bool wrapsAround: true  // the first option follows the last one
    property real size: 240  // width between the buttons
    readonly property var selectedOption: options[selectedIndex] ?? {}
    signal moved

    function step(offset) {
        if (!options.length) return
        const index = selectedIndex + offset
        const newIndex = wrapsAround ? (index + options.length) % options.length
            : Math.max(0, Math.min(options.length - 1, index))
        if (newIndex === selectedIndex) return
        selectedIndex = newIndex
        moved()
    }

    objectName: "Stepper"
    spacing: Style.gap

    Arrow {
        objectName: "btnLeft"
        iconAngle: 180
        size: 60
        enabled: stepper.options.length > 1 && (stepper.wrapsAround || stepper.selectedIndex > 0)
        anchors.verticalCenter: parent.verticalCenter
        onClicked: stepper.step(-1)
    }
    Column {
        width: stepper.size
        anchors.verticalCenter: parent.verticalCenter
        Icon {
            anchors.horizontalCenter: parent.horizontalCenter
            sprite: stepper.selectedOption.sprite ?? ""
            size: 110
            tint: Style.tyrian
        }
        Strong {
            objectName: "txtStepper"
            width: parent.width
            height: 50
            horizontalAlignment: Text.AlignHCenter
            fontSizeMode: Text.HorizontalFit
            markup: stepper.selectedOption.text ?? ""
            visible: markup
        }
    }
    Arrow {
        objectName: "btnRight"
        size: 60
        enabled: stepper.options.length > 1
            && (stepper.wrapsAround || stepper.selectedIndex < stepper.options.length - 1)
        anchors.verticalCenter: parent.verticalCenter
        onClicked: stepper.step(1)
    }
}
