import QtQuick
import Rome

// A tile with a commodity: picture, held and needed amount, and a bar. It can be chosen. `isSmall` is for strips.
// ui/GoodsTile.h has the class.
Tappable {
    id: tile

    property string sprite
    property string amount  // "3/12", or the commodity's name
    property string supply  // "enough": the tile is green; "short": red; "": neither
    property real fill: -1  // a bar from 0 to 1; below 0 it is hidden
    property bool chosen
    property bool isSmall
    property bool isNotNeeded  // none of it is needed: the tile is pale
    property bool used  // the player's buildings use the commodity: a sign in the corner
    property bool pressable: true

    implicitWidth: isSmall ? 88 : 116
    implicitHeight: isSmall ? 96 : 124
    opacity: isNotNeeded ? Style.pale : 1
    hoverEnabled: pressable
    focusPolicy: pressable ? Qt.TabFocus : Qt.NoFocus
    transform: ButtonScale { button: tile }

    background: TileGround {
        tile: tile
        chosen: tile.chosen
        color: tile.supply === "short" ? "#fbe6dc"
            : tile.pressable && tile.down ? Style.paperDown
            : tile.hovered ? Style.paperLit
            : Style.paper
        border {
            width: tile.chosen ? 2
                : tile.supply === "short" ? 3
                : tile.supply ? 2
                : Style.hair
            color: tile.chosen ? Style.gold
                : tile.supply === "short" ? Style.clay
                : tile.supply === "enough" ? Style.laurel
                : Style.bronze
        }
    }
    contentItem: Item {
        Icon {
            id: picture
            sprite: tile.sprite
            size: tile.isSmall ? 50 : 66
            anchors.horizontalCenter: parent.horizontalCenter
            y: 9
        }
        // Created only if needed: some panels have fifty tiles, few of which have these parts.
        Loader {
            active: tile.used
            x: parent.width - 30
            y: 5
            sourceComponent: Icon { sprite: "IcnProduction"; tint: Style.tyrian; size: 26 }
        }
        Strong {
            objectName: "txtAmount"
            // `amount` is a name that needs two lines.
            readonly property bool isLongName: tile.isSmall && tile.amount.length > 12 && / /.test(tile.amount)
                && !/[<\d]/.test(tile.amount)
            y: picture.y + picture.height + (isLongName ? -3 : 1)
            height: 32
            width: isLongName ? tile.width - 6 : implicitWidth
            wrapMode: isLongName ? Text.WordWrap : Text.NoWrap
            lineHeight: isLongName ? 0.8 : 1
            horizontalAlignment: Text.AlignHCenter
            anchors.horizontalCenter: parent.horizontalCenter
            markup: tile.amount
            color: tile.supply === "short" ? Style.clay : Style.ink
            font.pixelSize: isLongName ? Style.small * 0.8 : Style.small
            scale: isLongName ? 1 : Style.scaleToFit(implicitWidth, tile.width - 10)
        }
        Loader {
            active: tile.fill >= 0
            x: 10
            y: parent.height - 13
            width: parent.width - 20
            sourceComponent: ThinBar { fill: tile.fill; face: tile.supply === "short" ? Style.clay : Style.laurel }
        }
    }
}
