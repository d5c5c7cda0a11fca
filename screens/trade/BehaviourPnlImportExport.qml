import QtQuick
import Rome

// Imports from a capital. Each dock has two berths; the player loads a ship that is ready.
PanelFrame {
    id: panel

    property bool isLoadingShip  // the goods for a ship replace the list
    property string refusal  // why no ship can sail at all
    property bool isCityLoading  // the city isn't loaded yet

    w: isLoadingShip ? 1100 : 1500
    h: isLoadingShip ? 700 : 724

    Tiles {
        id: berths
        objectName: "subPnlChooseDock"
        visible: !panel.isLoadingShip && !panel.refusal && !panel.isCityLoading
        anchors { fill: parent; rightMargin: -Style.rail }
        tileWidth: 340
        gap: 0
        cellWidth: Math.floor(rowWidth / 4)  // two rows, each with the four berths of two docks
        cellHeight: Math.floor(height / 2)
        interactive: false
        delegate: Item {
            id: cell
            required property int index
            required property var modelData
            width: berths.cellWidth
            height: berths.cellHeight
            Row {
                visible: cell.modelData.dock
                spacing: 16
                Strong { id: name; markup: cell.modelData.dock; color: Style.tyrian }
                Label {
                    anchors.baseline: name.baseline
                    markup: cell.modelData.level
                    color: Style.inkSoft
                }
            }
            Tappable {
                id: berth
                readonly property var record: cell.modelData
                y: 44
                width: parent.width - (cell.index % 2 ? 26 : 12)  // a wider gap between docks than between berths
                height: parent.height - y - 20
                transform: ButtonScale { button: berth }
                onClicked: record.isReady ? berths.tap(cell.index) : Refusal.show(berth, record.status)
                background: TileGround {
                    tile: berth
                    isLocked: !berth.record.isOpen
                    border {
                        width: berth.record.isReady ? 3 : Style.hair
                        color: berth.record.isReady ? Style.laurel : Style.bronze
                    }
                }
                contentItem: Item {
                    Harbour {
                        id: sea
                        x: 12
                        y: 12
                        width: parent.width - 24
                        height: parent.height - 104
                        hasShip: berth.record.isOpen
                        isAway: berth.record.isAway
                        isGrey: !berth.record.isOpen
                        Icon {
                            anchors.centerIn: parent
                            sprite: berth.record.isLocked ? "icnLock" : ""
                            tint: Style.ivory
                            size: 68
                        }
                    }
                    Column {
                        anchors { left: sea.left; right: sea.right; top: sea.bottom; topMargin: 8 }
                        spacing: 4
                        Strong {
                            width: parent.width
                            wrapMode: Text.Wrap
                            horizontalAlignment: Text.AlignHCenter
                            visible: !berth.record.isAway
                            markup: berth.record.status
                            color: berth.record.isReady ? Style.leaf : Style.inkSoft
                            font.pixelSize: Style.body
                        }
                        TimeLeft {
                            anchors.horizontalCenter: parent.horizontalCenter
                            visible: berth.record.isAway
                            until: berth.record.until
                            color: Style.clay
                        }
                        Row {  // travel time and size of the ship
                            anchors.horizontalCenter: parent.horizontalCenter
                            visible: berth.record.isOpen
                            spacing: 10
                            Icon {
                                sprite: "imgBoat"
                                tint: Style.inkSoft
                                size: 32
                                anchors.verticalCenter: parent.verticalCenter
                                Hint { text: berth.record.travelHint }
                            }
                            Label { markup: berth.record.travel; rightPadding: 14 }
                            Icon {
                                sprite: "IcnCargo"
                                tint: Style.inkSoft
                                size: 30
                                anchors.verticalCenter: parent.verticalCenter
                                Hint { text: berth.record.cargoesHint }
                            }
                            Label { markup: berth.record.cargoes }
                        }
                    }
                }
            }
        }
    }
    Notice { visible: !panel.isLoadingShip; markup: panel.refusal }
    Spinner { anchors.centerIn: parent; visible: panel.isCityLoading }
    Item { objectName: "subPnlTrade"; visible: panel.isLoadingShip; anchors.fill: parent }
}
