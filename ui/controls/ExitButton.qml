import QtQuick

// The button that closes a frame, on its upper right corner.
Medal {
    anchors {
        horizontalCenter: parent.right
        horizontalCenterOffset: -22
        verticalCenter: parent.top
        verticalCenterOffset: 22
    }
    sprite: "IcnCancel"
}
