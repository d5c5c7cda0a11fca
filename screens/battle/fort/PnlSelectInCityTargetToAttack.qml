import QtQuick
import Rome

// Lets the player choose a prize in the row at the top, then a target in the city below it, and attack.
PanelFrame {
    id: panel

    property bool isPrizeChosen
    property var hints: ({})  // texts, with the keys arch, noArch, cost and glory

    w: 1560
    h: Math.max(760, Math.min(920, maxHeight))

    Row {
        id: prizes
        objectName: "contAttackTypes"
        anchors { left: parent.left; right: parent.right; top: parent.top; topMargin: 4 }
        property Component entry: Tappable {
            id: prize
            property string name
            property string banner
            property bool isLocked
            property bool chosen
            width: parent ? parent.width / 6 : 200
            height: panel.h < 880 ? 156 : 214
            readonly property real bannerSize: height - 68  // leaves room for the name
            transform: ButtonScale { button: prize }
            background: Item {
                Rectangle {
                    anchors { fill: parent; margins: 4 }
                    visible: prize.chosen || prize.hovered
                    radius: 6
                    color: prize.chosen ? Style.chosenRow : Qt.alpha(Style.paper, 0.38)
                    border { width: prize.chosen ? 2 : 0; color: Style.bronze }
                }
                FocusRing { shown: prize.visualFocus }
            }
            contentItem: Item {
                Icon {
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: 12
                    sprite: prize.banner
                    size: prize.bannerSize
                    opacity: prize.isLocked ? Style.pale : 1
                }
                Icon {
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: prize.bannerSize / 2 - 14
                    sprite: prize.isLocked ? "icnLock" : ""
                    tint: Style.ink
                    size: 50
                }
                Strong {
                    anchors {
                        left: parent.left
                        right: parent.right
                        bottom: parent.bottom
                        margins: 10
                    }
                    horizontalAlignment: Text.AlignHCenter
                    fontSizeMode: Text.HorizontalFit
                    markup: prize.name
                    color: prize.isLocked ? Style.inkSoft
                        : prize.chosen ? Style.tyrian
                        : Style.ink
                    font.pixelSize: Style.body
                }
            }
        }
    }

    Sheet {
        id: targets
        objectName: "leftSide"
        anchors { left: parent.left; top: prizes.bottom; topMargin: 18; bottom: parent.bottom }
        width: 700
        Strong {
            objectName: "TxtHeading"
            x: 22
            y: 14
            width: parent.width - 44
            fontSizeMode: Text.HorizontalFit
            color: Style.tyrian
        }
        Rows {
            objectName: "lines"
            anchors { fill: parent; topMargin: 60; margins: 1 }
            visible: panel.isPrizeChosen
            delegate: PersonRow {
                id: line
                required property int index
                required property var modelData
                height: 94
                text: modelData.name
                seal: modelData.seal
                rank: modelData.rank
                reason: modelData.reason
                note: modelData.note
                chosen: ListView.view.selectedIndex === index
                Button {  // opens the choice of goods or a house
                    objectName: "btnSelect"
                    visible: line.modelData.choice && !line.modelData.reason
                    anchors.verticalCenter: parent.verticalCenter
                    width: 190
                    height: 62
                    face: Style.stone
                    sprite: line.modelData.choiceSprite
                    text: line.modelData.choice
                    onClicked: line.list.act(line.index, "choose")
                }
                Column {
                    width: 116
                    anchors.verticalCenter: parent.verticalCenter
                    Row {
                        anchors.right: parent.right
                        visible: line.modelData.prize
                        spacing: 8
                        Strong { markup: line.modelData.prize }
                        Icon {
                            sprite: line.modelData.prizeSprite
                            tint: Style.tyrian
                            size: 32
                            anchors.verticalCenter: parent.verticalCenter
                            Hint { text: panel.hints.glory ?? "" }
                        }
                    }
                    Row {
                        anchors.right: parent.right
                        spacing: 8
                        Label {
                            markup: line.modelData.cost
                            color: line.modelData.isTooExpensive ? Style.clay : Style.inkSoft
                            font.pixelSize: Style.small
                        }
                        Icon {
                            sprite: "resource_icon_coin"
                            size: 28
                            anchors.verticalCenter: parent.verticalCenter
                            Hint { text: panel.hints.cost ?? "" }
                        }
                    }
                }
                Icon {
                    objectName: "icnArch"
                    sprite: "icnArch"
                    tint: Style.inkSoft
                    size: 32
                    opacity: line.modelData.hasArch ? 1 : Style.pale
                    anchors.verticalCenter: parent.verticalCenter
                    Hint { text: (line.modelData.hasArch ? panel.hints.arch : panel.hints.noArch) ?? "" }
                }
            }
        }
        Icon {
            objectName: "icnLock"
            anchors.centerIn: parent
            sprite: panel.isPrizeChosen ? "" : "icnLock"
            tint: Style.disabled
            size: 130
        }
    }

    Item {
        objectName: "rightSide"
        anchors {
            left: targets.right
            leftMargin: 24
            right: parent.right
            top: targets.top
            bottom: parent.bottom
        }

        Rectangle {  // a picture of the city, with an explanation of the chosen prize
            objectName: "imgStoneRecess"
            anchors {
                left: parent.left
                right: parent.right
                top: parent.top
                bottom: foot.top
                bottomMargin: 20
            }
            clip: true
            border { width: 2; color: Style.bronze }
            Landscape { anchors { fill: parent; margins: 2 } }
            Icon {
                anchors { centerIn: parent; horizontalCenterOffset: 90; verticalCenterOffset: -50 }
                sprite: "Figures/city"
                size: Math.min(parent.height * 1.1, parent.width * 0.72)
            }
            Icon { objectName: "imgAttackTypeBanner"; x: 14; y: -2; size: 200 }
            Rectangle {
                objectName: "info"
                anchors {
                    left: parent.left
                    right: parent.right
                    bottom: parent.bottom
                    margins: 2
                }
                height: Math.max(88, infoText.height + 28)
                color: Qt.alpha(Style.paper, 0.91)
                Paragraph {
                    id: infoText
                    objectName: "txtAttackInfo"
                    x: 22
                    anchors.verticalCenter: parent.verticalCenter
                    width: parent.width - 120
                }
                Medal {
                    objectName: "btnHelpSquare"
                    visible: panel.isPrizeChosen
                    anchors {
                        right: parent.right
                        rightMargin: 14
                        verticalCenter: parent.verticalCenter
                    }
                    size: 60
                    face: Style.dusk
                    sprite: "IcnQuestionMark"
                }
            }
        }
        Row {
            objectName: "target"
            property string name
            property string prize
            property string seal
            property int rank
            anchors.verticalCenter: foot.verticalCenter
            visible: name
            spacing: 16
            UserSealAndSurround {
                size: 76
                seal: parent.seal
                rank: parent.rank
                anchors.verticalCenter: parent.verticalCenter
            }
            Column {
                anchors.verticalCenter: parent.verticalCenter
                width: 220
                Strong { width: parent.width; elide: Text.ElideRight; markup: parent.parent.name }
                Strong {
                    width: parent.width
                    elide: Text.ElideRight
                    markup: parent.parent.prize
                    color: Style.tyrian
                    font.pixelSize: Style.body
                }
            }
        }
        Item {  // the place of the target and the button, below the picture
            id: foot
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
            height: 92
        }
        PriceButton {
            objectName: "btnLaunchAttack"
            anchors { right: parent.right; verticalCenter: foot.verticalCenter }
            height: 92
            face: Style.clay
        }
    }

    Popup {  // the choice of goods or a house
        id: choice
        objectName: "SelectionScreen"
        property bool showsHouses
        visible: false
        w: showsHouses ? 1180 : 1400
        h: height - 130
        onClosed: visible = false

        Scroll {
            anchors {
                fill: parent
                leftMargin: 48
                rightMargin: 34
                topMargin: 56
                bottomMargin: 124
            }
            Flow {
                objectName: "pnlResourceScrollable"
                visible: !choice.showsHouses
                width: parent.width - 24
                padding: 6  // room for the frame around the chosen goods
                spacing: 22
                property Component entry: Column {
                    property string heading
                    property bool isUnlocked  // the player's research includes these goods
                    spacing: 6
                    Amount {
                        height: 30
                        sprite: parent.isUnlocked ? "" : "icnLock"
                        tint: Style.inkDisabled
                        size: 24
                        markup: parent.heading
                        color: parent.isUnlocked ? Style.ink : Style.inkDisabled
                        textSize: Style.small
                    }
                    Row {
                        objectName: "resourcesGrid"
                        spacing: 8
                        property Component entry: GoodsTile {
                            width: 84
                            height: 70
                            isSmall: true
                        }
                    }
                }
            }
            Grid {
                objectName: "pnlCaptureBuildingScrollable"
                visible: choice.showsHouses
                columns: 3
                padding: 6
                spacing: 18
                property Component entry: Tappable {
                    id: house
                    property string name
                    property string levels
                    property string sprite
                    property string best  // the note "highest available"; empty on all other houses
                    property bool chosen
                    property string reason  // why it can't be taken
                    reasonInHint: reason
                    width: 340
                    height: 250
                    transform: ButtonScale { button: house }
                    onClicked: Refusal.show(house, reason)
                    background: TileGround { tile: house; chosen: house.chosen; isLocked: house.reason }
                    contentItem: Item {
                        opacity: house.reason ? Style.pale : 1
                        Icon {
                            anchors.horizontalCenter: parent.horizontalCenter
                            y: 8
                            width: 240
                            height: 156
                            size: 240  // sets only the resolution here
                            sprite: house.sprite
                        }
                        Strong {
                            anchors.horizontalCenter: parent.horizontalCenter
                            y: 166
                            markup: house.name
                            color: house.chosen ? Style.tyrian : Style.ink
                        }
                        Label {
                            anchors.horizontalCenter: parent.horizontalCenter
                            y: 206
                            markup: house.levels
                            color: Style.inkSoft
                            font.pixelSize: Style.small
                        }
                    }
                    Tag { x: 12; y: 12; z: 1; face: Style.laurel; markup: house.best }
                }
            }
        }
        Button {
            objectName: "btnSelect"
            anchors { right: parent.right; bottom: parent.bottom; margins: 36 }
            width: 260
            height: 76
        }
    }
}
