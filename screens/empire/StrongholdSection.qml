import QtQuick
import Rome

// A barbarian stronghold: its state, and when its people raid next.
Item {
    id: stronghold

    property var page: ({})  // a PlacePage

    Icon {
        id: army
        objectName: "barbChar"
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top }
        size: 190
        sprite: stronghold.page.isPacified ? "Figures/legionary" : "Figures/barbarian"
    }
    Column {
        anchors { top: army.bottom; topMargin: 10; left: parent.left; right: parent.right }
        spacing: 6
        Strong {
            anchors.horizontalCenter: parent.horizontalCenter
            markup: stronghold.page.strongholdState ?? ""
            color: Style.tyrian
        }
        Centred { markup: stronghold.page.hint ?? ""; color: Style.inkSoft }
        EventTime { objectName: "txtTimeUntilNextInvasion"; visible: !stronghold.page.isPacified && seconds > 0 }
    }
}
