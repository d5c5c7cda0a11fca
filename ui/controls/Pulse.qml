import QtQuick

// Lets a value rise and sink again and again: `Pulse on scale { peak: 1.1 }`. When it is stopped it ends at `rest`.
SequentialAnimation {
    id: pulse

    property real rest: 1
    property real peak
    property int rise: 500  // time in milliseconds, also for the way back
    property int pause  // between two pulses. Nothing is redrawn meanwhile.

    loops: Animation.Infinite
    alwaysRunToEnd: true
    NumberAnimation {
        from: pulse.rest
        to: pulse.peak
        duration: pulse.rise
        easing.type: Easing.InOutSine
    }
    NumberAnimation { to: pulse.rest; duration: pulse.rise; easing.type: Easing.InOutSine }
    PauseAnimation { duration: pulse.pause }
}
