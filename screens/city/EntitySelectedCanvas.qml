import QtQuick
import Rome

// The ring around an army, and the army's banner at the bottom of the screen.
Fader {
    anchors.fill: parent

    Ring { id: ring; objectName: "ring"; visible: isInSight }
    MouseArea { anchors.fill: banner; visible: banner.visible }  // keeps taps on the banner from the map
    LegionBanner {
        id: banner
        objectName: "LegionBanner"
        // At the bottom: beside the army it would cover its enemies.
        anchors {
            horizontalCenter: parent.horizontalCenter
            bottom: parent.bottom
            bottomMargin: 28
        }
    }
}
