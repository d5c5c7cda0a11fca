import QtQuick
import Rome

// What the building makes, holds and uses: now, and at the next level.
Fader {
    id: page
    anchors.fill: parent
    Binding { target: page.parent; property: "wanted"; value: page.wanted }

    property string now
    property string next     // empty: there is no next level
    readonly property real valueEnd: next ? 0.76 : 0.97
    readonly property real wanted: stats.height ? head.height + stats.height + 16 : 0

    Item {
        id: head
        width: parent.width; height: page.next ? 38 : 0
        visible: page.next
        Label { markup: page.now; color: Style.inkSoft; font.pixelSize: Style.small; anchors.right: parent.left; anchors.rightMargin: -parent.width * page.valueEnd }
        Label { markup: page.next; color: "#49602f"; font { pixelSize: Style.small; weight: Font.DemiBold } anchors { right: parent.right; rightMargin: 34 } }
    }
    Scroll {
        anchors { fill: parent; topMargin: head.height }
        Column {
            id: stats
            objectName: "stats"
            width: parent.width
            property Component entry: Rectangle {
                id: row
                property string sprite
                property string name      // empty: goes on with what stands above it
                property string label
                property string value
                property string next
                property bool bad

                width: parent ? parent.width : 0
                height: 44
                color: name ? "#30c8ad80" : "#00c8ad80"
                Icon { x: 12; anchors.verticalCenter: parent.verticalCenter; sprite: row.sprite; size: 36; tint: Style.tyrian }
                Strong { id: what; x: 62; height: parent.height; markup: row.name; font.pixelSize: 27 }
                Label {
                    x: row.name ? what.x + what.implicitWidth + 16 : 62
                    height: parent.height
                    width: row.width * page.valueEnd - x - amount.implicitWidth - 12
                    verticalAlignment: Text.AlignVCenter
                    markup: row.label
                    color: row.bad ? Style.clay : Style.inkSoft
                    font.pixelSize: 25
                    elide: Text.ElideRight
                }
                Strong {
                    id: amount
                    height: parent.height
                    anchors { right: parent.left; rightMargin: -(page.width * page.valueEnd) }
                    markup: row.value
                    color: row.bad || page.parent?.alarmed ? Style.clay : Style.ink
                    Behavior on color { ColorAnimation { duration: Style.quick } }
                    font.pixelSize: 27
                }
                Strong {
                    height: parent.height
                    anchors { right: parent.right; rightMargin: 12 }
                    markup: row.next
                    color: "#49602f"
                    font.pixelSize: 27
                }
            }
        }
    }
}
