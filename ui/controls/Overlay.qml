import QtQuick
import Rome

// Above all panels: what a control unfolds, and the one box that explains things.
Item {
    id: overlay

    readonly property bool reads: true  // goes on when the world has ended
    readonly property bool lifted: true  // hears of each tap, also while the guide keeps them from the rest
    property Item explained        // whose hint is shown
    property Item unfolded         // a control with a list or row open; it has a function fold()
    property point tapped          // what slips below a pointer that still rests there isn't asked about

    function unfold(control) {
        if (unfolded && unfolded !== control) unfolded.fold()
        unfolded = control
    }
    function folded(control) { if (unfolded === control) unfolded = null }
    function foldAll() {
        if (!unfolded) return false
        unfolded.fold()
        unfolded = null
        return true
    }
    function hush() { explained = null }
    function explain(item, text) {
        explained = item
        if (!item) return
        words.markup = text
        const at = mapFromItem(item, 0, 0)
        const wide = item.width, high = item.height * item.parent.scale
        // Above its target; below where the screen ends; never over the edge.
        box.x = Math.max(12, Math.min(width - box.width - 12, at.x + (wide - box.width) / 2))
        const above = at.y - box.height - 14
        box.y = above >= 12 ? above : Math.min(height - box.height - 12, at.y + high + 14)
    }

    PointHandler { onActiveChanged: overlay.tapped = point.scenePosition }

    Rectangle {
        id: box
        width: words.width + 40; height: words.height + 24
        radius: 4
        color: Style.dusk
        border { width: Style.hair; color: Style.bronze }
        opacity: overlay.explained ? 0.96 : 0
        visible: opacity > 0
        Behavior on opacity { NumberAnimation { duration: Style.quick } }

        Label {
            id: words
            anchors.centerIn: parent
            width: Math.min(implicitWidth, 460)
            wrapMode: Text.Wrap
            color: Style.ivory
            font.pixelSize: Style.small
        }
    }
}
