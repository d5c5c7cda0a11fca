import QtQuick
import Rome

// A thin golden line along the edge of a plate or cloth.
Rectangle {
    anchors { fill: parent; margins: 10 }
    color: "transparent"
    border { width: Style.hair; color: Style.gold }
    opacity: 0.45
}
