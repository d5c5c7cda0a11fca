import QtQuick
import Rome

// What Rows and Tiles have in common: they keep the position when rows change, handle keys, and show a text if they are
// empty, or that rows are being loaded.
Item {
    id: behaviour

    required property Flickable list
    property int columns: 1  // entries in one line

    parent: list
    anchors.fill: parent

    // ---- The position: visible rows stay in place while others come and go.

    // The player has scrolled, pointed or typed. Until then the list shows new rows at its top.
    property bool isInUse
    property bool isNewList  // the next change shows another list, where no row can have moved
    // The state before a change of the rows:
    property var visibleRows: []  // [id, y] of each visible row; y is the distance from the list's upper edge
    property var keptRows: []  // the visible rows, or none if new rows may push them down
    property bool atEnd  // the list was scrolled to its end
    property string chosenID  // id of the chosen row
    property string currentID  // id of the row that the arrow keys have reached

    function savePosition() {
        atEnd = list.atYEnd
        chosenID = list.model.idAt(list.selectedIndex)
        currentID = list.model.idAt(list.currentIndex)
        visibleRows = rowsInSight()
        keptRows = isInUse || !list.atYBeginning ? visibleRows : []
    }
    function rowsInSight() {
        const found = []
        const firstIndex = indexOfFirstVisibleRow()
        for (let i = firstIndex; i >= 0 && i < list.count; ++i) {
            const row = list.itemAtIndex(i)
            if (!row || row.y > list.contentY + list.height) break
            found.push([list.model.idAt(i), row.y - list.contentY])
        }
        return found
    }
    function indexOfFirstVisibleRow() {
        const x = 20  // within the first column
        const step = 20  // less than the height of a row; there may be a gap or a header at the top
        for (let y = 1; y < list.height; y += step) {
            const index = list.indexAt(x, list.contentY + y)
            if (index >= 0) return index
        }
        return -1
    }
    function restorePosition() {
        keepRowsInPlace()
        const oldPositions = new Map(visibleRows)
        const lastOldPosition = visibleRows[visibleRows.length - 1]?.[1] ?? -1
        const hasMoved = ([id, y]) => oldPositions.has(id) && Math.abs(oldPositions.get(id) - y) > 1
        const isNewAmongOld = ([id, y]) => !oldPositions.has(id) && y <= lastOldPosition
        const mayBeTappedByMistake = (row) => hasMoved(row) || isNewAmongOld(row)
        if (!isNewList && rowsInSight().some(mayBeTappedByMistake)) tapPause.restart()
        isNewList = false
    }
    function keepRowsInPlace() {
        const model = list.model
        if (chosenID) list.selectedIndex = model.indexOf(chosenID)
        if (currentID) list.currentIndex = model.indexOf(currentID)
        list.forceLayout()
        if (list.followsEnd && atEnd) { showEnd(); return }
        const remaining = keptRows.map(([id, y]) => ({ index: model.indexOf(id), y })).filter((row) => row.index >= 0)
        // Rows that have changed their order can't serve as a reference for the position.
        const isInOrder = (row, i) => {
            const previousIndex = remaining[i - 1]?.index ?? -1
            const nextIndex = remaining[i + 1]?.index ?? Infinity
            return previousIndex <= row.index && row.index <= nextIndex
        }
        const reference = remaining.find(isInOrder) ?? remaining[0]
        if (!reference) return
        const item = list.itemAtIndex(reference.index)
        if (item && Math.abs(item.y - list.contentY - reference.y) < 1) return
        list.positionViewAtIndex(reference.index, ListView.Beginning)
        list.contentY = list.itemAtIndex(reference.index).y - reference.y
        list.returnToBounds()
    }
    function showEnd() {
        list.positionViewAtEnd()
        // Texts wrap again when the scroll bar appears.
        Qt.callLater(() => { list.forceLayout(); list.positionViewAtEnd() })
    }
    function pulse(index) {
        if (index < 0) return
        list.forceLayout()  // the row may have just been added
        scrollTo(index)
        list.itemAtIndex(index)?.pulse?.()
    }
    function startAnew() {
        isInUse = false
        isNewList = true
        list.selectedIndex = -1
        list.currentIndex = -1
        list.positionViewAtBeginning()
        // positionViewAtBeginning() leaves the top margin out of sight. It is scrolled into sight later, since new rows
        // can still change the number of columns.
        if (list.topMargin > 0) Qt.callLater(() => {
            if (!behaviour.isInUse) list.contentY = list.originY - list.topMargin
        })
    }
    Connections {
        // A template may also set a plain list as the model, which reports no changes.
        target: behaviour.list.model?.idAt ? behaviour.list.model : null
        function onAboutToChange() { behaviour.savePosition() }
        function onChanged() { behaviour.restorePosition() }
    }
    Connections {
        target: behaviour.list
        function onMovementStarted() { behaviour.isInUse = true }
        function onActiveFocusChanged() {
            const hasFocusItself = behaviour.Window.activeFocusItem === behaviour.list  // not a control within it
            if (hasFocusItself && behaviour.list.currentIndex < 0) behaviour.moveTo(0)
        }
    }
    HoverHandler {
        parent: behaviour.list  // within the list it would keep the pointer from the rows
        property point lastPosition
        onPointChanged: if (point.scenePosition !== lastPosition) {
            const isFirstPosition = lastPosition.x <= 0
            if (!isFirstPosition) behaviour.isInUse = true  // the pointer has moved
            lastPosition = point.scenePosition
        }
    }

    // ---- Ignores taps on rows that have just moved under the finger.
    Timer { id: tapPause; interval: 500 }
    MouseArea { anchors.fill: parent; enabled: tapPause.running; visible: enabled }

    // ---- The keyboard
    // Returns what gets the focus in a row: the row itself, unless only a child of it is a button.
    function focusItemOf(item) {
        return !item || item.clicked ? item : Array.from(item.children).find((child) => child.clicked) ?? item
    }
    function scrollTo(index) {
        list.positionViewAtIndex(index, ListView.Contain)
        const coveredByTitles = list.coveredHeight - ((list.itemAtIndex(index)?.y ?? 0) - list.contentY)
        if (coveredByTitles > 0) list.contentY -= coveredByTitles
    }
    function moveTo(index) {
        if (!list.count) return
        isInUse = true
        list.currentIndex = Math.max(0, Math.min(list.count - 1, index))
        scrollTo(list.currentIndex)
        const row = focusItemOf(list.currentItem)
        row.forceActiveFocus(Qt.TabFocusReason)
        row.focusReason = Qt.TabFocusReason  // the list has set the focus already, but without a ring
    }
    function handleKey(event) {
        const page = Math.max(1, Math.floor(list.height / Math.max(1, list.currentItem?.height ?? 80))) * columns
        const steps = {
            [Qt.Key_Up]: -columns,
            [Qt.Key_Down]: columns,
            [Qt.Key_PageUp]: -page,
            [Qt.Key_PageDown]: page,
            [Qt.Key_Home]: -list.count,
            [Qt.Key_End]: list.count
        }
        if (columns > 1) { steps[Qt.Key_Left] = -1; steps[Qt.Key_Right] = 1 }
        const step = steps[event.key]
        if (step === undefined || event.modifiers & ~Qt.KeypadModifier) { event.accepted = false; return }
        moveTo(list.currentIndex < 0 ? 0 : list.currentIndex + step)
    }

    // Rows that are no buttons, like those of the chat, have no ring of their own.
    readonly property Item plainRow: list.currentItem && !focusItemOf(list.currentItem).clicked ? list.currentItem
        : null
    FocusRing { parent: behaviour.plainRow ?? behaviour; gap: 0; shown: !!behaviour.plainRow?.activeFocus }

    // ---- Empty lists
    Loader {
        anchors.centerIn: parent
        width: Math.min(parent.width - 48, 520)
        active: !behaviour.list.count && !behaviour.list.loading && behaviour.list.emptyText
        sourceComponent: Column {
            spacing: 20
            Icon {
                anchors.horizontalCenter: parent.horizontalCenter
                sprite: behaviour.list.emptySprite
                tint: Style.bronze
                size: 104
            }
            Centred {
                objectName: "txtEmpty"
                markup: behaviour.list.emptyText
                color: Style.inkSoft
            }
            Button {
                objectName: "btnEmpty"
                anchors.horizontalCenter: parent.horizontalCenter
                visible: text
                text: behaviour.list.emptyButton
                onClicked: behaviour.list.emptyButtonTapped()
            }
        }
    }
    Loader {
        anchors.centerIn: parent
        active: behaviour.list.loading
        sourceComponent: Spinner {
            // Appears only if loading takes longer than a moment.
            SequentialAnimation on opacity {
                PropertyAction { value: 0 }
                PauseAnimation { duration: 300 }
                NumberAnimation { to: 1; duration: Style.quick }
            }
        }
    }
}
