import QtQuick
import Rome

// Facts about a world, opened from the login panel's list of worlds.
PanelFrame {
    id: panel
    w: 620
    h: lines.height + 260

    EpochBanner {
        objectName: "EpochBanner"
        enabled: false  // can't be tapped here
        anchors.horizontalCenter: parent.horizontalCenter
    }
    Column {
        id: lines
        y: 130
        objectName: "lines"
        width: parent.width
        property Component entry: Item {  // the class adds one for each fact
            property string name
            property string value
            width: lines.width
            height: 58
            Label {
                markup: parent.name
                color: Style.inkSoft
                anchors.verticalCenter: parent.verticalCenter
            }
            Strong {
                markup: parent.value
                anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            }
            Hairline { anchors.bottom: parent.bottom }
        }
    }
}
