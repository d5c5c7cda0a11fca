import QtQuick
import QtQuick.Templates as T
import Rome

// A list that creates only its visible rows, which may differ in height. ui/Rows.h fills it. A delegate that isn't a
// PersonRow or ThingRow has the width `rowWidth`, and calls `tap(index)` when it is tapped.
ListView {
    id: rows

    property string emptyText
    property string emptySprite
    property string emptyButton  // text of a button below `emptyText`
    property bool loading  // old rows stay visible meanwhile
    property int selectedIndex: -1  // index of the chosen row
    property bool followsEnd  // scrolls to new rows at the end if the end is visible, like a chat
    property string lastOption  // `option` of the last act(), for ui/Rows.h
    property real coveredHeight  // height that a table's titles cover at the top
    readonly property real rowWidth: width - (rail.visible ? Style.rail : 0)
    signal tapped(int index)
    signal acted(int index, string option)
    signal emptyButtonTapped

    function tap(index) { currentIndex = index; tapped(index) }
    // Called by buttons within a row; `option` tells them apart.
    function act(index, option) { currentIndex = index; lastOption = option; acted(index, option) }
    function pulse(index) { behaviour.pulse(index) }
    function startAnew() { behaviour.startAnew() }  // for other contents: back to the top, no row is chosen
    function showEnd() { behaviour.showEnd() }

    clip: true
    cacheBuffer: behaviour.isInUse ? 320 : 0  // rows out of sight are created once the player uses the list
    boundsBehavior: Flickable.StopAtBounds
    currentIndex: -1
    keyNavigationEnabled: false  // ListBehaviour handles the keys
    highlightFollowsCurrentItem: false
    activeFocusOnTab: count > 0
    Keys.onPressed: (event) => behaviour.handleKey(event)

    T.ScrollBar.vertical: ScrollRail { id: rail }
    ListBehaviour { id: behaviour; list: rows }
}
