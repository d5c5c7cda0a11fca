import QtQuick
import Rome

// The ring around an army, with its banner underneath.
Fader {
    anchors.fill: parent

    Ring { id: ring; objectName: "ring" }
    LegionBanner {
        objectName: "LegionBanner"
        x: Math.max(16, Math.min(parent.width - width - 16, ring.x - width / 2))
        y: Math.min(parent.height - height - 16, ring.y + Math.max(60, ring.reach.y + ring.reach.height + 18))
    }
}
