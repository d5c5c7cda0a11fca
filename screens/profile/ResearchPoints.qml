import QtQuick
import Rome

// The player's research points. A hint explains them.
Tappable {
    objectName: "imgResearchPointsContainer"
    implicitWidth: points.width
    focusPolicy: Qt.NoFocus
    contentItem: Item {
        Amount {
            id: points
            objectName: "txtResearchPoints"
            height: parent.height
            sprite: "ResourceIconsSheet/IcnResearch"
            size: 46
            textSize: Style.heading
        }
    }
}
