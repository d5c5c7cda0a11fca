import QtQuick
import Rome

// The services that reach a house, compared with what it needs.
Fader {
    id: page

    property var rows: []

    anchors.fill: parent

    Scroll {
        anchors.fill: parent
        Repeater {
            model: page.rows
            Item {
                id: row
                required property var modelData
                width: parent?.width ?? 0
                height: Math.max(74, texts.height + 14)
                opacity: modelData.isNeeded ? 1 : Style.pale
                Hairline { anchors.bottom: parent.bottom }
                Icon {
                    x: 10
                    anchors.verticalCenter: parent.verticalCenter
                    sprite: row.modelData.sprite
                    size: 50
                }
                Column {
                    id: texts
                    x: 80
                    width: 520
                    anchors.verticalCenter: parent.verticalCenter
                    Strong {
                        markup: row.modelData.name
                        color: row.modelData.isNeeded && !row.modelData.isEnough ? Style.clay : Style.ink
                        font.pixelSize: Style.body
                    }
                    Paragraph {
                        visible: markup
                        markup: row.modelData.help
                        color: Style.inkSoft
                        font.pixelSize: Style.small
                    }
                }
                Progress {
                    visible: row.modelData.isNeeded
                    anchors {
                        right: parent.right
                        rightMargin: 190
                        verticalCenter: parent.verticalCenter
                    }
                    width: 200
                    height: 22
                    fill: row.modelData.fill
                    face: row.modelData.isEnough ? Style.laurel : Style.clay
                }
                Strong {
                    anchors {
                        right: parent.right
                        rightMargin: 16
                        verticalCenter: parent.verticalCenter
                    }
                    markup: row.modelData.value
                    color: !row.modelData.isNeeded ? Style.inkSoft
                        : row.modelData.isEnough ? Style.leaf
                        : Style.clay
                    font.pixelSize: Style.body
                }
            }
        }
    }
}
