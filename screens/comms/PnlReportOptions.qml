import QtQuick
import Rome

// Actions for the ticked sections. They are disabled while none is ticked.
SidePage {
    id: options

    property int numSelected

    Column {
        width: parent.width
        spacing: Style.gap
        component ActionButton: Button { width: parent.width; face: Style.stone; enabled: options.numSelected }

        Segments {
            objectName: "selectCont"
            anchors.horizontalCenter: parent.horizontalCenter
            width: Math.min(implicitWidth, parent.width)
            areActions: true
        }
        Item { width: 1; height: 8 }
        ActionButton { objectName: "btnAllSelectedRead"; sprite: "IcnRead" }
        ActionButton { objectName: "btnAllSelectedTurnOnAlerts"; sprite: "IcnAlerts" }
        ActionButton { objectName: "btnAllSelectedTurnOffAlerts"; sprite: "IcnMuted" }
        Item { width: 1; height: 8 }
        ActionButton { objectName: "btnAllSelectedDelete"; sprite: "IcnDelete"; face: Style.clay }
    }
}
