import QtQuick
import Rome

// The page of a place, beside it on the empire map. The rest of the map can still be used.
PanelFrame {
    id: panel

    property var page: ({})  // a PlacePage, set by the class
    property int selectedTab
    property bool showsCargoes  // the cargo table replaces the market
    property bool canJoin  // the player could live here
    property point markedPoint  // the place on the map, where the line to this panel begins
    property real ringRadius  // of the mark around the place
    readonly property string kind: page.kind ?? ""
    readonly property string section: kind === "city" ? "plots"
        : kind === "sacred" ? "lanes"  // places for legions
        : selectedTab ? "control"
        : kind === "stronghold" ? "status"
        : kind === "capital" ? "market"
        : "collect"

    w: 680
    // A town also has a button to enter it, and a line about its collectors. The lower the panel, the less it has to
    // shrink on a low screen.
    h: kind === "town" ? (Style.isLow ? 766 : 846) : (Style.isLow ? 742 : 776)
    shade: -1  // leaves the map usable
    marginTop: 114  // clear of the counters
    marginBottom: Style.isLow ? 20 : 112  // clear of the buttons below, or on a low screen beside them
    title: page.title ?? " "
    // To the right of the place and of the search bar, as far as the screen allows.
    readonly property real maxLeftEdge: width - (Style.isLow ? 400 : Style.empireTools) - w * shrinkFactor
    readonly property real leftEdge: Math.max(
        24, Math.min(Math.max(markedPoint.x + 120, Style.besideSearch), maxLeftEdge)
    )
    offset: Qt.point(offsetToX(leftEdge), 0)

    PlaceLine {
        objectName: "imgLineToMarker"
        parent: panel
        z: -1
        x: panel.markedPoint.x
        y: panel.markedPoint.y
        // While the panel is still opening, panel.ringRadius isn't right yet.
        ringRadius: Math.max(57, Math.min(panel.width, panel.ringRadius))
        lineLength: Math.max(0, panel.leftEdge + 7 - x - ringRadius)  // ends under the panel's frame
        visible: x > 0 && x + ringRadius < panel.maxLeftEdge
    }

    corner: Medal { objectName: "btnHelp"; face: Style.dusk; sprite: "IcnQuestionMark" }
    EmpireCityHeadingSection {
        id: head
        objectName: "HeadingSection"
        height: Style.isLow && panel.kind !== "city" ? 96 : 130
        page: panel.page
    }
    CountedTabs {
        id: strip
        objectName: "TabSystem"
        anchors {
            top: head.bottom
            topMargin: 16
            left: parent.left
            leftMargin: 14
            right: parent.right
        }
        visible: tabs.length
        height: visible ? implicitHeight : 0
        onSelectedIndexChanged: panel.selectedTab = Math.max(0, selectedIndex)
    }
    Sheet {
        id: sheet
        anchors {
            top: strip.bottom
            left: parent.left
            right: parent.right
            bottom: buttons.top
            bottomMargin: buttons.height ? 16 : 0
        }
        ControlSection {
            objectName: "ControlOrDefenseSection"
            visible: panel.section === "control"
            anchors { fill: parent; margins: 22; topMargin: 14 }
            page: panel.page
        }
        CollectSection {
            objectName: "ForagersSection"
            visible: panel.section === "collect"
            anchors { fill: parent; margins: 22 }
            page: panel.page
        }
        StrongholdSection {
            objectName: "StrongholdSection"
            visible: panel.section === "status"
            anchors { fill: parent; margins: 22 }
            page: panel.page
        }
        CapitalBuySellSection {
            objectName: "CapitalBuySellSection"
            visible: panel.section === "market" && !panel.showsCargoes
            anchors { fill: parent; margins: 1 }
        }
        Item {
            objectName: "cargoTable"
            visible: panel.section === "market" && panel.showsCargoes
            anchors { fill: parent; margins: 18 }
        }
        SacredSpacesSection {
            objectName: "SacredSpacesSection"
            visible: panel.section === "lanes"
            anchors { fill: parent; margins: 26 }
            page: panel.page
        }
        Medal {
            objectName: "btnMarchToCity"
            visible: panel.section === "plots" && !!panel.page.canSendLegion
            anchors { right: parent.right; bottom: parent.bottom; margins: 16 }
            face: Style.laurel
            sprite: "IcnLegs"
            z: 1
        }
        Loader {
            active: panel.section === "plots"
            anchors { centerIn: parent; verticalCenterOffset: -8 }
            sourceComponent: CitySlotView {
                width: sheet.width - 24
                isRome: !!panel.page.isRome
                plots: panel.page.residents ?? []
                selectedIndex: panel.page.ownPlot ?? -1
                emptyText: panel.page.emptyText ?? ""
                interactable: false
            }
        }
    }
    Item {
        id: buttons
        objectName: "BottomButtonsSection"
        // The button to enter the place is the main button when none of the other three is shown.
        readonly property bool isEnterMainButton: !capture.visible && !join.visible && !march.visible
        readonly property real wideButton: 360
        readonly property real narrowButton: 284  // beside the button to enter
        width: parent.width
        height: enter.visible || !isEnterMainButton || trade.visible ? 80 : 0
        anchors.bottom: parent.bottom
        Button {
            id: enter
            objectName: "btnView"
            worksAfterWorldEnd: true
            visible: text
            width: buttons.isEnterMainButton ? buttons.wideButton : parent.width - buttons.narrowButton - 16
            height: 80
            x: buttons.isEnterMainButton ? parent.width - width : 0
            face: buttons.isEnterMainButton ? Style.tyrian : Style.stone
            text: panel.page.enter ?? ""
            sprite: buttons.isEnterMainButton ? "IcnCityview" : ""
        }
        Row {
            id: trade
            visible: panel.section === "market"
            anchors.right: parent.right
            spacing: 14
            Button {
                objectName: "btnCargoTable"
                width: 90
                height: 80
                face: Style.stone
                sprite: "IcnCargo"
            }
            PriceButton { objectName: "btnLockTrade"; width: 230; face: Style.stone }
            PriceButton { objectName: "btnImport"; width: 252 }
        }
        PriceButton {
            id: join
            objectName: "btnJoinCity"
            visible: panel.canJoin
            anchors.right: parent.right
            width: enter.visible ? buttons.narrowButton : buttons.wideButton
            face: Style.laurel
        }
        PriceButton {
            id: march
            objectName: "btnSendLegion"
            visible: panel.section === "lanes" && (!!panel.page.canSendLegion || !!panel.page.isLegionThere)
            anchors.right: parent.right
            width: buttons.narrowButton
            face: Style.laurel
        }
        PriceButton {
            id: capture
            objectName: "BtnAttemptCapture"
            visible: panel.section === "control" && !panel.page.isOwn
            anchors.right: parent.right
            width: enter.visible ? buttons.narrowButton : buttons.wideButton
            face: Style.laurel
        }
    }
}
