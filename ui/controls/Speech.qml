import QtQuick
import Rome

// An adviser's text, shown letter by letter or at once.
Label {
    id: speech

    property string words
    property bool reveals
    readonly property int numLetters: Rich.countLetters(words)
    property int letters            // number of visible letters
    readonly property bool isFinished: !reveals || letters >= numLetters
    signal finished

    // later, so that several changes start the animation only once
    function restart() { if (reveals) letters = 0; Qt.callLater(start) }
    function start() {
        if (reveals) reveal.restart()
        else { reveal.stop(); finished() }
    }

    markup: isFinished ? words : Rich.firstLetters(words, letters)
    wrapMode: Text.Wrap
    onWordsChanged: restart()
    onRevealsChanged: restart()

    SequentialAnimation {
        id: reveal
        PauseAnimation { duration: 100 }
        NumberAnimation {
            target: speech
            property: "letters"
            to: speech.numLetters
            duration: 10 * speech.numLetters
        }
        ScriptAction { script: speech.finished() }
    }
}
