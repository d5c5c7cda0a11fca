import QtQuick
import Rome

// A card of the player's hand as it lies on the table.
Item {
    property string picture
    property string name
    property string note    // the time that is left
    property int tier: 1

    width: 200; height: 300

    Icon { anchors.centerIn: parent; sprite: "cardLvl" + Math.max(1, tier); size: 300 }
    Icon { anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 44 } sprite: picture; size: 128 }
    Strong {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 70 }
        width: parent.width - 36; height: 52
        markup: name
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
        fontSizeMode: Text.Fit
        minimumPixelSize: 14
        font.pixelSize: Style.small
    }
    Label {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 40 }
        markup: note
        color: Style.ivory
        font.pixelSize: 20
    }
}
