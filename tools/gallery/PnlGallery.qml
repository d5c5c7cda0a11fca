import QtQuick
import Rome

PanelFrame {
    w: 520
    h: 980
    offset: Qt.point(-670, 0)
    title: "Gallery"
    shade: -1  // leaves the sample beside it usable
    closable: false

    Scroll {
        anchors.fill: parent
        Column {
            objectName: "samples"
            width: parent.width
            property Component entry: ThingRow { width: 420; height: 60 }
        }
    }
}
