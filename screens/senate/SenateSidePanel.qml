import QtQuick
import Rome

// The state of the senate, and what a seat in it costs, along the screen's left edge.
Item {
    id: panel

    property int god: Gods.none  // the ruling one
    property int nextGod: Gods.none
    property string points
    property var costs: []  // as PlayerInfoSection takes them
    property bool isOver  // the ruling god's time has passed
    property bool hasWorldEnded  // the god rules for ever
    property bool isGodsPanelOpen
    property bool mustWait  // the player has to wait until the next action
    property bool hasPlace  // the player has a seat, or waits in the antechamber
    // Keys: cause, description, gods, upNext, points; `soon` is shown if `isOver`, `now` unless `mustWait`
    property var texts: ({})

    width: Style.besideSenate
    height: parent?.height ?? 0

    Frame {
        anchors { fill: parent; margins: -20; rightMargin: 0 }
        ornate: false
    }

    CurrentGodSection {
        id: ruling
        objectName: "CurrentGod"
        anchors {
            left: parent.left
            right: parent.right
            top: parent.top
            margins: 22
            rightMargin: 30
            topMargin: 18
        }
        god: panel.god
        heading: panel.texts.cause ?? ""
        description: panel.texts.description ?? ""
        showsTime: !panel.hasWorldEnded
        isOver: panel.isOver
        overText: panel.texts.soon ?? ""
        availableHeight: panel.height
    }
    Button {
        id: gods
        objectName: "btnToggleGodsPanel"
        anchors { left: ruling.left; right: ruling.right; top: ruling.bottom; topMargin: 18 }
        height: 96
        face: panel.isGodsPanelOpen ? Style.laurel : Style.tyrian
        contentItem: Item {
            Icon {
                id: sign
                anchors { left: parent.left; leftMargin: 22; verticalCenter: parent.verticalCenter }
                sprite: "IcnGods"
                tint: Style.ivory
                size: 50
            }
            Strong {
                anchors {
                    left: sign.right
                    leftMargin: 16
                    right: next.left
                    rightMargin: 10
                    verticalCenter: parent.verticalCenter
                }
                fontSizeMode: Text.HorizontalFit
                markup: panel.texts.gods ?? ""
                color: Style.ivory
            }
            Well {
                id: next
                anchors { right: parent.right; top: parent.top; bottom: parent.bottom; margins: 10 }
                width: 116
                Label {
                    objectName: "txtUpNext"
                    x: 6
                    width: parent.width - 12
                    horizontalAlignment: Text.AlignHCenter
                    fontSizeMode: Text.HorizontalFit
                    y: 2
                    markup: panel.texts.upNext ?? ""
                    color: Style.stone
                    font.pixelSize: Style.tiny
                }
                Icon {
                    anchors {
                        horizontalCenter: parent.horizontalCenter
                        bottom: parent.bottom
                        bottomMargin: 2
                    }
                    size: 46
                    sprite: Gods.sign(panel.nextGod) || "IcnQuestionMark"
                    tint: Style.gold
                }
            }
        }
    }
    PlayerInfoSection {
        objectName: "PlayerInfo"
        anchors { left: ruling.left; right: ruling.right; top: gods.bottom; topMargin: 18 }
        heading: panel.texts.points ?? ""
        points: panel.points
        costs: panel.costs
    }
    Rectangle {
        objectName: "nextActionTimeCont"
        visible: panel.hasPlace
        anchors { left: ruling.left; right: ruling.right; bottom: parent.bottom; bottomMargin: 26 }
        height: 76
        radius: 4
        color: panel.mustWait ? Qt.alpha(Style.bronze, 0.19) : Qt.alpha(Style.laurel, 0.22)
        border { width: Style.hair; color: panel.mustWait ? Style.bronze : Style.laurel }
        Row {
            anchors.centerIn: parent
            scale: Style.scaleToFit(width, parent.width - 28)
            Amount {
                visible: !panel.mustWait
                sprite: "IcnAccept"
                tint: Style.leaf
                size: 34
                markup: panel.texts.now ?? ""
                color: Style.leaf
                textSize: Style.body
            }
            TimeLeft { objectName: "txtNextActionTime"; visible: panel.mustWait }
        }
    }
}
