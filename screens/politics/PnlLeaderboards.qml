import QtQuick
import Rome

// The rankings. Each opens on the page with the player's own place.
PanelFrame {
    id: panel

    // Column titles; without `place` there is no such column. `note` stands below the table.
    property var texts: ({})

    w: 1240
    h: Math.min(900, maxHeight)

    CountedTabs {
        id: tabs
        objectName: "bottomBtns"
        width: parent.width - 28
    }
    Sheet {
        anchors { fill: parent; topMargin: tabs.height; rightMargin: 88; bottomMargin: note.height + 8 }
        CellTable {
            objectName: "leaderboard"
            anchors { fill: parent; margins: 1; topMargin: 12 }
            columns: (
                panel.texts.place ? [{ title: panel.texts.place, width: 130, kind: "place", cell: "place" }] : []
            ).concat([
                { title: panel.texts.name, cell: "name", strong: true },
                { title: panel.texts.house, width: 150, kind: "god", cell: "god" },
                { title: panel.texts.value, width: 200, cell: "value", right: true }
            ])
            rowHeight: Math.max(60, (height - titleHeight) / pager.pageSize)
        }
    }
    Label {
        id: note
        anchors { left: parent.left; leftMargin: 14; bottom: parent.bottom }
        markup: panel.texts.note ?? ""
        color: Style.inkSoft
        font.pixelSize: Style.small
    }
    Pager {
        id: pager
        objectName: "contSideButtons"
        anchors {
            right: parent.right
            verticalCenter: parent.verticalCenter
            verticalCenterOffset: 58
        }
        upright: true
        pageSize: Style.isLow ? 8 : 10
        numAboveOwn: 5
    }
}
