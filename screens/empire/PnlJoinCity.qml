import QtQuick
import Rome

// Lets the player choose a free plot in a city, with its costs and effects.
PanelFrame {
    id: panel

    property var page: ({})  // a PlacePage, set by the class
    property alias selectedIndex: city.selectedIndex  // index of the chosen plot; -1 = none
    property string effects
    property alias forum: city.forum
    signal chosen(int plot)

    w: 1620
    h: donate.visible ? 820 : 746

    Rectangle {  // the land around the city
        id: land
        width: 900
        height: parent.height
        border { width: 2; color: Style.bronze }
        Icon {
            anchors { fill: parent; margins: 2 }
            sourceSize: Qt.size(960, 960)
            sprite: "Figures/country"
            fillMode: Image.PreserveAspectCrop
        }
        CitySlotView {
            id: city
            objectName: "subPnlSelectCitySlot"
            anchors { centerIn: parent; verticalCenterOffset: -6 }
            width: parent.width - 40
            isRome: !!panel.page.isRome
            plots: panel.page.residents ?? []
            emptyText: panel.page.emptyText ?? ""
            onChosen: (plot) => panel.chosen(plot)
        }
    }
    Item {
        objectName: "contCityInfo"
        anchors {
            left: land.right
            leftMargin: 36
            right: parent.right
            top: parent.top
            bottom: parent.bottom
        }
        EmpireCityHeadingSection { id: head; height: 190; page: panel.page }
        Facts {
            id: facts
            objectName: "facts"
            anchors { top: head.bottom; topMargin: 18 }
            width: parent.width
        }
        Button {
            id: donate
            objectName: "btnDonate"
            anchors { top: facts.bottom; topMargin: 12; right: parent.right }
            height: 60
            face: Style.stone
            sprite: "resource_icon_coin"
        }
        Paragraph {
            objectName: "txtBrings"
            anchors {
                top: donate.visible ? donate.bottom : facts.bottom
                topMargin: 18
                left: parent.left
                right: parent.right
                bottom: chosenPlotText.top
                bottomMargin: 10
            }
            verticalAlignment: Text.AlignTop
            fontSizeMode: Text.Fit
            markup: panel.effects
            color: Style.inkSoft
        }
        Amount {
            id: chosenPlotText
            objectName: "txtSelectAFreeForum"
            anchors {
                bottom: join.top
                bottomMargin: 18
                horizontalCenter: parent.horizontalCenter
            }
            scale: Style.scaleToFit(width, parent.width)
            spacing: Style.gap
            sprite: "IcnForum"
            tint: Style.tyrian
            color: Style.tyrian
        }
        Button {
            id: cancel
            objectName: "btnCancel"
            face: Style.stone
            width: 160
            anchors { left: parent.left; verticalCenter: join.verticalCenter }
        }
        PriceButton {
            id: join
            objectName: "btnJoinCity"
            anchors {
                left: cancel.right
                leftMargin: 16
                right: parent.right
                bottom: parent.bottom
            }
            face: Style.laurel
        }
    }
}
