import QtQuick
import Rome

// All statues for the pillar on the player's forum, called toppers. Those that the player has won can be put up.
PanelFrame {
    id: panel

    property string chosen  // sprite of the chosen statue

    w: 1400
    h: Math.min(880, maxHeight)

    Segments { id: filters; objectName: "filters" }
    Sheet {
        anchors {
            left: parent.left
            right: chosenStatue.left
            rightMargin: 32
            top: filters.bottom
            topMargin: 16
            bottom: parent.bottom
        }
        Tiles {
            id: toppers
            objectName: "toppers"
            anchors { fill: parent; leftMargin: 12; topMargin: 1; bottomMargin: 1 }
            topMargin: 18
            tileWidth: 180
            tileHeight: 153
            gap: 14
            delegate: Item {
                required property int index
                required property var modelData
                width: toppers.cellWidth
                height: toppers.cellHeight
                TopperTile {
                    x: 6  // room for the ring around the chosen tile
                    width: parent.width - toppers.gap
                    height: toppers.tileHeight
                    sprite: parent.modelData.sprite
                    owned: parent.modelData.owned
                    favourite: parent.modelData.favourite
                    equipped: parent.modelData.equipped
                    chosen: toppers.selectedIndex === parent.index
                    onClicked: toppers.tap(parent.index)
                }
            }
        }
    }
    Column {  // the chosen statue on a forum, its texts and buttons
        id: chosenStatue
        objectName: "TopperInfoPanel"
        anchors { right: parent.right; top: parent.top; bottom: parent.bottom }
        width: 400
        spacing: 16

        TopperOnPillar {
            width: parent.width
            height: parent.height - texts.height - buttons.height - 2 * parent.spacing
            sprite: panel.chosen
        }
        Column {
            id: texts
            width: parent.width
            spacing: 6
            Carved {
                objectName: "txtHeading"
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                fontSizeMode: Text.HorizontalFit
            }
            Centred {
                objectName: "txtDescription"
                height: 112
                verticalAlignment: Text.AlignTop
                fontSizeMode: Text.Fit
                color: Style.inkSoft
            }
        }
        Column {
            id: buttons
            width: parent.width
            spacing: Style.gap
            Button { objectName: "btnFavourite"; width: parent.width; face: Style.stone }
            PriceButton { objectName: "btnEquip"; width: parent.width }
        }
    }
}
