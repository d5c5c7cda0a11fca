import QtQuick
import Rome

// Imports from a capital. Each dock has two berths; the player loads a ship that is ready.
PanelFrame {
    id: panel

    property bool loading  // the goods for a ship replace the list
    property string none            // why no ship can sail at all
    property bool waits  // the city isn't loaded yet

    w: loading ? 1100 : 1500; h: loading ? 700 : 724

    Tiles {
        id: berths
        objectName: "subPnlChooseDock"
        visible: !panel.loading && !panel.none && !panel.waits
        anchors { fill: parent; rightMargin: -22 }
        tileWidth: 340; gap: 0
        cellWidth: Math.floor(rowWidth / 4); cellHeight: Math.floor(height / 2)
        interactive: false
        delegate: Item {
            id: place
            required property int index
            required property var modelData
            width: berths.cellWidth; height: berths.cellHeight
            Row {
                visible: place.modelData.dock
                spacing: 16
                Strong { id: name; markup: place.modelData.dock; color: Style.tyrian }
                Label { anchors.baseline: name.baseline; markup: place.modelData.level; color: Style.inkSoft }
            }
            Tappable {
                id: berth
                readonly property var about: place.modelData
                y: 44
                width: parent.width - (place.index % 2 ? 26 : 12); height: parent.height - y - 20
                transform: Touched { button: berth }
                onClicked: about.isReady ? berths.tap(place.index) : Refusal.show(berth, about.words)
                background: Rectangle {
                    radius: 4
                    color: !berth.about.isOpen ? "#d9cdb6" : berth.hovered ? Style.paperLit : Style.paper
                    border { width: berth.about.isReady ? 3 : 1; color: berth.about.isReady ? Style.laurel : Style.bronze }
                    FocusRing { shown: berth.visualFocus }
                }
                contentItem: Item {
                    Harbour {
                        id: sea
                        x: 12; y: 12; width: parent.width - 24; height: parent.height - 104
                        ship: berth.about.isOpen; away: !berth.about.isReady; dull: !berth.about.isOpen
                        Icon { anchors.centerIn: parent; sprite: berth.about.isLocked ? "icnLock" : ""; tint: Style.ivory; size: 68 }
                    }
                    Column {
                        anchors { left: sea.left; right: sea.right; top: sea.bottom; topMargin: 8 }
                        spacing: 4
                        Strong { width: parent.width; wrapMode: Text.Wrap; horizontalAlignment: Text.AlignHCenter; visible: !berth.about.isAway; markup: berth.about.words; color: berth.about.isReady ? Style.leaf : Style.inkSoft; font.pixelSize: Style.body }
                        TimeLeft { anchors.horizontalCenter: parent.horizontalCenter; visible: berth.about.isAway; until: berth.about.until; color: Style.clay }
                        Row {  // travel time and size of the ship
                            anchors.horizontalCenter: parent.horizontalCenter
                            visible: berth.about.isOpen
                            spacing: 10
                            Icon { sprite: "ResourceIconsSheet/imgBoat"; tint: Style.inkSoft; size: 32; anchors.verticalCenter: parent.verticalCenter }
                            Label { markup: berth.about.travel; rightPadding: 14 }
                            Icon { sprite: "IcnCargo"; tint: Style.inkSoft; size: 30; anchors.verticalCenter: parent.verticalCenter }
                            Label { markup: berth.about.cargoes }
                        }
                    }
                }
            }
        }
    }
    Strong { anchors.centerIn: parent; width: Math.min(760, parent.width); visible: panel.none && !panel.loading; wrapMode: Text.Wrap; horizontalAlignment: Text.AlignHCenter; markup: panel.none; color: Style.inkSoft }
    Spinner { anchors.centerIn: parent; visible: panel.waits }
    Item { objectName: "subPnlTrade"; visible: panel.loading; anchors.fill: parent }
}
