import QtQuick
import Rome

// How long something takes yet, within a sentence. At the end it says so, once. ui/TimeLeft.h has the class.
Column {
    id: time

    property alias until: clock.until       // a moment of the server's clock; modelData has dates as such
    property alias seconds: clock.seconds   // or how long from now
    property alias form: clock.form         // as loc/Times.h has them: ({ humanReadable: true })
    property string sentence: "%1"          // "Ready in %1"
    property real span                      // of the whole wait in seconds; above 0 draws a bar
    property string sprite: "timer"         // empty: words only
    property color color: Style.ink
    property real fontSize: Style.body
    signal ended

    spacing: 6

    Countdown { id: clock; onEnded: time.ended() }
    Row {
        spacing: 10
        Icon { sprite: time.sprite; tint: time.color; size: Math.round(time.fontSize * 1.05); anchors.verticalCenter: parent.verticalCenter }
        Strong { objectName: "txtTime"; markup: time.sentence.arg(clock.text); color: time.color; font.pixelSize: time.fontSize; anchors.verticalCenter: parent.verticalCenter }
    }
    Loader {
        active: time.span > 0
        visible: active
        sourceComponent: Progress { width: time.width; implicitHeight: 20; fill: 1 - Math.min(1, time.seconds / time.span) }
    }
}
