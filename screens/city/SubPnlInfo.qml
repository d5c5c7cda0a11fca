import QtQuick
import Rome

// What the building makes, holds and uses, and what the next level brings.
Fader {
    id: page
    anchors.fill: parent
    // Tells the panel how much height the page needs.
    Binding { target: page.parent; property: "neededHeight"; value: page.neededHeight }

    property string next  // heading of the right column, such as "At level 5"; empty when there is no next level
    readonly property real neededHeight: stats.height ? head.height + stats.height + 16 : 0

    Strong {
        id: head
        visible: markup
        height: markup ? 34 : 0
        anchors { right: parent.right; rightMargin: 38 }
        markup: page.next
        color: Style.leaf
        font.pixelSize: Style.small
    }
    Scroll {
        anchors { fill: parent; topMargin: head.height }
        Facts {
            id: stats
            objectName: "stats"
            width: parent.width
            lineHeight: 44
            color: page.parent?.alarmed ? Style.clay : Style.ink
        }
    }
}
