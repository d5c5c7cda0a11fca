import QtQuick
import Rome

// Tabs on the upper edge of a Sheet, with a count beside the name. Each entry of `tabs` has the properties of a Tab:
// { text, sprite, count, bubble, hint, reason, done }. Tabs with long texts shrink to fit into the width.
// ui/TabSystem.h has the class.
Item {
    id: strip

    property var tabs: []
    property int selectedIndex  // index of the open tab; -1 = none
    property bool reopens  // a tap on the open tab also counts: it returns to the tab's first page
    property color bubbleFace: Style.news
    readonly property bool bubbleHops: Array.from(row.children).some((tab) => tab.bubbleHops)  // that of any tab
    signal chosen(int index)

    readonly property real naturalWidth: Array.from(row.children).reduce(
        (sum, tab) => sum + (tab.visible ? tab.implicitWidth : 0), 0
    )
    readonly property real gapsWidth: 6 * Math.max(0, tabs.length - 1)

    x: 14  // the sheet's corner stays free
    implicitWidth: naturalWidth + gapsWidth
    implicitHeight: 66
    z: 1

    function choose(index) {
        if (selectedIndex === index && !reopens) return
        selectedIndex = index
        chosen(index)
    }

    Row {
        id: row
        spacing: 6
        Repeater {
            model: strip.tabs.length
            Tab {
                id: tab
                objectName: "tab" + index
                required property int index
                readonly property var record: strip.tabs[index] ?? {}
                width: implicitWidth * Style.scaleToFit(strip.naturalWidth, strip.width - strip.gapsWidth)
                isOpen: strip.selectedIndex === index
                text: record.text ?? ""
                sprite: record.sprite ?? ""
                count: record.count ?? ""
                bubble: record.bubble ?? ""
                bubbleFace: strip.bubbleFace
                hint: record.hint ?? ""
                reason: record.reason ?? ""
                done: !!record.done
                onClicked: reason ? Refusal.show(tab, reason) : strip.choose(index)
                Keys.onLeftPressed: nextItemInFocusChain(false).forceActiveFocus(Qt.BacktabFocusReason)
                Keys.onRightPressed: nextItemInFocusChain(true).forceActiveFocus(Qt.TabFocusReason)
            }
        }
    }
}
