import QtQuick
import Rome

// Tabs on the upper edge of a Sheet, with a count beside the name. `tabs`: [{ text, sprite, count, bubble, hint, reason }]. They move
// closer where long translations lack the room. ui/TabSystem.h has the class.
Item {
    id: strip

    property var tabs: []
    property int at                 // below 0: none is open
    property bool again             // a tap on the open one counts, too: it leads back to its first page
    signal picked(int index)

    readonly property real natural: Array.from(row.children).reduce((sum, tab) => sum + (tab.visible ? tab.implicitWidth : 0), 0)
    readonly property real gaps: 6 * Math.max(0, tabs.length - 1)

    implicitWidth: natural + gaps; implicitHeight: 66
    z: 1

    function pick(index) {
        if (at === index && !again) return
        at = index
        picked(index)
    }

    Row {
        id: row
        spacing: 6
        Repeater {
            model: strip.tabs.length  // a new count makes no new tab
            Tab {
                id: tab
                objectName: "tab" + index
                required property int index
                readonly property var what: strip.tabs[index] ?? {}
                width: implicitWidth * Math.min(1, (strip.width - strip.gaps) / Math.max(1, strip.natural))
                on: strip.at === index
                text: what.text ?? ""; sprite: what.sprite ?? ""; count: what.count ?? ""; bubble: what.bubble ?? ""; hint: what.hint ?? ""; reason: what.reason ?? ""; done: what.done ?? false
                onClicked: reason ? Refusal.say(tab, reason) : strip.pick(index)
                Keys.onLeftPressed: nextItemInFocusChain(false).forceActiveFocus(Qt.BacktabFocusReason)
                Keys.onRightPressed: nextItemInFocusChain(true).forceActiveFocus(Qt.TabFocusReason)
            }
        }
    }
}
