import QtQuick
import Rome

// The goods for a ship from the capital: whole cargoes, paid with imperial points.
Fader {
    id: page

    property bool showsCargoes  // the cargo table is open, in place of the rest

    anchors.fill: parent

    Item {
        visible: !page.showsCargoes
        anchors.fill: parent
        Balance { y: 8; sprite: "IcnImperialPoints" }
        SubSubPnlResourceTrade {
            objectName: "trade"
            anchors { fill: parent; topMargin: 10 }
            goodsWidth: width - 160  // leaves the upper right corner to the balance
            limitMargin: 116  // for the button with the cargoes
        }
        Button {
            objectName: "btnCargoTable"
            anchors { left: parent.left; bottom: parent.bottom }
            height: 80
            width: 100
            face: Style.stone
            sprite: "IcnCargo"
        }
    }
    Item { objectName: "table"; visible: page.showsCargoes; anchors.fill: parent }
}
