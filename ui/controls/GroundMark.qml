import QtQuick
import Rome

// A pulsing mark on a map's ground. Its middle is at its parent's origin.
Rectangle {
    x: -width / 2
    y: -height / 2
    width: 110
    height: 110
    radius: 55
    color: Qt.alpha(Style.gold, 0.31)
    border { width: 6; color: Style.gold }
    transform: Scale { origin.y: 55; yScale: 0.56 }  // lies flat on the ground
    Pulse on scale { peak: 1.12 }
}
