import QtQuick

// Combines the mouse wheel's events into steps, since touchpads send many small events. `step` is 1 upwards, -1
// downwards.
WheelHandler {
    signal turned(int step)

    acceptedDevices: PointerDevice.Mouse | PointerDevice.TouchPad
    onRotationChanged: if (Math.abs(rotation) >= 15) {  // degrees of one notch of a mouse wheel
        const step = rotation > 0 ? 1 : -1
        rotation = 0
        turned(step)
    }
}
