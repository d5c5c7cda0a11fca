import QtQuick
import Rome

// Delivers the city's glory to the gods' houses of its citizens. The panel stands at the left: the city stays visible,
// and there is room for the glory log at the right.
PanelFrame {
    id: panel

    property string gloryHeld
    property string capacity
    property real fillLevel  // glory in relation to the capacity
    property bool isBlocked  // the delivery isn't possible; txtBottom says why

    w: 900
    h: Style.isLow ? 680 : 790
    offset: Qt.point(offsetToX(Style.besideButtons), 24)
    shade: -1  // the map can still be used
    // The map's display and rings keep right of the panel, and of the glory log while it is open.
    readonly property real coveredAtLeft: Style.besideButtons + w + (log.children.length ? log.width - 30 : 0)

    Column {
        anchors { left: parent.left; right: parent.right; top: parent.top; topMargin: 8 }
        spacing: Style.isLow ? 12 : 24

        Row {
            objectName: "gloryHeldAndCapacityCont"
            width: parent.width
            spacing: 18
            Icon { sprite: "ResourceIconsSheet/IcnGlory"; size: 64 }
            Column {
                width: parent.width - 82
                spacing: 6
                Item {
                    width: parent.width
                    height: 36
                    Label { objectName: "txtGloryHeld"; markup: panel.gloryHeld }
                    Label {
                        objectName: "txtGloryCapacity"
                        anchors.right: parent.right
                        markup: panel.capacity
                        color: Style.inkSoft
                    }
                }
                Progress {
                    width: parent.width
                    height: 22
                    face: Style.tyrian
                    fill: panel.fillLevel
                }
            }
        }
        Sheet {
            width: parent.width
            height: Style.isLow ? 172 : 244
            Centred { objectName: "txtTop"; y: Style.isLow ? 10 : 18; color: Style.inkSoft }
            HouseBannersCont {
                objectName: "houseBannersCont"
                anchors {
                    horizontalCenter: parent.horizontalCenter
                    bottom: parent.bottom
                    bottomMargin: Style.isLow ? 8 : 16
                }
                bScale: Style.isLow ? 1 : 2
            }
        }
        TradeSliderControl { objectName: "sliderCont"; width: parent.width; step: 10; marks: 6 }
    }

    Column {
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        spacing: Style.isLow ? 8 : 12
        Centred {
            objectName: "txtBottom"
            visible: markup
            height: 54
            fontSizeMode: Text.Fit
            color: panel.isBlocked ? Style.clay : Style.inkSoft
            font.pixelSize: Style.small
        }
        Strong {
            objectName: "txtMiddle"  // below txtBottom, in spite of the names
            visible: markup
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            color: Style.tyrian
        }
        TimeLeft {
            objectName: "time"
            anchors.horizontalCenter: parent.horizontalCenter
            color: Style.tyrian
        }
        Item {
            width: parent.width
            height: 80
            Button {
                objectName: "btnGloryLog"
                anchors.verticalCenter: parent.verticalCenter
                face: Style.stone
                sprite: "IcnNews"
            }
            Medal {
                objectName: "btnRace"  // opens the screen with the glory of all houses
                anchors {
                    right: deliver.left
                    rightMargin: 20
                    verticalCenter: parent.verticalCenter
                }
                sprite: "IcnGlory"
                size: 68
                face: Style.dusk
            }
            PriceButton {
                id: deliver
                objectName: "btnDeliverGlory"
                anchors { right: parent.right; verticalCenter: parent.verticalCenter }
                width: 340
            }
        }
    }

    Item {
        id: log
        objectName: "gloryLog"
        x: panel.w - 30
        y: -110
        width: 720
        height: panel.h + 88
    }
}
