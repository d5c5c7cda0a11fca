import QtQuick
import Rome

// The glory of the seven houses, as a scene: each god stands on a pillar, whose height shows the glory of the house.
Fader {
    id: screen

    // From left to right: { god, glory, increase, multiplier, roundsWon, flameSize, rise }. `rise` is the height of the
    // house's pillar compared to the leader's, from 0 to 1.
    property var houses: []
    property string increaseHint
    property string multiplierHint
    property int leadingGod: Gods.none  // 0 to 6; `Gods.none` is 7
    property string countdownLabel  // the text before the countdown; empty if the end is unknown
    property real until  // end of the round, in milliseconds since year 1
    property string roundsToWinLabel
    property int roundsToWin  // number of rounds that win the epoch
    property string roundsToWinHint
    property string leaderLabel
    property string leaderHint
    // The two sentences of the warning in the world's last round. Before that round, the first one is empty.
    property string lastDaysText
    property string lastRoundText

    readonly property color figureColour: "#fff3cf"
    // Height of the floor, which has the gods' names and the text about the last days
    readonly property real floorHeight: Math.max(lastDaysText ? 126 : 64, height * 0.1)
    readonly property real statueHeight: height * 0.215
    // Besides the shaft and the statue, a pillar has a foot and a capital, about 240 together. 90 stay free at the top.
    readonly property real maxShaftHeight: height - floorHeight - statueHeight - 240 - 90
    readonly property real minShaftHeight: Math.min(206, maxShaftHeight)  // has room for the largest flame

    anchors.fill: parent

    Image {
        anchors.fill: parent
        source: "image://icon/Ornaments/evening"
        sourceSize: Qt.size(1920, 1080)
        fillMode: Image.PreserveAspectCrop
    }
    Item {  // the marble steps below the pillars
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        height: screen.floorHeight + 26
        clip: true
        Image { anchors.fill: parent; source: "image://stone/marble"; fillMode: Image.Tile }
        Rectangle {
            anchors.fill: parent
            gradient: Gradient {
                GradientStop { position: 0; color: "#60ffd9a0" }
                GradientStop { position: 0.35; color: "#30a06a50" }
                GradientStop { position: 1; color: "#a05a3048" }
            }
        }
        Rectangle { width: parent.width; height: 3; color: "#fff6e0" }
        Rectangle { y: 88; width: parent.width; height: 3; color: "#60402030" }
        Rectangle { y: 91; width: parent.width; height: 2; color: "#a0fff6e0" }
    }

    Row {
        // Ends before the display's buttons at the right.
        readonly property real end: Math.min((screen.width + width) / 2 - 50, screen.width - 270)
        x: end - width
        anchors { bottom: parent.bottom; bottomMargin: screen.floorHeight }
        spacing: 25
        scale: Style.scaleToFit(width, end - 25)
        transformOrigin: Item.BottomRight
        Repeater {
            model: screen.houses.length
            EpochsScreenPillarObject {
                required property int index
                readonly property var house: screen.houses[index] ?? {}
                anchors.bottom: parent?.bottom
                god: house.god ?? Gods.none
                glory: house.glory ?? ""
                increase: house.increase ?? ""
                multiplier: house.multiplier ?? ""
                increaseHint: screen.increaseHint
                multiplierHint: screen.multiplierHint
                roundsWon: house.roundsWon ?? 0
                flameSize: house.flameSize ?? 1
                numRings: 4 - Math.abs(index - 3)  // at the pillar's foot; the leader in the middle has the most
                statueHeight: screen.statueHeight
                shaftHeight: screen.minShaftHeight + (screen.maxShaftHeight - screen.minShaftHeight) * (house.rise ?? 0)
                Carved {
                    anchors {
                        horizontalCenter: parent.horizontalCenter
                        top: parent.bottom
                        topMargin: 8
                    }
                    markup: Gods.name(parent.god)
                    color: "#5a2c40"
                    font { pixelSize: Style.title; letterSpacing: 1 }
                }
            }
        }
    }

    // The facts about the round, in one line above the pillars.
    Row {
        id: facts
        x: 36
        spacing: 40
        // The line shrinks if long translations leave too little room for the buttons at its right.
        readonly property real gaps: x + spacing + buttons.anchors.rightMargin
        scale: Math.min(1, screen.width / 1800, (screen.width - gaps) / (width + buttons.width))
        transformOrigin: Item.TopLeft

        component Fact: Column {
            property string label
            topPadding: 22
            spacing: 2
            property string hint
            Label {
                markup: parent.label
                color: "#f3dcd0"
                font.pixelSize: Style.small
                Hint { text: parent.parent.hint }
            }
        }
        Item {
            width: 176
            height: 198
            EpochBanner { objectName: "EpochBanner"; scale: 1.9; transformOrigin: Item.TopLeft }
        }
        Fact {
            visible: label
            label: screen.countdownLabel
            TimeLeft {
                objectName: "txtGloryRoundEnd"
                height: 56
                until: screen.until
                color: screen.figureColour
                textSize: Style.heading
            }
        }
        Fact {
            visible: screen.roundsToWin
            label: screen.roundsToWinLabel
            hint: screen.roundsToWinHint
            Amount {
                objectName: "txtToWinEpoch"
                spacing: 4
                sprite: "HouseGloryScreen/Flame1"
                size: 56
                markup: screen.roundsToWin
                color: screen.figureColour
                textSize: Style.heading
            }
        }
        Fact {
            visible: screen.leadingGod < Gods.none
            label: screen.leaderLabel
            hint: screen.leaderHint
            Row {
                spacing: 10
                // Only the portrait: the name stands beside it, not below
                GodProfileAndName { god: screen.leadingGod; name: ""; size: 48; topPadding: 8 }
                Strong {
                    height: 56
                    markup: Gods.name(screen.leadingGod)
                    color: screen.figureColour
                    font.pixelSize: Style.heading
                }
            }
        }
    }
    Row {
        id: buttons
        readonly property bool worksAfterWorldEnd: true  // Fader.cpp: can be tapped after the world's end
        anchors { right: parent.right; rightMargin: 30; top: parent.top; topMargin: 26 }
        spacing: 16
        scale: facts.scale
        transformOrigin: Item.TopRight
        PriceButton {
            objectName: "btnLastRoundResult"
            anchors.verticalCenter: parent.verticalCenter
            height: Style.touch
            face: Style.stone
        }
        Button { objectName: "btnEpochRewards"; anchors.verticalCenter: parent.verticalCenter }
        Medal { objectName: "btnHelpRound"; sprite: "IcnQuestionMark"; face: Style.dusk }
        Medal { objectName: "btnExit"; sprite: "IcnCancel" }
    }
    Plate {  // the warning before the end of the world
        visible: screen.lastDaysText
        anchors {
            horizontalCenter: parent.horizontalCenter
            bottom: parent.bottom
            bottomMargin: 6
        }
        width: warning.width + 48
        height: 64
        radius: 6
        face: Style.clay
        Row {
            id: warning
            anchors.centerIn: parent
            spacing: 18
            Strong {
                markup: screen.lastDaysText + " " + screen.lastRoundText
                height: 56
                color: Style.ivory
                font.pixelSize: Style.body
            }
            Medal {
                objectName: "btnWorldEnd"
                anchors.verticalCenter: parent.verticalCenter
                sprite: "IcnInfo"
                size: 52
                face: Style.dusk
            }
        }
    }
}
