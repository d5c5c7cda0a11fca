import QtQuick
import Rome

// A dock, which sends the city's goods to the capital: the time of the next ship, the queue and its free places.
Fader {
    id: dock

    property bool isSending  // the player chooses goods for a new ship
    property bool showsCargoes  // the cargo table is open, in place of the goods
    property bool isReady  // a ship can sail at once
    property string refusal  // why nothing can be sent, in place of everything else

    anchors.fill: parent

    Item {
        objectName: "overall"
        visible: !dock.isSending && !dock.refusal
        anchors.fill: parent
        Harbour {
            id: sea
            objectName: "infoCont"
            width: parent.width
            height: 150
            hasShip: false  // it lies at the left instead
            Icon {
                x: 30
                anchors.verticalCenter: parent.verticalCenter
                sprite: "imgBoat"
                tint: Style.ivory
                size: 110
            }
            Column {
                x: 176
                width: figures.x - x - 24
                anchors.verticalCenter: parent.verticalCenter
                Paragraph { objectName: "txtNextShipmentTime"; color: Style.ivory }
                TimeLeft {
                    objectName: "time"
                    visible: !dock.isReady
                    sprite: ""
                    textSize: Style.large
                    color: Style.ivory
                }
            }
            NamedFigures {
                id: figures
                objectName: "figures"
                anchors {
                    right: parent.right
                    rightMargin: 28
                    verticalCenter: parent.verticalCenter
                }
                width: Math.min(implicitWidth, 460)
                color: Style.ivory
                nameColour: Style.ivory
            }
        }
        Strong {
            id: head
            objectName: "txtQueueHeading"
            anchors { top: sea.bottom; topMargin: 14 }
            color: Style.tyrian
        }
        Sheet {
            anchors { top: head.bottom; topMargin: 8; bottom: send.top; bottomMargin: 18 }
            width: parent.width
            Rows {
                objectName: "queue"
                anchors { fill: parent; margins: 2 }
                delegate: ThingRow {
                    id: slot
                    required property int index
                    required property var modelData
                    height: 76
                    hoverEnabled: false
                    striped: index % 2
                    isOwn: modelData.isOwn
                    sprite: modelData.sprite
                    tint: Style.laurel
                    text: modelData.name
                    note: modelData.sender
                    Amount {
                        visible: markup
                        width: 94  // the items beside it stand in one column
                        anchors.verticalCenter: parent.verticalCenter
                        layoutDirection: Qt.RightToLeft
                        sprite: "IcnCargo"
                        tint: Style.inkSoft
                        size: 36
                        markup: slot.modelData.cargoes
                    }
                    Label {
                        visible: markup
                        markup: slot.modelData.sailedText
                        color: Style.inkSoft
                        anchors.verticalCenter: parent.verticalCenter
                    }
                    TimeLeft {
                        visible: slot.modelData.isWaiting
                        until: slot.modelData.until
                        color: Style.inkSoft
                        anchors.verticalCenter: parent.verticalCenter
                    }
                }
            }
        }
        PriceButton {
            id: send
            objectName: "btnSendNewShipment"
            anchors { right: parent.right; bottom: parent.bottom }
            width: 320
        }
    }
    Notice { markup: dock.refusal }
    Item {
        objectName: "export"
        visible: dock.isSending
        anchors.fill: parent
        Balance { sprite: "IcnImperialPoints" }
        SubSubPnlResourceTrade {
            objectName: "trade"
            visible: !dock.showsCargoes
            anchors.fill: parent
        }
        Item {
            objectName: "table"
            visible: dock.showsCargoes
            anchors { fill: parent; bottomMargin: 84 }
        }
        Button {
            id: back
            objectName: "btnBack"
            anchors { left: parent.left; bottom: parent.bottom }
            face: Style.stone
            sprite: "IcnBack"
        }
        Button {
            objectName: "btnCargoTable"
            visible: !dock.showsCargoes
            anchors { left: back.right; leftMargin: 14; bottom: parent.bottom }
            face: Style.stone
            sprite: "IcnCargo"
        }
    }
}
