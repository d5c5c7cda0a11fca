import QtQuick
import Rome

// The services that reach a house, compared with what it needs.
Fader {
    anchors.fill: parent

    Scroll {
        anchors.fill: parent
        Column {
            objectName: "table"
            width: parent.width
            property Component entry: Item {  // the class adds one for each service
                id: row
                property string sprite
                property string name
                property string help
                property string value
                property real fill
                property bool isNeeded
                property bool isEnough

                width: parent?.width ?? 0
                height: Math.max(74, texts.height + 14)
                opacity: isNeeded ? 1 : Style.pale
                Hairline { anchors.bottom: parent.bottom }
                Icon {
                    x: 10
                    anchors.verticalCenter: parent.verticalCenter
                    sprite: row.sprite
                    size: 50
                }
                Column {
                    id: texts
                    x: 80
                    width: 520
                    anchors.verticalCenter: parent.verticalCenter
                    Strong {
                        markup: row.name
                        color: row.isNeeded && !row.isEnough ? Style.clay : Style.ink
                        font.pixelSize: Style.body
                    }
                    Label {
                        width: parent.width
                        visible: markup
                        markup: row.help
                        color: Style.inkSoft
                        font.pixelSize: Style.small
                        wrapMode: Text.Wrap
                    }
                }
                Progress {
                    visible: row.isNeeded
                    anchors {
                        right: parent.right
                        rightMargin: 190
                        verticalCenter: parent.verticalCenter
                    }
                    width: 200
                    height: 22
                    fill: row.fill
                    face: row.isEnough ? Style.laurel : Style.clay
                }
                Strong {
                    anchors {
                        right: parent.right
                        rightMargin: 16
                        verticalCenter: parent.verticalCenter
                    }
                    markup: row.value
                    color: !row.isNeeded ? Style.inkSoft
                        : row.isEnough ? Style.leaf
                        : Style.clay
                    font.pixelSize: Style.body
                }
            }
        }
    }
}
