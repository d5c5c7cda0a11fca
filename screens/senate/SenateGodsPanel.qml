import QtQuick
import Rome

// Seven gods in their niches. Active gods stand in full colour, the ruling one before a golden wall: only power with
// the ruling god counts today. Wide windows also show the side panel, since every active god raises the cost of a seat.
SenateFrame {
    id: panel

    property int ruling: Gods.none
    property int nextGod: Gods.none  // rules after `ruling`
    property var gods: []  // in the order of the cards, as GodButton takes them
    property var texts: ({})  // ruling, next, rate, active, activate, bribe
    signal tapped(int index)

    w: 1456
    h: Math.max(690, Math.min(880, maxHeight))

    Row {
        id: temple
        objectName: "GodsContainer"
        anchors {
            left: parent.left
            right: parent.right
            top: parent.top
            bottom: foot.top
            bottomMargin: 24
        }
        spacing: 10
        Repeater {
            model: panel.gods.length
            GodButton {
                required property int index
                objectName: "GodButton" + index
                width: (temple.width - 6 * temple.spacing) / 7
                height: temple.height
                details: panel.gods[index] ?? {}
                isRuling: details.god === panel.ruling
                title: isRuling ? panel.texts.ruling ?? ""
                    : details.god === panel.nextGod ? panel.texts.next ?? ""
                    : ""
                texts: panel.texts
                onButtonTapped: panel.tapped(index)
            }
        }
    }
    Item {
        id: foot
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        height: 84
        Hairline { y: -12 }
        TimeLeft {
            objectName: "nextGodUpdateTimeCont"
            anchors.verticalCenter: parent.verticalCenter
        }
        Row {
            objectName: "Bribe"
            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            spacing: 24
            Column {
                anchors.verticalCenter: parent.verticalCenter
                Strong {
                    objectName: "txtBribeAllGods"
                    anchors.right: parent.right
                    markup: panel.texts.bribe ?? ""
                }
                Label {
                    objectName: "txtPowerForDenarii"
                    anchors.right: parent.right
                    color: Style.inkSoft
                }
                TimeLeft {
                    objectName: "txtBribeTime"
                    anchors.right: parent.right
                    color: Style.inkSoft
                }
            }
            PriceButton { objectName: "btnBribe"; width: 300 }
        }
    }
}
