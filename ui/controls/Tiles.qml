import QtQuick
import QtQuick.Templates as T
import Rome

// Rows with as many columns as there is room for, spread over the whole width. A delegate has the size of a cell.
GridView {
    id: tiles

    property real tileWidth: 200
    property real tileHeight: 310
    property real gap: 28
    // What follows has the same meaning as in Rows.
    property string emptyText
    property string emptySprite
    property string emptyButton
    property bool loading
    property int selectedIndex: -1
    property bool followsEnd
    property string lastOption
    property real coveredHeight
    readonly property real rowWidth: width - Style.rail  // also without a scroll bar: nothing moves when it appears
    property int columns: Math.max(1, Math.floor((rowWidth + gap) / (tileWidth + gap)))
    signal tapped(int index)
    signal acted(int index, string option)
    signal emptyButtonTapped

    function tap(index) { currentIndex = index; tapped(index) }
    function act(index, option) { currentIndex = index; lastOption = option; acted(index, option) }
    function pulse(index) { behaviour.pulse(index) }
    function startAnew() { behaviour.startAnew() }

    clip: true
    cacheBuffer: behaviour.isInUse ? 320 : 0  // tiles out of sight are created once the player uses the list
    // Until the player uses the list, only rows in sight are created. But a GridView with n columns creates one row
    // more as soon as it shows 1 / (n + 1) of the last row's height. This margin makes it end a pixel above that point.
    // Lists that fill columns from top to bottom don't need this.
    readonly property real end: height + contentY
    readonly property real topOfLastRow: Math.floor(end / cellHeight) * cellHeight
    readonly property real nextRowAppearsAt: topOfLastRow + cellHeight / (Math.floor(width / cellWidth) + 1)
    displayMarginEnd: behaviour.isInUse || flow !== GridView.FlowLeftToRight ? 0
        : Math.ceil(nextRowAppearsAt - end - 1)
    cellWidth: Math.floor(rowWidth / columns)
    cellHeight: tileHeight + gap
    boundsBehavior: Flickable.StopAtBounds
    currentIndex: -1
    keyNavigationEnabled: false
    highlightFollowsCurrentItem: false
    activeFocusOnTab: count > 0
    Keys.onPressed: (event) => behaviour.handleKey(event)

    T.ScrollBar.vertical: ScrollRail {}
    ListBehaviour { id: behaviour; list: tiles; columns: tiles.flow === GridView.FlowLeftToRight ? tiles.columns : 1 }
}
