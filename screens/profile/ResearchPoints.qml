import QtQuick
import Rome

// The player's research points. A hint explains them.
Tappable {
    objectName: "imgResearchPointsContainer"
    implicitWidth: row.width
    focusPolicy: Qt.NoFocus
    contentItem: Item {
        Row {
            id: row
            height: parent.height
            spacing: 10
            Icon {
                sprite: "ResourceIconsSheet/IcnResearch"
                size: 46
                anchors.verticalCenter: parent.verticalCenter
            }
            Strong {
                objectName: "txtResearchPoints"
                font.pixelSize: Style.heading
                anchors.verticalCenter: parent.verticalCenter
            }
        }
    }
}
