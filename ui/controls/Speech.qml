import QtQuick
import Rome

// An adviser's text, shown letter by letter or at once.
Label {
    id: speech

    property string words
    property bool reveals
    readonly property int whole: Rich.countLetters(words)
    property int letters            // number of visible letters
    readonly property bool said: !reveals || letters >= whole
    signal finished

    // later, so that several changes start the animation only once
    function say() { if (reveals) letters = 0; Qt.callLater(tell) }
    function tell() {
        if (reveals) reveal.restart()
        else { reveal.stop(); finished() }
    }

    markup: said ? words : Rich.firstLetters(words, letters)
    wrapMode: Text.Wrap
    onWordsChanged: say()
    onRevealsChanged: say()

    SequentialAnimation {
        id: reveal
        PauseAnimation { duration: 100 }
        NumberAnimation { target: speech; property: "letters"; to: speech.whole; duration: 10 * speech.whole }
        ScriptAction { script: speech.finished() }
    }
}
