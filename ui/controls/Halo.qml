import QtQuick

// The round shadow of a medal.
Image {
    anchors {
        fill: parent
        margins: -parent.width / 3
        topMargin: -parent.width / 4
        bottomMargin: -parent.width / 2.3  // since the light comes from above
    }
    source: "image://stone/halo"
}
