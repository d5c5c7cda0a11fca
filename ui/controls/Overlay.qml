import QtQuick
import Rome

// The layer above all panels, for unfolded lists and menus, and for the hint.
Item {
    id: overlay

    readonly property bool worksAfterWorldEnd: true  // Fader.cpp: can be tapped after the world's end
    readonly property bool isExempt: true  // gets all taps, even while the tutorial disables other items
    property Item hintOwner  // the item whose hint is shown
    property Item unfoldedControl  // a control with an open list or menu, which has a function fold()
    property point lastTapPosition  // items that appear there get no hint until the pointer moves

    // Called by a control that unfolds its list or menu. Folds that of another control.
    function noteUnfolded(control) {
        if (unfoldedControl && unfoldedControl !== control) unfoldedControl.fold()
        unfoldedControl = control
    }
    // Called by a control that has folded its list or menu.
    function noteFolded(control) { if (unfoldedControl === control) unfoldedControl = null }
    function foldAll() {
        if (!unfoldedControl) return false
        unfoldedControl.fold()
        unfoldedControl = null
        return true
    }
    // An unfolded list stands beside its control, which moves when the window is resized.
    onWidthChanged: foldAll()
    onHeightChanged: foldAll()
    function hideHint() { hintOwner = null }
    function showHint(item, text) {
        hintOwner = item
        words.markup = text
        const margin = 12  // at the screen's edge
        const gap = 14  // between the item and its hint
        // Both edges are mapped, since the item may be scaled: by its panel, or while it is hovered or pressed.
        const top = mapFromItem(item, item.width / 2, 0)
        const bottom = mapFromItem(item, item.width / 2, item.height)
        // Above the item, or below it where there is no room, and always within the screen.
        const centred = top.x - box.width / 2
        box.x = Math.max(margin, Math.min(width - box.width - margin, centred))
        const above = top.y - box.height - gap
        const below = bottom.y + gap
        box.y = above >= margin ? above : Math.min(height - box.height - margin, below)
    }

    PointHandler { onActiveChanged: overlay.lastTapPosition = point.scenePosition }

    Rectangle {
        id: box
        width: words.width + 40
        height: words.height + 24
        radius: 4
        color: Style.dusk
        border { width: Style.hair; color: Style.bronze }
        opacity: overlay.hintOwner ? 0.96 : 0
        visible: opacity > 0
        Behavior on opacity { NumberAnimation { duration: Style.quick } }

        Paragraph {
            id: words
            anchors.centerIn: parent
            width: Math.min(implicitWidth, 460)
            color: Style.ivory
            font.pixelSize: Style.small
        }
    }
}
