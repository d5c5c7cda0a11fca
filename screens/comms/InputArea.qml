import QtQuick
import QtQuick.Templates as T
import Rome

// A text field with several lines. It scrolls. When it is nearly full, it shows the number of characters and its limit.
Flickable {
    id: area

    property alias text: field.text
    property string placeholderText
    property int maximumLength  // characters
    property string quoteLine  // the line above a quotation; the quotation is cut when new text needs room
    signal textEdited
    // Passes the focus on, with the cursor at the end of the text, but before a quotation and the empty lines above it.
    onActiveFocusChanged: {
        if (!activeFocus) return
        const quoteStart = quoteLine ? text.indexOf(quoteLine) : -1
        field.cursorPosition = quoteStart < 0 ? field.length : text.slice(0, quoteStart).replace(/\n{1,2}$/, "").length
        field.forceActiveFocus()
    }

    clip: true
    boundsBehavior: Flickable.StopAtBounds
    implicitHeight: 300

    T.TextArea.flickable: T.TextArea {
        id: field
        leftPadding: 24
        rightPadding: 34
        topPadding: 18
        bottomPadding: 18
        wrapMode: TextEdit.Wrap
        textFormat: TextEdit.PlainText
        font { family: Style.written; pixelSize: Style.body }
        color: Style.ink
        selectionColor: Style.tyrian
        selectedTextColor: Style.ivory
        selectByMouse: true
        KeyNavigation.priority: KeyNavigation.BeforeItem
        KeyNavigation.tab: nextItemInFocusChain(true)
        // Shortens a text that is too long, at the end of its quotation. If the quotation is too short for that, removes
        // the characters before the cursor: the player has just typed or pasted them.
        onTextChanged: {
            const excess = length - area.maximumLength
            if (excess <= 0) {
                area.textEdited()
                return
            }
            const quoteStart = area.quoteLine ? text.indexOf(area.quoteLine) : -1
            const quotationLength = quoteStart < 0 ? 0 : length - quoteStart
            const canCutQuotation = quotationLength >= excess
            const canCutAtCursor = !canCutQuotation && cursorPosition >= excess
            const end = canCutAtCursor ? cursorPosition : length
            remove(startOfCharacter(end - excess), end)  // calls this handler again
        }
        // An emoji counts as two characters, which are only removed together.
        function startOfCharacter(index) {
            const code = text.charCodeAt(index)
            const isSecondHalf = code >= 0xdc00 && code < 0xe000
            return index > 0 && isSecondHalf ? index - 1 : index
        }
    }
    FieldGround { parent: area; z: -1; anchors.fill: parent; hasFocus: field.activeFocus }
    Label {
        parent: area
        visible: !field.text && !field.preeditText
        x: field.leftPadding
        y: field.topPadding
        markup: area.placeholderText
        color: Style.inkSoft
        font.italic: true
    }
    Label {
        parent: area
        visible: field.length > area.maximumLength * 0.8
        anchors { right: parent.right; bottom: parent.bottom; margins: 12; rightMargin: 30 }
        markup: Rich.outOf(field.length, area.maximumLength)
        color: field.length < area.maximumLength ? Style.inkSoft : Style.clay
        font.pixelSize: Style.small
    }
    T.ScrollBar.vertical: ScrollRail {}
}
