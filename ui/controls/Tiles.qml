import QtQuick
import QtQuick.Templates as T

// Rows with as many columns as there is room for, spread over the whole width. A delegate has the size of a cell.
GridView {
    id: tiles

    property real tileWidth: 200
    property real tileHeight: 310
    property real gap: 28
    property string emptyText
    property string emptySprite
    property string emptyDeed
    property bool loading
    property int at: -1
    property bool followsEnd
    property bool leads
    property string deed
    property real covered
    readonly property real room: width - 22  // always without the scroll bar, so that nothing moves when it appears
    readonly property int columns: Math.max(1, Math.floor((room + gap) / (tileWidth + gap)))
    signal tapped(int index)
    signal acted(int index, string deed)
    signal deedTapped

    function tap(index) { currentIndex = index; tapped(index) }
    function act(index, what) { currentIndex = index; deed = what; acted(index, what) }
    function pulse(index) {
        if (index < 0) return
        care.bring(index)
        itemAtIndex(index)?.pulse?.()
    }
    function startAnew() { care.startAnew() }

    clip: true
    cacheBuffer: care.read ? 320 : 0  // tiles out of sight are created once the player uses the list
    // A GridView creates one row more than is visible. Until the player uses the list, the view's end is moved to
    // prevent that.
    readonly property real end: height + contentY
    displayMarginEnd: care.read || flow !== GridView.FlowLeftToRight ? 0 : Math.ceil(Math.floor(end / cellHeight) * cellHeight + cellHeight / (Math.floor(width / cellWidth) + 1) - end - 1)
    cellWidth: Math.floor(room / columns); cellHeight: tileHeight + gap
    boundsBehavior: Flickable.StopAtBounds
    currentIndex: -1
    keyNavigationEnabled: false
    highlightFollowsCurrentItem: false
    activeFocusOnTab: count > 0
    // only if the list itself has the focus, not a control within it
    onActiveFocusChanged: if (activeFocus && currentIndex < 0 && Window.activeFocusItem === this) care.go(0)
    Keys.onPressed: (event) => care.press(event)

    T.ScrollBar.vertical: ScrollRail {}
    ListCare { id: care; list: tiles; across: tiles.columns }
}
