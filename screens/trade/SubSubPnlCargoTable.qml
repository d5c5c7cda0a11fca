import QtQuick
import Rome

// The cargo table: how many units of each commodity a cargo has, as capitals only trade whole cargoes.
Fader {
    anchors.fill: parent
    Amount {
        id: head
        objectName: "txtHeading"
        spacing: 14
        sprite: "IcnCargo"
        tint: Style.tyrian
        color: Style.tyrian
    }
    GoodsList {
        objectName: "goods"
        anchors { fill: parent; topMargin: head.height + 12; leftMargin: -5; rightMargin: -5 }
    }
}
