import QtQuick
import Rome

// Facts about a world, opened from the login panel's list of worlds.
PanelFrame {
    w: 620
    h: lines.height + 260

    EpochBanner {
        objectName: "EpochBanner"
        enabled: false  // can't be tapped here
        anchors.horizontalCenter: parent.horizontalCenter
    }
    Facts { id: lines; objectName: "lines"; y: 130; width: parent.width }
}
