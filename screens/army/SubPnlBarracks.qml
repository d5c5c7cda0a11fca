import QtQuick
import Rome

// The cohorts of a legion. A tap on one opens the choice of its troops.
PanelFrame {
    w: 1640
    h: Style.isLow ? 740 : 920

    Row {  // the legion
        y: 4
        spacing: 16
        Disc { objectName: "imgLegionFlag"; size: 72; face: Style.parchment; tint: Style.tyrian }
        Carved { objectName: "txtLegionTitle"; height: 72 }
    }
    Strong {
        id: coins
        objectName: "txtCoins"
        anchors.right: parent.right
        height: 80
        font.pixelSize: Style.heading
    }
    Sheet {
        anchors { left: parent.left; right: parent.right }
        y: 92
        height: 540
        Grid {
            objectName: "cohorts"
            property Component entry: TroopCard {}
            anchors.centerIn: parent
            columns: 8
            spacing: Style.gap
        }
        Item {  // a gleam over the cards when the legion's current data have arrived
            id: shine
            objectName: "ShineObject"
            property real position: 1.2  // 0 = left edge, 1 = right edge
            anchors { fill: parent; margins: 4 }
            visible: position < 1.1
            clip: true
            Rectangle {
                x: shine.width * shine.position - width / 2
                width: 260
                height: shine.height
                gradient: Gradient {
                    orientation: Gradient.Horizontal
                    GradientStop { position: 0; color: "#00fff6d8" }
                    GradientStop { position: 0.5; color: "#90fff6d8" }
                    GradientStop { position: 1; color: "#00fff6d8" }
                }
            }
        }
    }
    PriceButton {
        objectName: "btnResupply"
        // On phones beside the coins, so that the panel needn't be shrunk as much
        x: Style.isLow ? coins.x - width - 30 : (parent.width - width) / 2
        y: Style.isLow ? 0 : parent.height - height
        width: 520
        height: Style.isLow ? 80 : 96
        face: Style.laurel
    }

    Popup {  // the choice of troops for a cohort
        objectName: "pnlTroopSelectScroll"
        property bool shown
        property alias note: note.markup
        visible: opacity > 0
        opacity: shown ? 1 : 0
        Behavior on opacity { NumberAnimation { duration: Style.quick } }
        z: 5
        w: offers.width + 72
        h: offers.height + note.height + 84
        ornate: false
        closable: false

        Grid {
            id: offers
            objectName: "offers"
            property Component entry: TroopCard { width: 190; height: 250 }
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 36 }
            columns: 5
            spacing: 16
        }
        Centred {
            id: note
            anchors { left: offers.left; top: offers.bottom; topMargin: Style.gap }
            width: offers.width
            color: Style.inkSoft
            font.pixelSize: Style.small
        }
    }
}
