import QtQuick
import Rome

// The choice of a wharf's goods, among those that the player's rank allows. The current ones have a tick.
Fader {
    id: page

    property string refusal  // why the goods can't be changed, in place of everything else
    property string refusalSprite
    property string note  // a warning beside the choice
    property string leaderHeading  // above the city's leader, if there is one
    property string deputiesHeading  // above the city's deputies, if there are any
    property var current: ({})  // the current goods: { sprite, name }
    property var chosen: ({})  // the goods that the player has chosen instead; the same fields

    anchors.fill: parent

    Item {
        objectName: "pnlResourceScrollable"
        visible: !page.refusal
        anchors.fill: parent

        Strong { id: head; objectName: "txtHeading"; color: Style.tyrian }
        Tiles {
            id: goods
            objectName: "goods"
            anchors {
                left: parent.left
                right: parent.right
                top: head.bottom
                bottom: choice.top
                margins: 4
                leftMargin: -6
                rightMargin: -20
            }
            tileWidth: 110
            tileHeight: 92  // room for five rows
            gap: 10
            delegate: Item {
                id: cell
                required property int index
                required property var modelData
                width: goods.cellWidth
                height: goods.cellHeight
                GoodsTile {
                    anchors { fill: parent; margins: 6; rightMargin: 5; bottomMargin: 4 }
                    isSmall: true
                    sprite: cell.modelData.sprite
                    amount: cell.modelData.name  // the name takes the place of an amount
                    chosen: !!page.chosen.name && page.chosen.name === cell.modelData.name
                    opacity: cell.modelData.isCurrent ? Style.pale : 1
                    onClicked: if (!cell.modelData.isCurrent) goods.tap(cell.index)
                }
                Loader {
                    active: cell.modelData.isCurrent
                    anchors { right: parent.right; top: parent.top }
                    sourceComponent: Disc { size: 36; face: Style.laurel; sprite: "IcnAccept" }
                }
            }
        }
        Item {  // from the current to the chosen goods
            id: choice
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
            height: 84
            Row {
                id: wares
                height: parent.height
                spacing: 18
                Ware { record: page.current; visible: !!record.name; opacity: Style.pale }
                Icon {
                    sprite: page.chosen.name ? "arrowOuterGlow" : ""
                    tint: Style.tyrian
                    size: 38
                    anchors.verticalCenter: parent.verticalCenter
                }
                Ware {
                    objectName: "imgSelectedResource"
                    record: page.chosen
                    visible: !!record.name
                }
            }
            Paragraph {
                objectName: "txtNote"
                anchors {
                    left: wares.right
                    right: select.left
                    verticalCenter: parent.verticalCenter
                    margins: 20
                }
                horizontalAlignment: Text.AlignRight
                color: Style.inkSoft
                font.pixelSize: Style.small
                markup: page.note
            }
            Button {
                id: select
                objectName: "btnSelect"
                anchors { right: parent.right; verticalCenter: parent.verticalCenter }
                width: 260
                height: 80
            }
        }
    }
    Column {
        objectName: "TradingUnavailableCont"
        visible: page.refusal
        anchors.centerIn: parent
        width: Math.min(900, parent.width)
        spacing: 30
        Icon {
            anchors.horizontalCenter: parent.horizontalCenter
            sprite: page.refusalSprite
            tint: Style.bronze
            size: 110
        }
        Strong {
            objectName: "txtTradingUnavailable"
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            lineHeight: 1.05
            markup: page.refusal
        }
        Row {
            visible: page.leaderHeading
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: 70
            Office { objectName: "leader"; heading: page.leaderHeading }
            Office { objectName: "deputies"; heading: page.deputiesHeading }
        }
        Button {
            objectName: "btnCityForum"
            anchors.horizontalCenter: parent.horizontalCenter
            visible: false
            sprite: "IcnNews"
        }
    }

    component Office: Column {
        property alias heading: title.markup
        visible: heading
        spacing: 14
        Label { id: title; anchors.horizontalCenter: parent.horizontalCenter; color: Style.inkSoft }
        Row {
            objectName: "seals"
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: 30
            property Component entry: UserSealAndSurround { size: 130 }
        }
    }
    component Ware: Amount {
        property var record
        height: parent.height
        spacing: 10
        sprite: record.sprite ?? ""
        size: 66
        markup: record.name ?? ""
    }
}
