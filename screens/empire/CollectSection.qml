import QtQuick
import Rome

// The goods of a place, and how much the chosen number of collectors brings.
Column {
    id: collect

    property var page: ({})  // a PlacePage
    property string cargoes  // that the collectors take
    property string unitsText  // units of goods that they bring, such as "+60"
    property string duration
    property string refusal  // why no collectors can be sent, or why goods would be lost
    readonly property bool isLocked: page.lockedBy > 0  // by a stronghold, which the hint names

    spacing: Style.gap

    Facts {
        objectName: "txts"
        width: parent.width
        lineHeight: 50
        lines: collect.page.yields ?? []
    }
    Centred {
        objectName: "txtEmpty"
        visible: markup
        markup: collect.page.hint ?? ""
        color: Style.inkSoft
    }
    Row {
        objectName: "txtCollectionInformation"
        visible: collect.unitsText && !collect.isLocked
        anchors.horizontalCenter: parent.horizontalCenter
        height: 60
        spacing: 30
        scale: Style.scaleToFit(implicitWidth, parent.width)
        Amount {
            anchors.verticalCenter: parent.verticalCenter
            sprite: "IcnCargo"
            tint: Style.tyrian
            size: 44
            markup: collect.cargoes
            textSize: Style.heading
        }
        Amount {
            anchors.verticalCenter: parent.verticalCenter
            sprite: collect.page.goods ?? ""
            size: 52
            markup: collect.unitsText
            color: Style.leaf
            textSize: Style.heading
        }
        Amount {
            anchors.verticalCenter: parent.verticalCenter
            sprite: "timer"
            tint: Style.inkSoft
            size: 30
            markup: collect.duration
            color: Style.inkSoft
            textSize: Style.body
        }
    }
    Item {
        width: parent.width
        height: 84
        visible: !!collect.page.goods && !collect.isLocked
        LimitStepper { id: amount; anchors.verticalCenter: parent.verticalCenter }
        PriceButton {
            objectName: "BtnSendCollectors"
            anchors {
                left: amount.right
                leftMargin: 20
                right: parent.right
                verticalCenter: parent.verticalCenter
            }
        }
    }
    Paragraph {
        objectName: "txtRefusal"
        visible: markup
        markup: collect.refusal
        color: Style.clay
        font.pixelSize: Style.small
    }
}
