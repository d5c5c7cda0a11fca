import QtQuick
import Rome

// The quest that the player is closest to completing, with its prize, beside the closed column of advisors. When it is
// completed it glows, and a tap claims the prize.
Tappable {
    id: tile

    property var quest  // a row as in QuestLine
    readonly property bool isDone: !!quest?.isDone

    objectName: "nextQuest"
    enabled: !quest?.isSent
    implicitWidth: Math.max(Math.min(384, titleLabel.implicitWidth + 92), progressRow.width + 92)
    implicitHeight: 78
    transform: ButtonScale { button: tile }

    background: Rectangle {
        radius: 6
        color: tile.isDone ? Style.completedQuest
            : tile.hovered ? "#e03d2230"
            : Style.plaque
        border { width: tile.isDone ? 2 : Style.hair; color: tile.isDone ? Style.gold : Style.bronze }
        Glow {
            anchors { fill: parent; margins: 2 }
            radius: 5
            visible: tile.isDone && tile.visible
        }
        FocusRing { shown: tile.visualFocus }
    }
    contentItem: Item {
        QuestPicture {
            x: 12
            anchors.verticalCenter: parent.verticalCenter
            sprite: tile.quest?.sprite ?? ""
            size: 54
            isDone: tile.isDone
        }
        Strong {
            id: titleLabel
            x: 78
            y: 6
            width: parent.width - 90
            height: 32
            markup: tile.quest?.title ?? ""
            color: tile.isDone ? Style.ink : Style.ivory
            fontSizeMode: Text.HorizontalFit
            elide: Text.ElideRight
            font.pixelSize: Style.small
        }
        Row {
            id: progressRow
            x: 78
            y: 38
            height: 32
            spacing: 10
            Spinner { size: 28; visible: !!tile.quest?.isSent }
            Strong {
                height: parent.height
                markup: tile.isDone ? tile.quest.buttonText : tile.quest?.progress ?? ""
                color: tile.isDone ? Style.leaf : Style.gold
                font.pixelSize: Style.small
            }
            Repeater {
                model: tile.quest?.prizes ?? []
                Amount {
                    required property var modelData
                    height: progressRow.height
                    spacing: 3
                    sprite: modelData.sprite
                    size: 28
                    markup: modelData.count
                    color: tile.isDone ? Style.ink : Style.ivory
                    textSize: Style.small
                }
            }
        }
    }
}
