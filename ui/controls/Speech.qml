import QtQuick
import Rome

// An advisor's text, shown letter by letter or at once.
Paragraph {
    id: speech

    property string fullText
    property bool reveals  // shows the text letter by letter
    readonly property int numLetters: Rich.countLetters(fullText)
    property int numVisible  // number of visible letters
    readonly property bool isFinished: !reveals || numVisible >= numLetters
    signal finished

    function restart() {
        if (reveals) numVisible = 0
        Qt.callLater(start)  // later, so that several changes start the animation only once
    }
    function start() {
        if (reveals) reveal.restart()
        else { reveal.stop(); finished() }
    }

    markup: isFinished ? fullText : Rich.hideLettersAfter(fullText, numVisible)
    onFullTextChanged: restart()
    onRevealsChanged: restart()

    SequentialAnimation {
        id: reveal
        PauseAnimation { duration: 100 }
        NumberAnimation {
            target: speech
            property: "numVisible"
            to: speech.numLetters
            duration: 10 * speech.numLetters  // 10 ms for each
        }
        ScriptAction { script: speech.finished() }
    }
}
