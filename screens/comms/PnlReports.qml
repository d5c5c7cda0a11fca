import QtQuick
import Rome

// The player's reports beside the build button, while the city stays visible. A section replaces the menu, and a report
// the section. The panel is only as high as its content.
PanelFrame {
    id: panel

    property string view: "menu"  // "menu", "list" or "report"
    property bool isChoosing  // the player ticks sections for the options
    property bool isDocked  // the panel lies within another one
    property string sprite  // icon of the section or log that is listed

    // y of the panel: below the player's sign; on a phone there is too little room for that
    readonly property real topEdge: Style.isLow ? 62 : 204
    readonly property real fullHeight: Math.min(896, isDocked ? maxHeight : height - topEdge - 22)
    // Height of a line in the menu, which has ten sections and two logs
    readonly property real lineHeight: Math.max(52, Math.min(Style.touch, (fullHeight - 112) / 12))
    readonly property real neededHeight: view === "report" ? report.neededHeight
        : view === "list" ? Math.max(190, items.contentHeight)
        : isChoosing ? menu.count * Style.touch + 8
        : fullHeight

    ground: view === "report" && report.hasParchment ? "parchment" : "marble"
    w: 660
    h: isDocked ? fullHeight : Math.min(fullHeight, 104 + neededHeight)
    shade: -1  // the map can still be used
    punches: false  // it slides in instead
    offset: isDocked ? Qt.point(0, 0) : Qt.point(offsetToX(Style.besideButtons), offsetToY(topEdge))
    transform: Translate { x: panel.isDocked ? 0 : (panel.opacity - 1) * 240 }  // slides in from the screen's edge

    component EntryArrow: Icon {
        objectName: "imgArrow"
        sprite: "IcnRightTriangle"
        tint: Style.bronze
        size: 22
        anchors.verticalCenter: parent.verticalCenter
    }
    Rows {
        id: menu
        objectName: "MenuScrollView"
        visible: panel.view === "menu"
        anchors { fill: parent; bottomMargin: logs.visible ? logs.height : 0 }
        delegate: ThingRow {
            id: entry
            required property var modelData
            height: panel.isChoosing ? Style.touch : panel.lineHeight
            text: modelData.name
            sprite: modelData.sprite
            isNew: modelData.hasUnread && !panel.isChoosing
            chosen: panel.isChoosing && modelData.isTicked
            enabled: panel.isChoosing || modelData.hasReports
            opacity: enabled ? 1 : Style.pale
            EntryArrow { opacity: entry.enabled && !panel.isChoosing ? 1 : 0 }
            Tick {
                objectName: "imgTick"
                visible: panel.isChoosing
                isOn: entry.modelData.isTicked
                anchors.verticalCenter: parent.verticalCenter
            }
            Item {
                visible: !panel.isChoosing
                width: 40
                height: 40
                anchors.verticalCenter: parent.verticalCenter
                Bubble {  // reports have arrived since the section was last opened
                    text: entry.modelData.hasNews ? "!" : ""
                    anchors { rightMargin: 0; topMargin: 0 }
                }
            }
            Icon {
                objectName: "imgNotificationMuted"
                sprite: entry.modelData.isMuted ? "IcnMuted" : ""
                tint: Style.inkSoft
                size: 32
                anchors.verticalCenter: parent.verticalCenter
            }
        }
    }
    Column {  // logs of the city centre
        id: logs
        visible: panel.view === "menu" && !panel.isChoosing
        anchors.bottom: parent.bottom
        component Log: ThingRow {
            width: menu.width
            implicitHeight: panel.lineHeight
            opacity: enabled ? 1 : Style.pale
            EntryArrow { opacity: parent.enabled ? 1 : 0 }
        }
        Log { objectName: "btnUpgrades"; sprite: "IcnCenterUpgraded_64" }
        Log { objectName: "btnFires"; sprite: "IcnFireExtinguished_64" }
    }
    Rows {
        id: items
        objectName: "ItemsScrollView"
        visible: panel.view === "list"
        anchors.fill: parent
        delegate: ThingRow {
            id: item
            required property var modelData
            height: 92
            text: modelData.message
            note: modelData.note
            sprite: panel.sprite
            tint: Style.colourOf(modelData.outcome)
            isNew: !modelData.isRead
            enabled: modelData.canOpen
            EntryArrow { opacity: item.modelData.canOpen && !item.modelData.isLoading ? 1 : 0 }
            Spinner {
                objectName: "imgLoading"
                visible: item.modelData.isLoading
                size: 42
                anchors.verticalCenter: parent.verticalCenter
            }
        }
    }
    Item {
        id: report
        objectName: "subPnlReportView"
        // Set by BehaviourSubPnlReportView, which lies here
        property real neededHeight
        property bool hasParchment
        visible: panel.view === "report"
        anchors.fill: parent
    }
    Item {  // a page beside the panel: options, or the search for the player who gets a report
        objectName: "side"
        anchors { left: parent.right; leftMargin: 72; top: parent.top; topMargin: -64 }
        width: 480
        height: panel.height - panel.topEdge - 24
    }
    corner: Medal {
        objectName: "btnSettings"
        visible: panel.view === "menu"  // elsewhere the back button stands here
        sprite: "IcnSettings"
    }
}
