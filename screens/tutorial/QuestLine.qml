import QtQuick
import Rome

// A quest with its description, progress and prizes. When it is completed, the progress bar becomes a button, and a tap
// anywhere claims the prize.
Tappable {
    id: line

    required property int index
    required property var modelData
    readonly property var quest: modelData
    readonly property Item list: ListView.view
    readonly property bool isClaimable: quest.isDone && !quest.isFolded && !quest.isSent

    objectName: "QuestLine"
    implicitHeight: quest.isFolded ? 64 : Math.max(124, texts.height + 24)
    Behavior on implicitHeight { NumberAnimation { duration: Style.quick } }
    focusPolicy: isClaimable ? Qt.TabFocus : Qt.NoFocus
    hoverEnabled: isClaimable
    clip: true
    onClicked: if (isClaimable) list.tap(index)

    background: Rectangle {
        color: !line.quest.isDone ? "transparent"
            : line.hovered ? "#ffeebb"
            : Style.completedQuest
        Glow { anchors.fill: parent; visible: line.quest.isDone }
        Hairline { anchors.bottom: parent.bottom }
        FocusRing { shown: line.visualFocus; gap: -2 }
    }
    contentItem: Item {
        QuestPicture {
            objectName: "imgQuestIcon"
            x: line.quest.isFolded ? 34 : 16
            y: line.quest.isFolded ? 8 : 14
            sprite: line.quest.sprite
            size: line.quest.isFolded ? 48 : 88
            isDone: line.quest.isDone
        }
        Column {
            id: texts
            x: 122
            y: line.quest.isFolded ? 14 : 12
            width: parent.width - x - 20
            spacing: 4

            Item {
                width: parent.width
                height: 36
                Strong {
                    objectName: "txtQuestName"
                    anchors {
                        left: parent.left
                        right: steps.left
                        rightMargin: 12
                        verticalCenter: parent.verticalCenter
                    }
                    markup: line.quest.title
                    elide: Text.ElideRight
                    fontSizeMode: Text.HorizontalFit
                    font.pixelSize: Style.body
                }
                Strong {
                    id: steps
                    objectName: "txtProgress"
                    anchors {
                        right: fold.left
                        rightMargin: 8
                        verticalCenter: parent.verticalCenter
                    }
                    markup: line.quest.progress
                    color: line.quest.isDone ? Style.leaf : Style.inkSoft
                    font.pixelSize: Style.small
                }
                IconButton {
                    id: fold
                    objectName: "tglCollapse"
                    anchors {
                        right: parent.right
                        rightMargin: -24
                        verticalCenter: parent.verticalCenter
                    }
                    sprite: "IcnRightTriangle"
                    size: 22
                    iconAngle: line.quest.isFolded ? 90 : 270
                    onClicked: line.list.act(line.index, "fold")
                }
            }
            Paragraph {
                objectName: "txtDescription"
                visible: !line.quest.isFolded && line.quest.description
                markup: line.quest.description
                maximumLineCount: 4
                elide: Text.ElideRight
                color: Style.inkSoft
                font.pixelSize: Style.small
            }
            Paragraph {
                objectName: "txtObstacle"
                visible: !line.quest.isFolded && line.quest.obstacle
                markup: line.quest.obstacle
                color: Style.tyrian
                font.pixelSize: Style.small
            }
            Item {
                visible: !line.quest.isFolded
                width: parent.width
                height: 54
                Progress {
                    objectName: "Progress Bar"
                    visible: !line.quest.isDone
                    anchors.verticalCenter: parent.verticalCenter
                    width: Math.min(236, prizeButton.x - 20)
                    height: 18
                    fill: line.quest.fill
                }
                Plate {
                    visible: line.quest.isDone
                    anchors.verticalCenter: parent.verticalCenter
                    width: Math.min(236, prizeButton.x - 20)
                    height: 52
                    face: line.hovered ? Style.lit(Style.laurel) : Style.laurel
                    pressed: line.down || line.quest.isSent
                    Spinner { anchors.centerIn: parent; size: 40; visible: line.quest.isSent }
                    Strong {
                        anchors.centerIn: parent
                        visible: !line.quest.isSent
                        markup: line.quest.buttonText
                        color: Style.ivory
                        font.pixelSize: Style.body
                        scale: Style.scaleToFit(implicitWidth, parent.width - 24)
                    }
                }
                Tappable {
                    id: prizeButton
                    objectName: "btnPrizeReal"
                    visible: line.quest.prizes.length
                    anchors { right: parent.right; verticalCenter: parent.verticalCenter }
                    width: row.width + 28
                    height: Style.touch
                    topInset: 10  // the area for taps is larger than the picture
                    bottomInset: 10
                    onClicked: line.list.act(line.index, "prizes")
                    background: Rectangle {
                        radius: 26
                        color: prizeButton.hovered ? Style.paperLit : Qt.alpha(Style.paper, 0.78)
                        border { width: Style.hair; color: Style.bronze }
                        FocusRing { shown: prizeButton.visualFocus; radius: 26 }
                    }
                    contentItem: Item {
                        Row {
                            id: row
                            anchors.centerIn: parent
                            spacing: 14
                            Repeater {
                                model: line.quest.prizes
                                Row {
                                    id: prize
                                    required property var modelData
                                    anchors.verticalCenter: parent.verticalCenter
                                    spacing: 4
                                    Rectangle {
                                        // Rarity of a card; 0 for goods
                                        readonly property int tier: prize.modelData.tier
                                        width: 38
                                        height: tier ? 46 : 38
                                        anchors.verticalCenter: parent.verticalCenter
                                        radius: 4
                                        color: tier ? Style.paper : "transparent"
                                        border {
                                            width: tier ? 3 : 0
                                            color: [  // as on the cards
                                                "#000", "#b1a48e", "#bd7438", "#688a38", "#3a79a6", "#7c2556",
                                                "#b63529", "#e2b044", "#ced8df"
                                            ][tier]
                                        }
                                        Icon {
                                            anchors.centerIn: parent
                                            sprite: prize.modelData.sprite
                                            size: parent.tier ? 30 : 38
                                        }
                                    }
                                    Rectangle {  // yellow: the card plays itself
                                        readonly property bool isCard: prize.modelData.tier
                                        width: count.implicitWidth + (isCard ? 16 : 0)
                                        height: 28
                                        radius: 14
                                        anchors.verticalCenter: parent.verticalCenter
                                        readonly property color cardColour: prize.modelData.playsItself ? "#f0c23c"
                                            : "#9cc16e"
                                        color: isCard ? cardColour : "transparent"
                                        Strong {
                                            id: count
                                            anchors.centerIn: parent
                                            markup: prize.modelData.count
                                            font.pixelSize: Style.small
                                        }
                                    }
                                }
                            }
                            Strong {
                                markup: "?"
                                color: Style.tyrian
                                font.pixelSize: Style.body
                                anchors.verticalCenter: parent.verticalCenter
                            }
                        }
                    }
                    hint: line.quest.hint
                }
            }
        }
    }
}
