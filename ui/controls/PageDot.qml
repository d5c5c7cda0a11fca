import QtQuick
import Rome

// Stands for one of several pages. The current page's dot is larger.
Item {
    id: page

    property bool isCurrent

    width: 32
    height: 24
    Rectangle {
        anchors.centerIn: parent
        width: page.isCurrent ? 24 : 16
        height: width
        radius: width / 2
        color: page.isCurrent ? Style.tyrian : "#c9b998"
        border { width: 2; color: page.isCurrent ? Style.gold : Style.bronze }
        Behavior on width { NumberAnimation { duration: Style.quick } }
    }
}
