import QtQuick
import Rome

// The research panel: the current research with its queue, and behind "View research" a list of all researches by
// category.
PanelFrame {
    id: panel

    property bool showsList

    w: 1640
    h: Math.min(900, maxHeight)

    PnlMainResearch { objectName: "pnlMainResearch"; anchors.fill: parent; visible: !panel.showsList }
    PnlResearchList { objectName: "pnlResearchList"; anchors.fill: parent; visible: panel.showsList }
}
