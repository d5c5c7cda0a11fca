import QtQuick
import Rome

// Aurei for real money, in packs of rising size; the payment page shows the price. Where none are sold, a text explains
// how else players get some.
BayPanel {
    id: bay

    property var packs: []  // [{ sprite, name, amount, before, isBest }]; before: the amount without the sale
    property string bestText  // the words "Best value"
    property var sale  // { name, banner, more, endText, until }; undefined = no sale
    property string title  // heading of the note that replaces the packs where no aurei are sold
    property string message  // the note's text
    signal chosen(int pack)

    readonly property real packWidth: Math.min(224, (width - 24) / Math.max(1, packs.length) - 12)

    ShopNote {
        visible: !bay.packs.length
        heading: bay.title
        goods: ["vevovo_chest", "vevovo_urn", "vevovo_small_pile"]
        Paragraph { markup: bay.message }
    }
    Row {
        objectName: "vevovoItemRows"
        anchors.horizontalCenter: parent.horizontalCenter
        y: bay.shelf - height + 2
        spacing: Style.gap
        Repeater { model: bay.packs; AureiPack {} }
    }
    Row {
        visible: !!bay.sale
        anchors.horizontalCenter: parent.horizontalCenter
        y: bay.frontCenter - height / 2
        spacing: 28
        Item {
            objectName: "imgBanner"
            width: 330
            height: 84
            Icon {  // higher than this place: the picture is empty above and below the banner
                anchors { centerIn: parent; verticalCenterOffset: 22 }
                width: 330
                height: 200
                size: 330
                fillMode: Image.Stretch
                sprite: bay.sale?.banner ?? ""
            }
            Strong {
                objectName: "txtBanner"
                anchors.centerIn: parent
                width: 210
                horizontalAlignment: Text.AlignHCenter
                fontSizeMode: Text.HorizontalFit
                markup: bay.sale?.name ?? ""
                color: Style.ivory
            }
        }
        Strong {
            objectName: "txtMore"
            height: 84
            markup: bay.sale?.more ?? ""
            visible: markup
            color: Style.clay
            font.pixelSize: Style.heading
        }
        TimeLeft {
            objectName: "txtSaleTime"
            anchors.verticalCenter: parent.verticalCenter
            sentence: bay.sale?.endText ?? "%1"
            until: bay.sale?.until ?? 0
            color: Style.inkSoft
        }
    }

    component AureiPack: Tappable {
        id: pack
        required property int index
        required property var modelData
        implicitWidth: bay.packWidth
        implicitHeight: 324
        transform: ButtonScale { button: pack }
        onClicked: bay.chosen(index)
        background: CardGround { card: pack }
        contentItem: Item {
            Rectangle {
                x: 5
                y: 5
                width: parent.width - 10
                height: 176
                clip: true
                gradient: Blend {
                    from: pack.modelData.isBest ? "#d9a6c4" : "#efe3cb"
                    to: pack.modelData.isBest ? "#8c3a68" : "#cdb98f"
                }
                Icon { anchors.centerIn: parent; size: 220; sprite: "Ornaments/light" }
                Icon { anchors.centerIn: parent; sprite: pack.modelData.sprite; size: 142 }
            }
            Label {
                objectName: "txtHeading"
                x: 8
                y: 186
                width: parent.width - 16
                horizontalAlignment: Text.AlignHCenter
                fontSizeMode: Text.HorizontalFit
                markup: pack.modelData.name
                color: Style.inkSoft
                font.pixelSize: Style.small
            }
            Strong {
                objectName: "txtPrice"  // the amount of aurei; only the payment page shows the price
                x: 8
                y: 220
                width: parent.width - 16
                height: 52
                horizontalAlignment: Text.AlignHCenter
                fontSizeMode: Text.HorizontalFit
                markup: pack.modelData.amount
                color: Style.tyrian
                font.pixelSize: Style.large
            }
            Centred {
                objectName: "txtDiscount"
                visible: markup
                y: 274
                markup: pack.modelData.before ? "<s>" + pack.modelData.before + "</s>" : ""
                color: Style.inkSoft
                font.pixelSize: Style.small
            }
            Tag {
                objectName: "txtBestValue"
                visible: !!pack.modelData.isBest
                anchors {
                    horizontalCenter: parent.horizontalCenter
                    verticalCenter: parent.top
                    verticalCenterOffset: 2
                }
                width: Math.min(parent.width - 12, implicitWidth)
                height: 42
                radius: 4
                face: Style.laurel
                markup: bay.bestText
            }
        }
    }
}
