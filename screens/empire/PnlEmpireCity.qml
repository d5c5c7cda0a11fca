import QtQuick
import Rome

// The page of a place, beside it on the empire map. The rest of the map can still be used.
PanelFrame {
    id: panel

    property var page: ({})  // a SettlementPage, set by the class
    property var tabs: []
    property int selectedTab  // current tab
    property bool showsCargoes  // the cargo table replaces the market
    property bool canJoin  // the player could live here
    property point place: Qt.point(0, 0)  // the place on the canvas
    property real ring: 0  // radius of the map's mark around it
    readonly property string kind: page.kind ?? ""
    readonly property string section: kind === "city" ? "slots" : kind === "sacred" ? "lanes"
        : selectedTab ? "control" : kind === "stronghold" ? "status" : kind === "capital" ? "market" : "collect"
    readonly property bool canClaim: section === "control"

    w: 680; h: kind === "town" ? 846 : 776  // a town also has a button to enter it, and a line about its collectors
    shade: -1
    marginTop: 114; marginBottom: 112  // clear of the counters and the buttons below
    title: page.title ?? " "
    // To the right of its place and of the search bar, as far as the screen allows.
    readonly property real edge: Math.max(24, Math.min(Math.max(place.x + 120, 470), width - 130 - w * shrinkFactor))
    offset: Qt.point((edge - (width - w * shrinkFactor) / 2) / shrinkFactor, 0)

    PlaceLine {
        objectName: "imgLineToMarker"
        parent: panel
        z: -1
        x: panel.place.x
        y: panel.place.y
        // ring is too large while the panel is still opening
        ringRadius: Math.max(57, Math.min(panel.width, panel.ring))
        lineLength: Math.max(0, panel.edge + 7 - x - ringRadius)
        visible: x > 0 && x + ringRadius < panel.width - 130 - panel.w * panel.shrinkFactor
    }

    Medal {
        objectName: "btnHelp"
        anchors {
            horizontalCenter: parent.left
            horizontalCenterOffset: -18
            verticalCenter: parent.top
            verticalCenterOffset: -42
        }
        size: 76
        face: Style.dusk
        sprite: "IcnQuestionMark"
    }
    EmpireCityHeadingSection {
        id: head
        objectName: "HeadingSection"
        width: parent.width
        height: 130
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
        visible: tabs.length > 0
        height: visible ? 66 : 0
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
            visible: panel.section === "slots" && !!panel.page.needsLegion
            anchors { right: parent.right; bottom: parent.bottom; margins: 16 }
            size: 76
            face: Style.laurel
            sprite: "IcnLegs"
            z: 1
        }
        Loader {
            active: panel.section === "slots"
            anchors { centerIn: parent; verticalCenterOffset: -8 }
            sourceComponent: CitySlotView {
                width: sheet.width - 24
                isRome: !!panel.page.isRome
                places: panel.page.residents ?? []
                chosen: panel.page.ownPlot ?? -1
                emptyText: panel.page.emptyText ?? ""
                interactable: false
            }
        }
    }
    Item {
        id: buttons
        objectName: "BottomButtonsSection"
        // there is no other
        readonly property bool isEnterMainButton: !capture.visible && !join.visible && !march.visible
        width: parent.width
        height: enter.visible || !isEnterMainButton || trade.visible ? 80 : 0
        anchors.bottom: parent.bottom
        Button {
            id: enter
            objectName: "btnView"
            readonly property bool worksAfterWorldEnd: true
            visible: !!panel.page.enter
            width: buttons.isEnterMainButton ? 360 : parent.width - 284 - 16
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
            PriceButton { objectName: "btnLockTrade"; width: 230; height: 80; face: Style.stone }
            PriceButton { objectName: "btnImport"; width: 252; height: 80 }
        }
        PriceButton {
            id: join
            objectName: "btnJoinCity"
            visible: panel.canJoin
            anchors.right: parent.right
            width: enter.visible ? 284 : 360
            height: 80
            face: Style.laurel
        }
        PriceButton {
            id: march
            objectName: "btnSendLegion"
            visible: panel.section === "lanes" && (!!panel.page.needsLegion || !!panel.page.legionWaits)
            anchors.right: parent.right
            width: 284
            height: 80
            face: Style.laurel
        }
        PriceButton {
            id: capture
            objectName: "BtnAttemptCapture"
            visible: panel.canClaim && !panel.page.isMine
            anchors.right: parent.right
            width: enter.visible ? 284 : 360
            height: 80
            face: Style.laurel
        }
    }
}
