import QtQuick
import QtQuick.Templates as T

// Rows, in as many columns as there is room for, spread over the whole width. A delegate is as wide and high as a cell.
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
    readonly property real room: width - 22  // the bar's place is kept, so that nothing moves when it comes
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
    cacheBuffer: care.read ? 320 : 0  // what is out of sight is made when he comes to the list
    // A GridView makes one row more than is seen. Until he comes, it is told that it ends where the last one begins.
    readonly property real end: height + contentY
    displayMarginEnd: care.read || flow !== GridView.FlowLeftToRight ? 0 : Math.ceil(Math.floor(end / cellHeight) * cellHeight + cellHeight / (Math.floor(width / cellWidth) + 1) - end - 1)
    cellWidth: Math.floor(room / columns); cellHeight: tileHeight + gap
    boundsBehavior: Flickable.StopAtBounds
    currentIndex: -1
    keyNavigationEnabled: false
    highlightFollowsCurrentItem: false
    activeFocusOnTab: count > 0
    onActiveFocusChanged: if (activeFocus && currentIndex < 0 && Window.activeFocusItem === this) care.go(0)  // not for a tap on something in it
    Keys.onPressed: (event) => care.press(event)

    T.ScrollBar.vertical: ScrollRail {}
    ListCare { id: care; list: tiles; across: tiles.columns }
}
