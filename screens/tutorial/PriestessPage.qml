import QtQuick
import Rome

// The goods that other citizens collected yesterday, these citizens, and the player's reward.
Column {
    id: page

    property string noGoods  // text in place of the commodities if there are none
    property var texts: ({})  // headings, and texts for empty lists
    property var commodities: []  // [{ sprite, amount }]
    property var collectors: []  // [{ seal, name, rank, cargoes }]
    property int cargoes  // collected by all other citizens together
    property int award  // reward in command points
    signal collectorTapped(int index)

    spacing: 2  // small, so that everything fits on small screens

    component SectionHeading: Item {
        property alias text: label.markup
        width: page.width
        height: 36
        Strong {
            id: label
            objectName: "txtHeading"
            height: parent.height
            color: Style.tyrian
            font.pixelSize: Style.body
        }
        Hairline { anchors.bottom: parent.bottom; height: 2; opacity: 1 }
    }
    component EmptyNote: Centred {
        height: Math.max(Style.touch, implicitHeight + 16)
        color: Style.inkSoft
        font.italic: true
    }

    SectionHeading { text: page.texts.goods ?? "" }
    Row {
        objectName: "commodities"
        visible: page.commodities.length
        anchors.horizontalCenter: parent.horizontalCenter
        spacing: Style.gap
        Repeater {
            model: page.commodities
            GoodsTile {
                required property var modelData
                pressable: false
                width: 106
                sprite: modelData.sprite
                amount: modelData.amount
            }
        }
    }
    EmptyNote { visible: !page.commodities.length; markup: page.noGoods }

    // Collectors who have moved away aren't listed. If only they have collected cargoes, this section is left out.
    SectionHeading { visible: page.collectors.length || page.cargoes < 1; text: page.texts.collectors ?? "" }
    Row {
        objectName: "userSeals"
        visible: page.collectors.length
        Repeater {
            model: page.collectors
            Column {
                id: person
                required property int index
                required property var modelData
                width: page.width / 3
                spacing: 2
                UserSealAndSurround {
                    anchors.horizontalCenter: parent.horizontalCenter
                    size: 94
                    seal: person.modelData.seal
                    rank: person.modelData.rank
                    name: person.modelData.name
                    enabled: true
                    onClicked: page.collectorTapped(person.index)
                }
                Item {
                    objectName: "txtCargo"
                    anchors.horizontalCenter: parent.horizontalCenter
                    width: cargoes.width
                    height: cargoes.height
                    Amount {
                        id: cargoes
                        sprite: "IcnCargo"
                        tint: Style.inkSoft
                        size: 34
                        markup: person.modelData.cargoes
                        textSize: Style.body
                    }
                    Hint { text: page.texts.cargoes ?? "" }
                }
            }
        }
    }
    EmptyNote {
        objectName: "txtFullPanel"
        visible: !page.collectors.length && page.cargoes < 1
        markup: page.texts.nobody ?? ""
    }

    SectionHeading { text: page.texts.share ?? "" }
    Row {
        visible: page.cargoes > 0
        anchors.horizontalCenter: parent.horizontalCenter
        spacing: Style.gap
        Amount { objectName: "txt1"; sprite: "IcnCargo"; tint: Style.inkSoft; size: 44; markup: page.cargoes }
        Label {
            objectName: "txt2"
            height: 44
            markup: page.texts.byOthers ?? ""
            color: Style.inkSoft
        }
        Strong {
            objectName: "txt3"
            height: 44
            markup: "= " + page.award
            font.pixelSize: Style.heading
        }
        Icon {
            sprite: page.texts.pointsSprite ?? ""
            size: 50
            anchors.verticalCenter: parent.verticalCenter
        }
    }
    EmptyNote { visible: page.cargoes < 1; markup: page.texts.noReward ?? "" }
    Button {
        objectName: "btnClaimReward"
        anchors.horizontalCenter: parent.horizontalCenter
        width: Math.max(360, implicitWidth)
        face: Style.laurel
    }
}
