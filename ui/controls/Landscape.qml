import QtQuick

// A landscape behind a building: a meadow, with woods and mountains in the distance.
Item {
    clip: true
    Icon {
        anchors {
            horizontalCenter: parent.horizontalCenter
            horizontalCenterOffset: -parent.width / 40  // keeps the trees at both sides out of sight
        }
        size: Math.max(parent.width, parent.height * 1.3) * 1.6
        height: size * 600 / 960  // the picture's format
        sprite: "Figures/country"
    }
}
