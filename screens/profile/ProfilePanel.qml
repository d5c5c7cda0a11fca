import QtQuick
import Rome

// A panel about a player or a forum, to the right of the map's buttons. In a low window it is centred and has two
// columns.
PanelFrame {
    // `w` and `h` are the size of the panel, `width` and `height` that of the screen.
    readonly property bool isCompact: height < 1000
    property bool isInSenate  // the panel stands beside the senate's side panel
    // x of the panel's left edge, unless isCompact
    readonly property real edge: 40 + (isInSenate ? Style.besideSenate : Style.besideButtons)
    property real topEdge: 156  // y of its upper edge
    readonly property real column: 700
    readonly property real columnGap: 40
    readonly property real coveredAtLeft: edge + w - 40  // the map's display stays right of here
    readonly property real maxOffset: (height - h) / 2 - 4  // any further down, the panel's foot would leave the window

    w: (isCompact ? 2 * column + columnGap : column) + 80  // with the margins of PanelFrame
    shade: -1  // the map can still be used
    offset: isCompact ? Qt.point(0, 40)
        : Qt.point(offsetToX(edge), Math.min(maxOffset, offsetToY(topEdge)))
}
