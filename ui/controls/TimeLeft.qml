import QtQuick
import Rome

// A countdown within a sentence, with a signal at its end. ui/TimeLeft.h has the class.
Column {
    id: time

    property alias until: clock.until  // end as a moment of the server's clock, as records have it
    property alias seconds: clock.seconds  // or the time left from now on
    property alias form: clock.form  // a TimeStyle of loc/Times.h: ({ humanReadable: true })
    property string sentence: "%1"  // "Ready in %1"
    property real span  // length of the whole wait in seconds; above 0 there is a bar
    property string sprite: "timer"  // empty: no picture
    property color color: Style.ink
    property real textSize: Style.body
    signal ended

    spacing: 6

    Countdown { id: clock; onEnded: time.ended() }
    Amount {
        objectName: "txtTime"
        spacing: 10
        sprite: time.sprite
        tint: time.color
        size: Math.round(time.textSize * 1.05)
        markup: time.sentence.arg(clock.text)
        color: time.color
        textSize: time.textSize
    }
    Loader {
        active: time.span > 0
        visible: active
        sourceComponent: Progress {
            width: time.width
            implicitHeight: 20
            fill: 1 - time.seconds / time.span
        }
    }
}
