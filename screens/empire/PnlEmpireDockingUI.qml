import QtQuick
import Rome

// Lists the attackers or the defenders of a place. The player can give orders to own legions here, and attack enemies.
PanelFrame {
    id: panel

    property bool isHostile  // lists the place's attackers
    property var army: ({})  // the selected ArmyRow; empty at first
    readonly property bool isArmyChosen: !!army.name
    readonly property int maxFigures: 8  // that fit beside each other
    readonly property int numFigures: !isArmyChosen ? 0
        : army.isBarbarian ? Math.min(maxFigures, army.numArmies)
        : 1

    w: 1440
    h: Math.min(780, maxHeight)

    Item {
        id: leftSide
        objectName: "leftSide"
        width: 580
        height: parent.height

        Segments {
            id: filters
            objectName: "filterButtons"
            visible: panel.isHostile
            height: visible ? implicitHeight : 0
            width: Math.min(implicitWidth, leftSide.width)
        }
        Sheet {
            anchors { fill: parent; topMargin: filters.visible ? filters.height + 16 : 0 }
            Rows {
                objectName: "armies"
                anchors { fill: parent; margins: 1 }
                delegate: RowBase {
                    id: row
                    required property int index
                    required property var modelData
                    readonly property bool isLocked: modelData.lockedUntil > 0
                    height: 92
                    text: modelData.name
                    isOwn: modelData.isOwn
                    striped: index % 2
                    chosen: modelData.id === panel.army.id
                    before: [
                        UserSealAndSurround {
                            visible: !row.modelData.isBarbarian
                            anchors.centerIn: parent
                            size: 60
                            seal: row.modelData.seal ?? ""
                            rank: row.modelData.rank
                        },
                        Icon {
                            anchors.centerIn: parent
                            sprite: row.modelData.isBarbarian ? "tokenBarbarians" : ""
                            size: 62
                            Tag {  // number of armies
                                anchors {
                                    horizontalCenter: parent.horizontalCenter
                                    bottom: parent.bottom
                                    bottomMargin: -8
                                }
                                height: 30
                                markup: row.modelData.numArmies
                            }
                        }
                    ]
                    GodBanner {
                        visible: !row.modelData.isBarbarian && row.modelData.god < Gods.none
                        god: row.modelData.god
                        bScale: 0  // the smallest
                        anchors.verticalCenter: parent.verticalCenter
                    }
                    TimeLeft {
                        visible: row.isLocked
                        until: row.modelData.lockedUntil
                        color: Style.clay
                        anchors.verticalCenter: parent.verticalCenter
                    }
                    Row {
                        visible: !row.isLocked && !row.modelData.isBarbarian
                        anchors.verticalCenter: parent.verticalCenter
                        spacing: 10
                        Icon { sprite: "IcnFort"; tint: Style.inkSoft; size: 28 }
                        Progress {
                            objectName: "HealthProgressBar"
                            width: 96
                            height: 20
                            fill: row.modelData.health
                            face: fill > 0.6 ? Style.laurel  // as below the legion's feet on the map
                                : fill > 0.25 ? Style.gold
                                : Style.clay
                            anchors.verticalCenter: parent.verticalCenter
                        }
                    }
                }
            }
        }
    }
    Item {
        id: rightSide
        objectName: "rightSide"
        anchors {
            left: leftSide.right
            leftMargin: 32
            right: parent.right
            top: parent.top
            bottom: parent.bottom
        }

        Rectangle {  // the figures of the chosen army in a landscape
            id: field
            width: parent.width
            height: parent.height - 290
            clip: true
            border { width: 2; color: Style.bronze }
            Landscape { anchors { fill: parent; margins: 2 } }
            GodBanner {
                visible: panel.isArmyChosen && !panel.army.isBarbarian && panel.army.god < Gods.none
                anchors { right: parent.right; rightMargin: 24 }
                god: panel.army.god ?? Gods.none
                bScale: 2
            }
            Row {
                anchors {
                    horizontalCenter: parent.horizontalCenter
                    bottom: parent.bottom
                    bottomMargin: 30
                }
                spacing: -110
                Repeater {
                    model: panel.numFigures
                    Icon {
                        size: 200
                        sprite: panel.army.isBarbarian ? "Figures/barbarian" : "Figures/legionary"
                    }
                }
            }
        }
        Row {
            objectName: "contPlayerInfo"
            anchors { top: field.bottom; topMargin: 20 }
            visible: panel.isArmyChosen
            spacing: 20
            UserSealAndSurround {
                visible: !panel.army.isBarbarian
                seal: panel.army.seal ?? ""
                rank: panel.army.rank ?? 1
            }
            Icon { sprite: panel.army.isBarbarian ? "tokenBarbarians" : ""; size: 110 }
            Column {
                anchors.verticalCenter: parent.verticalCenter
                Carved {
                    objectName: "txtPlayerNameLabel"
                    width: Math.min(implicitWidth, rightSide.width - 150)
                    fontSizeMode: Text.HorizontalFit
                    markup: panel.army.name ?? ""
                    color: Style.tyrian
                }
                Paragraph {
                    objectName: "txtInfo"
                    width: Math.min(implicitWidth, rightSide.width - 150)
                    markup: panel.army.about ?? ""
                    color: Style.inkSoft
                }
            }
        }
        Button {
            objectName: "btnMoreInfo"
            visible: panel.isArmyChosen && !panel.army.isOwn && !panel.army.isBarbarian
            anchors { left: parent.left; bottom: parent.bottom }
            face: Style.stone
        }
        Button {
            objectName: "btnOrders"
            visible: panel.isArmyChosen && panel.army.isOwn
            anchors { right: parent.right; bottom: parent.bottom }
            height: 80
            sprite: "IcnMove"
        }
        PriceButton {
            objectName: "btnLaunchAttack"
            visible: panel.isArmyChosen && !panel.army.isOwn
            anchors { right: parent.right; bottom: parent.bottom }
            face: Style.clay
        }
    }
    SmallOptionsPanel { objectName: "contSelectLegionToAttackWith" }
}
