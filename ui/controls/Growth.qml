import QtQuick
import Rome

// The change from one value to the next, with a picture before them. Each of the three may be missing.
Row {
    id: growth

    property alias sprite: picture.sprite
    property alias size: picture.size
    property string now
    property string next
    property color nowColour: Style.inkSoft
    property color nextColour: Style.leaf
    property int textSize: Style.title

    component Value: Strong { visible: markup; anchors.verticalCenter: parent.verticalCenter }

    spacing: 10
    Icon { id: picture; anchors.verticalCenter: parent.verticalCenter }
    Value { markup: growth.now; color: growth.nowColour; font.pixelSize: growth.textSize }
    Icon {
        anchors.verticalCenter: parent.verticalCenter
        sprite: growth.now && growth.next ? "arrowOuterGlow" : ""
        tint: growth.nextColour
        size: Math.round(0.8 * growth.textSize)
    }
    Value { markup: growth.next; color: growth.nextColour; font.pixelSize: growth.textSize }
}
