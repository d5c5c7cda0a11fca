import QtQuick
import Rome

// Research: what the scholars work on and what comes next; behind "View research" all there is, by category.
PanelFrame {
    w: 1640; h: Math.min(900, tallest)

    PnlMainResearch { objectName: "pnlMainResearch"; anchors.fill: parent }
    PnlResearchList { objectName: "pnlResearchList"; anchors.fill: parent; visible: false }
}
