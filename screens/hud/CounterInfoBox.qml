import QtQuick
import Rome

// The details of a counter or of a commodity, in a box below or above it.
Callout {
    id: info

    property string title
    property var rows: []  // [{ name, value }]
    property var advice: []
    property Item anchor

    visible: false
    width: 430
    height: texts.height + 44
    color: Style.dusk

    // Moves the box below its anchor, or above it if there is no room.
    function followAnchor() {
        if (!anchor || !parent) return
        const gap = 18  // between the box and its anchor
        const margin = 12  // at the window's edges
        const anchorFoot = parent.mapFromItem(anchor, anchor.width / 2, anchor.height)  // middle of its lower edge
        const isAbove = anchorFoot.y + gap + height > parent.height - margin
        x = Math.max(margin, Math.min(parent.width - width - margin, anchorFoot.x - width / 2))
        y = isAbove ? parent.mapFromItem(anchor, 0, 0).y - height - gap : anchorFoot.y + gap
        tipX = anchorFoot.x - x
        tipY = isAbove ? height : 0
    }
    onHeightChanged: followAnchor()
    onVisibleChanged: if (visible) Qt.callLater(followAnchor)  // later, as the counter may still move
    Column {
        id: texts
        x: 24
        y: 20
        width: parent.width - 48
        spacing: 8
        Strong { markup: info.title; color: Style.gold }
        Repeater {
            model: info.rows
            Item {
                required property var modelData
                width: texts.width
                height: Math.max(30, name.height)
                Paragraph {
                    id: name
                    width: parent.width - value.implicitWidth - 16
                    markup: parent.modelData.name
                    color: Style.stone
                    font.pixelSize: Style.small
                }
                Strong {
                    id: value
                    anchors.right: parent.right
                    markup: parent.modelData.value
                    color: Style.ivory
                    font.pixelSize: Style.small
                }
            }
        }
        Repeater {
            model: info.advice
            Paragraph {
                required property string modelData
                width: texts.width
                topPadding: 6
                markup: modelData
                color: Style.stone
                font.pixelSize: Style.small
            }
        }
    }
}
