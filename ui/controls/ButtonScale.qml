import QtQuick
import Rome

// Grows a little below the pointer, and shrinks when pressed.
Scale {
    property Item button
    origin { x: button.width / 2; y: button.height / 2 }
    // Most buttons have no property `pressable`, and can always be pressed.
    xScale: !button.enabled || button.pressable === false ? 1
        : button.down ? 0.975
        : button.hovered ? 1.025
        : 1
    yScale: xScale
    Behavior on xScale { NumberAnimation { duration: Style.quick; easing.type: Easing.OutQuad } }
}
