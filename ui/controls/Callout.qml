import QtQuick
import Rome

// A box with a tip that points to what it belongs to: an advisor, or a counter.
Rectangle {
    id: callout

    property real tipX  // the tip's middle, on an edge of the box
    property real tipY

    radius: 6
    color: Style.paper
    border { width: 2; color: Style.bronze }

    Rectangle {  // the tip: the outer half of a square that stands on a corner
        x: callout.tipX - width / 2
        y: callout.tipY - height / 2
        width: 22
        height: 22
        rotation: 45
        color: callout.color
        border { width: 2; color: Style.bronze }
    }
    Rectangle {  // hides the inner half
        anchors { fill: parent; margins: 2 }
        radius: 4
        color: callout.color
    }
}
