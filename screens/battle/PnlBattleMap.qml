import QtQuick
import Rome

// Everything around the battlefield. The field lies behind and gets every tap that nothing here takes. In boxes of text,
// a MouseArea takes the taps.
Fader {
    id: panel
    anchors.fill: parent

    Item {
        objectName: "MainUI"
        anchors.fill: parent
        visible: opacity > 0

        Spinner {  // the battle is over, but the server hasn't sent the result yet
            objectName: "waiting"
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 40 }
            visible: false
        }
        Column {  // time left and strengths
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 18 }
            spacing: 8
            MapPlate {
                objectName: "imgTimerBackground"
                property alias caption: caption.markup
                property alias time: time.markup
                anchors.horizontalCenter: parent.horizontalCenter
                width: 330
                height: 108
                MouseArea { anchors.fill: parent }
                Label {
                    id: caption
                    anchors {
                        horizontalCenter: parent.horizontalCenter
                        top: parent.top
                        topMargin: 9
                    }
                    color: "#ffd9d8"
                }
                Strong {
                    id: time
                    anchors {
                        horizontalCenter: parent.horizontalCenter
                        top: parent.top
                        topMargin: 40
                    }
                    color: Style.ivory
                    font.pixelSize: Style.large
                }
            }
            Item {
                id: strengths
                objectName: "strengths"
                property real attackerShare: 0.5  // the attacker's share of the health of all troops
                property alias attackerTroops: attackerTroops.markup
                property alias defenderTroops: defenderTroops.markup
                anchors.horizontalCenter: parent.horizontalCenter
                width: 330
                height: 38
                MouseArea { anchors.fill: parent }
                Rectangle {
                    anchors.verticalCenter: parent.verticalCenter
                    width: parent.width
                    height: 16
                    radius: 8
                    color: "#9734ff"
                    border { width: 2; color: Style.dusk }
                    Rectangle {
                        x: 2
                        y: 2
                        height: 12
                        radius: 6
                        width: Math.max(12, (parent.width - 4) * strengths.attackerShare)
                        color: "#46d628"
                        Behavior on width { NumberAnimation { duration: 300 } }
                    }
                }
                Tag {
                    id: attackerTroops
                    anchors { right: parent.left; rightMargin: -8; verticalCenter: parent.verticalCenter }
                    face: "#2c7a1c"
                }
                Tag {
                    id: defenderTroops
                    anchors { left: parent.right; leftMargin: -8; verticalCenter: parent.verticalCenter }
                    face: "#6a22b4"
                }
            }
            Rectangle {  // advice, and the time until an inactive legion leaves
                objectName: "imgInactivityTimer"
                property alias markup: note.markup
                property bool isUrgent  // the legion is about to leave
                anchors.horizontalCenter: parent.horizontalCenter
                width: note.implicitWidth + 44
                height: note.implicitHeight + 20
                radius: 6
                color: isUrgent ? Qt.alpha(Style.clay, 0.91) : Style.plaque
                border { width: 2; color: isUrgent ? Style.ivory : Style.bronze }
                visible: false
                MouseArea { anchors.fill: parent }
                Strong {
                    id: note
                    anchors.centerIn: parent
                    color: Style.ivory
                    horizontalAlignment: Text.AlignHCenter
                    font.pixelSize: Style.body
                }
            }
        }

        Column {
            objectName: "CameraRotatePanel"
            anchors {
                right: parent.right
                rightMargin: 26
                verticalCenter: parent.verticalCenter
                verticalCenterOffset: -70
            }
            spacing: 16
            Medal {
                objectName: "btnRotateCameraLeft"
                size: Style.touch
                face: Style.dusk
                sprite: "IcnBack"
            }
            Medal {
                objectName: "btnRotateCameraRight"
                size: Style.touch
                face: Style.dusk
                sprite: "IcnBack"
                iconAngle: 180
            }
        }

        MouseArea {  // keeps taps on the cards from the field
            anchors { horizontalCenter: cohorts.horizontalCenter; bottom: cohorts.bottom }
            width: cohorts.width * cohorts.scale
            height: cohorts.height * cohorts.scale
            visible: cohorts.opacity > 0 && cohorts.visible
        }
        Grid {  // the attacker's cohorts
            id: cohorts
            objectName: "AvailableTroopsPanel"
            property Component entry: BattleTroopCard {}
            readonly property real freeWidth: panel.width - 760  // between the groups of buttons at both sides
            // Numbers on cards below 0.8 of their size are hard to read. Two rows keep them larger.
            readonly property real cardWidth: 102
            readonly property bool isCrowded: children.length * cardWidth * 0.8 > freeWidth
            anchors {
                horizontalCenter: parent.horizontalCenter
                bottom: parent.bottom
                bottomMargin: 20
            }
            columns: Math.max(1, isCrowded ? Math.ceil(children.length / 2) : children.length)
            columnSpacing: 10
            rowSpacing: 16
            transformOrigin: Item.Bottom
            scale: Style.scaleToFit(width, freeWidth)
            opacity: attack.sent ? Style.pale : 1  // until the server has answered
        }

        Column {
            objectName: "AttackRetreatPanel"
            anchors { left: parent.left; leftMargin: 30; bottom: parent.bottom; bottomMargin: 24 }
            spacing: 14
            MapPlate {
                objectName: "currentBattleCostCont"
                property alias caption: costLabel.text
                property alias markup: cost.markup
                width: costLine.width + 36
                height: 50
                visible: false
                MouseArea { anchors.fill: parent }
                Row {
                    id: costLine
                    anchors.centerIn: parent
                    spacing: Style.gap
                    Label { id: costLabel; height: cost.height; color: Style.ivory }
                    Strong { id: cost; color: Style.ivory }
                }
            }
            Column {  // controls of a replay
                objectName: "BattlePlaybackControls"
                visible: false
                spacing: 14
                Toggle {
                    objectName: "tglFastForward"
                    x: 14
                    width: 242
                    background: Item {
                        Plate {
                            anchors { fill: parent; leftMargin: -14; rightMargin: -14 }
                            face: Style.stone
                        }
                    }
                }
                Button { objectName: "btnPause"; width: 270; face: Style.stone }
            }
            Button {
                objectName: "btnLegionSetup"
                width: 270
                face: Style.stone
                sprite: "IcnBarracks"
                visible: false
            }
            Button { objectName: "btnResolve"; width: 270; face: Style.stone; visible: false }
            Button {
                id: retreat
                objectName: "btnRetreat"
                property real remainingWait  // 0 to 1
                width: 270
                face: Style.clay
                ThinBar {
                    anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 4 }
                    height: 8
                    color: "transparent"
                    face: Style.bronzeDark
                    fill: retreat.remainingWait
                }
            }
        }

        Button {  // pays the price and begins the battle
            id: attack
            objectName: "btnAttack"
            property string title
            text: sent ? title : ""  // beside the spinner; until then `contentItem` shows the title
            property string price
            property string imperialPoints
            property bool isAffordable: true
            anchors {
                horizontalCenter: parent.horizontalCenter
                bottom: parent.bottom
                bottomMargin: Math.max(176, cohorts.height * cohorts.scale + 52)
            }
            width: 420
            height: 112
            face: isAffordable ? Style.laurel : Style.clay
            contentItem: Item {
                visible: !attack.sent
                Strong {
                    anchors { left: parent.left; right: parent.right; top: parent.top; margins: 10 }
                    horizontalAlignment: Text.AlignHCenter
                    fontSizeMode: Text.HorizontalFit
                    markup: attack.title
                    color: attack.textColour
                    font.pixelSize: Style.heading
                }
                Strong {
                    anchors {
                        horizontalCenter: parent.horizontalCenter
                        bottom: parent.bottom
                        bottomMargin: 12
                    }
                    markup: attack.price + (attack.imperialPoints ? "   " + attack.imperialPoints : "")
                    color: attack.textColour
                    font.pixelSize: Style.body
                }
            }
            Pulse on scale { running: attack.visible && attack.enabled; peak: 1.03 }
        }

        Item {
            objectName: "TacticalPowersPanel"
            anchors {
                right: parent.right
                rightMargin: 30
                bottom: parent.bottom
                bottomMargin: 24
            }
            width: 330
            height: 190

            Item {
                objectName: "TacticalPowerRadialMenu"
                property Component entry: BattleTacticalPower { size: 84 }
                property point middle  // of the button that has opened the menu
                x: middle.x
                y: middle.y
                visible: opacity > 0
                opacity: 0
            }
            MouseArea { anchors.fill: powers }  // keeps taps between the buttons from the field
            Row {
                id: powers
                objectName: "TacticalPowerButtons"
                property Component entry: BattleTacticalPower {}
                anchors { right: parent.right; bottom: parent.bottom; bottomMargin: 14 }
                spacing: 18
            }
            MapPlate {
                objectName: "TacticalPoints"
                property alias markup: points.markup
                anchors { right: parent.right; top: parent.top }
                width: points.width + 36
                height: 54
                radius: 27
                MouseArea { anchors.fill: parent }
                Amount {
                    id: points
                    x: 10
                    anchors.verticalCenter: parent.verticalCenter
                    spacing: 10
                    sprite: "IcnTacticalPointsColouredSmall"
                    size: 38
                    color: Style.ivory
                }
            }
        }
        Item {  // tactical points on their way to the counter
            objectName: "flyingPoints"
            property Component entry: Icon { size: 54; sprite: "IcnTacticalPointsColouredSmall" }
        }
    }
    BattleEndPanel { objectName: "BattleEndPanel"; visible: false }
}
