import QtQuick
import Rome

// The time until the next event at a place, such as a raid.
TimeLeft {
    anchors.horizontalCenter: parent.horizontalCenter
    sprite: ""
    textSize: Style.large
    color: Style.clay
}
