import QtQuick
import Rome

// A text field for searching, with hits below. `hits`: [{ text, note, sprite, seal }]. It searches while the player
// types, or only on Return. ui/Search.h has the class.
FocusScope {
    id: search

    property string placeholderText
    property alias text: field.text
    property var hits: []
    property int minLength  // shortest text to search for
    property bool waitsForReturn  // searches only on Return
    property int delay  // delay after the last letter, in milliseconds
    property string noHitsText  // text for a search without hits
    property bool waiting  // for an answer
    property bool answered  // `hits` belong to the current text
    property bool unfolds: true  // shows the hits below the field; false: the panel shows them elsewhere
    property int pageSize: 10  // greatest number of visible hits; dots turn the pages
    // Height that the panel leaves free below the field for `searchOffer`, if `unfolds` is false
    readonly property real heightBelow: searchOffer.visible ? searchOffer.y + searchOffer.height - height : 0
    signal asked  // `text` is to be searched for
    signal emptied  // the text has become too short to search for
    signal tooShort  // Return was pressed with too short a text
    signal chosen(int index)

    // Blanks at the ends aren't searched for.
    function isLongEnough() { return text.trim().length >= minLength }
    function ask() {
        delayTimer.stop()
        lastSearch = text
        folded = false
        answered = false
        if (hitList.item) hitList.item.firstHit = 0
        if (text.trim() && isLongEnough()) asked()
        else emptied()
    }
    // Called by the overlay on Escape, or when another list opens.
    function fold() { folded = true; field.forceActiveFocus() }
    function focusOn(item) { if (item) item.forceActiveFocus(Qt.TabFocusReason) }
    property bool folded  // the hits are hidden until the next search
    property string lastSearch  // the text of the last search

    implicitWidth: 480
    implicitHeight: Style.touch
    z: hitList.visible || searchOffer.visible ? 10 : 0  // above the items below the field

    Input {
        id: field
        objectName: "field"
        anchors.fill: parent
        focus: true
        leftPadding: 66
        rightPadding: 66
        placeholderText: search.placeholderText
        onAccepted: { search.ask(); if (text && !search.isLongEnough()) search.tooShort() }
        onTextEdited: {
            search.answered = false
            if (!search.isLongEnough()) search.ask()  // emits emptied() at once
            else if (!search.waitsForReturn) delayTimer.restart()
        }
        Keys.onDownPressed: if (hitList.visible) search.focusOn(hitList.item.rows.itemAt(0))
    }
    Timer { id: delayTimer; interval: search.delay; onTriggered: search.ask() }
    IconButton {
        objectName: "btnSearch"
        anchors.verticalCenter: parent.verticalCenter
        focusPolicy: Qt.NoFocus
        sprite: "magnifier"
        size: 36
        onClicked: { field.forceActiveFocus(); field.accepted() }
    }
    IconButton {
        objectName: "btnClear"
        visible: field.text && !search.waiting
        anchors { right: parent.right; verticalCenter: parent.verticalCenter }
        width: Style.touch - 6
        focusPolicy: Qt.NoFocus
        sprite: "IcnCancel"
        size: 26
        onClicked: { field.clear(); field.forceActiveFocus(); search.ask() }
    }
    Spinner {
        visible: search.waiting
        anchors { right: parent.right; rightMargin: 14; verticalCenter: parent.verticalCenter }
        size: 42
    }

    Late {
        id: searchOffer  // a button below the field, which starts the search as Return does
        readonly property bool hasNewText: search.text !== search.lastSearch && search.isLongEnough()
        // With `unfolds` it covers the items below the field, so it is shown only while the field has the focus.
        readonly property bool mayBeShown: field.activeFocus || !search.unfolds
        visible: search.waitsForReturn && hasNewText && mayBeShown
        y: search.height + 4
        width: search.width
        Button {
            objectName: "btnOffer"
            text: search.placeholderText.replace(/\s*(…|\.\.\.)$/, "")  // without the dots at its end
            sprite: "magnifier"
            focusPolicy: Qt.NoFocus
            onClicked: field.accepted()
        }
    }
    Late {
        id: hitList
        readonly property bool hasAnswer: search.answered && !search.waiting && field.text !== ""
        visible: hasAnswer && search.unfolds && !search.folded
        onVisibleChanged: if (Style.overlay) {
            if (visible) Style.overlay.noteUnfolded(search)
            else Style.overlay.noteFolded(search)
        }

        Frame {
            id: sheet
            readonly property alias rows: rows
            property alias firstHit: pages.first
            property bool above  // the hits are above the field, where there is no room below
            property real maxListHeight: 5 * rowHeight  // for the hits, between the field and the window's edge
            readonly property int rowHeight: 76
            readonly property real rowWidth: width - 36
            readonly property int heightAroundHits: 36 + (pages.visible ? 64 : 0)
            // Chooses the side of the field with room for the hits.
            function chooseSide() {
                if (!visible || !Style.overlay) return
                const spaceAbove = Style.overlay.mapFromItem(search, 0, 0).y
                const spaceBelow = Style.overlay.height - Style.overlay.mapFromItem(search, 0, search.height).y
                above = spaceBelow - 16 < list.contentHeight + heightAroundHits && spaceAbove > spaceBelow
                maxListHeight = Math.max(2 * rowHeight, (above ? spaceAbove : spaceBelow) - heightAroundHits - 28)
            }
            y: above ? -height - 4 : search.height + 4
            width: search.width
            height: list.height + heightAroundHits
            onVisibleChanged: Qt.callLater(chooseSide)  // later, since the field itself may not have its position yet
            Connections {
                target: Style.overlay
                function onHeightChanged() { Qt.callLater(sheet.chooseSide) }
            }
            ornate: false
            ground: "parchment"
            Scroll {
                id: list
                x: 18
                y: 18
                width: sheet.rowWidth + 12  // with the scroll bar, which is in the margin
                height: Math.min(contentHeight, sheet.maxListHeight)
                onContentHeightChanged: Qt.callLater(sheet.chooseSide)
                Repeater {
                    id: rows
                    model: pages.entriesOnPage
                    RowBase {
                        id: hit
                        required property int index
                        readonly property int hitIndex: pages.first + index
                        readonly property var record: search.hits[hitIndex] ?? {}
                        width: sheet.rowWidth
                        height: sheet.rowHeight
                        textMargin: record.seal || record.sprite ? 74 : 0
                        text: record.text ?? ""
                        note: record.note ?? ""
                        before: [
                            Icon {
                                anchors.centerIn: parent
                                sprite: hit.record.sprite ?? ""
                                tint: Style.tyrian
                                size: 48
                            },
                            Seal {
                                visible: design
                                anchors.centerIn: parent
                                design: hit.record.seal ?? ""
                                size: 50
                            }
                        ]
                        onClicked: {
                            search.folded = true
                            field.forceActiveFocus()
                            search.chosen(hitIndex)
                        }
                        Keys.onDownPressed: search.focusOn(rows.itemAt(index + 1))
                        Keys.onUpPressed: search.focusOn(index ? rows.itemAt(index - 1) : field)
                    }
                }
                Paragraph {
                    visible: !search.hits.length
                    width: sheet.rowWidth
                    height: sheet.rowHeight
                    leftPadding: 8
                    markup: search.noHitsText
                    color: Style.inkSoft
                    font.italic: true
                }
            }
            Pager {
                id: pages
                visible: count > pageSize
                anchors {
                    horizontalCenter: parent.horizontalCenter
                    bottom: parent.bottom
                    bottomMargin: 12
                }
                count: search.hits.length
                pageSize: search.pageSize
                fillsLastPage: false
                hasEndButtons: false
                usesDots: true
            }
        }
    }
}
