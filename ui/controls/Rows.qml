import QtQuick
import QtQuick.Templates as T

// A list that makes only the rows in sight; they may differ in height. ui/Rows.h fills it. A delegate is as wide as `room`;
// one that isn't a PersonRow or ThingRow says `tap(index)` when it is tapped.
ListView {
    id: rows

    property string emptyText       // said when there is nothing …
    property string emptySprite
    property string emptyDeed       // … with the button that changes it
    property bool loading           // old rows stay meanwhile
    property int at: -1             // the chosen row
    property bool followsEnd        // as a chat does, while the player is at its end
    property bool leads             // details stand beside it: ↑ and ↓ tap the next row
    property string deed            // of the row that acted
    property real covered           // at its top, by a table's head
    readonly property real room: width - (rail.visible ? 22 : 0)
    signal tapped(int index)
    signal acted(int index, string deed)
    signal deedTapped

    function tap(index) { currentIndex = index; tapped(index) }
    function act(index, what) { currentIndex = index; deed = what; acted(index, what) }
    function pulse(index) {
        if (index < 0) return
        forceLayout()               // it may have come this moment
        care.bring(index)
        itemAtIndex(index)?.pulse?.()
    }
    function startAnew() { care.startAnew() }
    function showEnd() { care.showEnd() }

    clip: true
    cacheBuffer: care.read ? 320 : 0  // what is out of sight is made when he comes to the list
    boundsBehavior: Flickable.StopAtBounds
    currentIndex: -1
    keyNavigationEnabled: false     // ListCare does it
    highlightFollowsCurrentItem: false
    activeFocusOnTab: count > 0
    onActiveFocusChanged: if (activeFocus && currentIndex < 0 && Window.activeFocusItem === this) care.go(0)  // not for a tap on something in it
    Keys.onPressed: (event) => care.press(event)

    T.ScrollBar.vertical: ScrollRail { id: rail }
    ListCare { id: care; list: rows }
}
