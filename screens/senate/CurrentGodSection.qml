import QtQuick
import Rome

// The god who rules the senate, and for how much longer. With little `availableHeight` the niche is left out, with less
// the description, too.
Column {
    id: section

    property int god: Gods.none
    property string heading
    property string description
    property real availableHeight: 1080  // for the whole side panel
    property bool showsTime: true
    property bool isOver  // the god's time has passed, and the next one isn't known yet
    property string overText  // shown instead of the time when `isOver`

    spacing: 8

    Strong {
        objectName: "txtCurrentPoliticalCause"
        anchors.horizontalCenter: parent.horizontalCenter
        markup: section.heading
        color: Style.inkSoft
        font.pixelSize: Style.body
    }
    Item {
        width: parent.width
        height: 262
        visible: section.availableHeight > 980
        Niche {
            anchors {
                horizontalCenter: parent.horizontalCenter
                bottom: parent.bottom
                bottomMargin: 14
            }
            width: 226
            height: 246
            dye: Gods.dye(section.god)
        }
        Icon {
            objectName: "imgGod"
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
            size: 244
            sprite: section.god === Gods.none ? "" : Gods.portrait(section.god)
        }
    }
    Carved {
        objectName: "txtGodName"
        anchors.horizontalCenter: parent.horizontalCenter
        markup: Gods.name(section.god)
        color: Style.tyrian
        font.pixelSize: Style.large
    }
    Centred {
        objectName: "txtGodDescription"
        visible: section.availableHeight > 760
        markup: section.description
        color: Style.inkSoft
        font { pixelSize: Style.small; italic: true }
    }
    TimeLeft {
        objectName: "txtTime"
        visible: section.showsTime && !section.isOver
        anchors.horizontalCenter: parent.horizontalCenter
    }
    Strong {
        visible: section.showsTime && section.isOver
        anchors.horizontalCenter: parent.horizontalCenter
        markup: section.overText
        font.pixelSize: Style.body
    }
}
