import QtQuick
import Rome

// The cargo table: how many units of each commodity a cargo has, as capitals only trade whole cargoes.
Fader {
    anchors.fill: parent
    Row {
        id: head
        spacing: 14
        Icon {
            sprite: "IcnCargo"
            tint: Style.tyrian
            size: 40
            anchors.verticalCenter: parent.verticalCenter
        }
        Strong { objectName: "txtHeading"; color: Style.tyrian }
    }
    GoodsList {
        objectName: "goods"
        anchors { fill: parent; topMargin: head.height + 12; leftMargin: -5; rightMargin: -5 }
    }
}
