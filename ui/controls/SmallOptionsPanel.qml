import QtQuick
import Rome

// A small menu with a heading. `options`: [{ text, sprite, reason, isDangerous }]; dangerous ones are red, since they
// harm a player or can't be undone. A choice or a tap elsewhere closes the menu. ui/SmallOptionsPanel.h has the class.
Item {
    id: panel

    property string title
    property string seal  // seal of the player whom the menu concerns
    property var options: []
    property bool staysOpen  // a choice doesn't close the menu
    signal chosen(int index)
    signal closed

    property Item closedParent  // the parent while the menu is closed; an open one is in the overlay
    property Item previousFocus  // the item that had the keyboard focus

    // Opens at the pointer if that is on the item, otherwise beside the item, and always within the window.
    function unfold(item, pointer) {
        const overlay = Style.overlay
        const start = overlay.mapFromItem(item, 0, 0)
        const end = overlay.mapFromItem(item, item.width, item.height)
        const point = pointer ? overlay.mapFromItem(null, pointer.x, pointer.y) : Qt.point(-1, -1)
        const isOnItem = point.x >= start.x && point.x <= end.x && point.y >= start.y && point.y <= end.y
        anchorArea = isOnItem ? Qt.rect(point.x, point.y - headHeight / 2, 0, 0)
            : Qt.rect(start.x, start.y, end.x - start.x, 0)
        if (parent !== overlay) closedParent = parent
        if (!visible) previousFocus = overlay.Window.activeFocusItem
        parent = overlay
        visible = true
        moveBesideAnchor()
        overlay.noteUnfolded(panel)
        rows.enter(0, Qt.TabFocusReason)
    }
    property rect anchorArea  // the menu opens beside this area, in coordinates of the overlay
    readonly property int headHeight: 68
    function moveBesideAnchor() {
        const overlay = Style.overlay
        if (parent !== overlay) return
        const margin = 12
        const xAtRight = anchorArea.x + anchorArea.width + margin
        const fitsAtRight = xAtRight + width < overlay.width - margin
        x = fitsAtRight ? xAtRight : Math.max(margin, anchorArea.x - width - margin)
        y = Math.max(margin, Math.min(overlay.height - height - margin, anchorArea.y))
    }
    onWidthChanged: moveBesideAnchor()
    onHeightChanged: moveBesideAnchor()
    function fold() {
        if (!visible) return
        visible = false
        parent = closedParent
        Style.overlay.noteFolded(panel)
        if (previousFocus) previousFocus.forceActiveFocus(Qt.TabFocusReason)
        closed()
    }

    visible: false
    implicitWidth: Math.max(320, name.implicitWidth + (seal ? 120 : 56), rows.widest)
    implicitHeight: rows.y + rows.height + 16
    Component.onDestruction: if (visible) Style.overlay?.noteFolded(panel)

    MouseArea {  // closes the menu by a tap elsewhere
        parent: panel.visible && panel.parent === Style.overlay ? Style.overlay : panel
        anchors.fill: parent
        z: -1
        onPressed: panel.fold()
        onWheel: {}  // keeps the wheel from the map
    }
    Frame { anchors.fill: parent; ornate: false; ground: "parchment" }
    Band {
        id: head
        x: 6
        y: 6
        width: parent.width - 12
        height: panel.headHeight
        Seal {
            id: titleSeal
            visible: design
            x: 14
            anchors.verticalCenter: parent.verticalCenter
            size: 46
            design: panel.seal
        }
        Strong {
            id: name
            objectName: "txtTitle"
            x: titleSeal.visible ? 74 : 22
            width: parent.width - x - 14
            height: parent.height
            elide: Text.ElideRight
            markup: panel.title
            color: Style.gold
            font.pixelSize: Style.body
        }
    }
    Column {
        id: rows
        property real widest
        function enter(index, reason) { children[index]?.forceActiveFocus(reason) }
        x: 8
        width: parent.width - 16
        anchors { top: head.bottom; topMargin: 4 }
        Repeater {
            id: list
            model: panel.options.length
            Tappable {
                id: option
                required property int index
                readonly property var record: panel.options[index] ?? {}
                readonly property color textColour: record.reason ? Style.inkDisabled
                    : record.isDangerous ? Style.clay
                    : Style.ink
                readonly property real naturalWidth: words.x + words.implicitWidth + 40
                // The Repeater is a child of `rows`, too, but has no `naturalWidth`.
                onNaturalWidthChanged: rows.widest = Array.from(rows.children).reduce(
                    (widest, row) => Math.max(widest, row.naturalWidth ?? 0), 0
                )
                width: rows.width
                height: 68
                reasonInHint: record.reason ?? ""
                Keys.onUpPressed: rows.enter((index + list.count - 1) % list.count, Qt.TabFocusReason)
                Keys.onDownPressed: rows.enter((index + 1) % list.count, Qt.TabFocusReason)
                onClicked: {
                    if (record.reason) return Refusal.show(option, record.reason)
                    if (!panel.staysOpen) panel.fold()
                    panel.chosen(index)
                }
                background: RowGround { row: option }
                contentItem: Item {
                    Icon {
                        x: 16
                        anchors.verticalCenter: parent.verticalCenter
                        sprite: option.record.sprite ?? ""
                        tint: option.textColour
                        size: 34
                    }
                    Strong {
                        id: words
                        x: option.record.sprite ? 68 : 18
                        width: parent.width - x - 12
                        height: parent.height
                        elide: Text.ElideRight
                        markup: option.record.text ?? ""
                        color: option.textColour
                        font.pixelSize: Style.body
                    }
                }
            }
        }
    }
}
