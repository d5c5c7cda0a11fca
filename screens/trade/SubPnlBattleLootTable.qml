import QtQuick
import Rome

// How much of each commodity a victory can bring at most. One tab is for barbarian huts, the other for armies.
Fader {
    anchors.fill: parent
    Strong {
        objectName: "txtDescriptionHeading"
        height: kinds.height
        width: kinds.x - 16
        fontSizeMode: Text.HorizontalFit
        color: Style.tyrian
    }
    Segments { id: kinds; objectName: "Tabs"; anchors.right: parent.right }
    GoodsList {
        objectName: "ScrollList"
        anchors { fill: parent; topMargin: kinds.height + 12; leftMargin: -5; rightMargin: -5 }
    }
}
