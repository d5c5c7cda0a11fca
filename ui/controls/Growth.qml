import QtQuick
import Rome

// The change from one value to the next. Either may be missing.
Row {
    id: growth

    property string now
    property string next
    property color nowColour: Style.inkSoft
    property color nextColour: Style.leaf
    property int textSize: Style.title

    spacing: 10
    Strong {
        visible: markup
        markup: growth.now
        color: growth.nowColour
        font.pixelSize: growth.textSize
    }
    Icon {
        visible: growth.now && growth.next
        anchors.verticalCenter: parent.verticalCenter
        sprite: "arrowOuterGlow"
        tint: growth.nextColour
        size: Math.round(0.8 * growth.textSize)
    }
    Strong {
        visible: markup
        markup: growth.next
        color: growth.nextColour
        font.pixelSize: growth.textSize
    }
}
