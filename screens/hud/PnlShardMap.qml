import QtQuick
import QtQuick.Templates as T
import Rome

// The display around every map. Everything is at the edges and has the same place on every map; `field`, the area
// between, belongs to the map, its rings and its panels.
Fader {
    id: hud

    // "city" (the player's own), "visited", "empire" or "senate". Any other shows only the tools and the buttons in the
    // lower right corner.
    property string mapKind: "city"
    property bool hasSearch: true  // false on the newcomers' island, where the search isn't needed
    property bool isBuildMenuShown  // the build menu is open
    property bool makesRoom  // the player needs the whole map, for example to place a building
    property bool isStoreOpen  // the goods of the forum are on show
    property real coveredWidth  // width of the open panel at the left edge; what it would cover is hidden
    property bool areReportsOpen  // the list of reports is open beside the buttons
    property var news: ({})  // by button: a number or "!"

    readonly property bool isLow: Style.isLow  // for the guide
    readonly property real edge: 28
    // Other maps, such as the senate, have only a part of the display.
    readonly property bool isComplete: ["city", "visited", "empire"].includes(mapKind)
    readonly property bool showsControls: !makesRoom && !isStoreOpen  // buttons, advisors and events
    // On a phone, the field lies between the buttons in the lower corners, otherwise above them.
    readonly property real fieldLeft: Math.max(coveredWidth, Style.isLow ? 280 : Style.besideButtons)
    readonly property real fieldTop: Math.max(
        Style.isLow ? 96 : 156, attack.visible ? attack.height + (Style.isLow ? 106 : 150) : 0
    )
    readonly property real fieldRight: width - (Style.isLow ? 500 : 116)
    readonly property real fieldBottom: height - (Style.isLow ? 16 : 176)
    readonly property rect field: Qt.rect(fieldLeft, fieldTop, fieldRight - fieldLeft, fieldBottom - fieldTop)
    // The advisors' panel, which the screens of the tutorial open here.
    readonly property Item advisorsPanel: advisors.children[0] ?? null
    readonly property bool areAdvisorsOpen: !!advisorsPanel?.isOpen
    // Only one thing at a time attracts attention: an attack, a new rank, or the first button here with news.
    readonly property string loudest: attack.visible || sign.isRankUpDue || areAdvisorsOpen ? ""
        : ["build", "research", "cards", "menu", "shop"].find((name) => news[name]) ?? ""

    anchors.fill: parent

    // Returns whether the display covers any part of this area.
    function covers(area) {
        const column = 152  // width of the advisors' column
        if (advisors.visible && area.x < column && area.y + area.height > advisors.y) return true
        return [sign, epoch, bar, tools, cityButtons, screenButtons].some((part) => {
            const box = part.mapToItem(hud, 0, 0, part.width, part.height)
            const overlapsAcross = box.x < area.x + area.width && area.x < box.x + box.width
            const overlapsDown = box.y < area.y + area.height && area.y < box.y + box.height
            return part.visible && overlapsAcross && overlapsDown
        })
    }

    Shortcut { sequence: "Home"; enabled: hud.visible && hud.opacity > 0; onActivated: hud.home() }
    signal home  // the map moves to the player's own place

    Rectangle {  // a dark background for the counters
        width: parent.width
        height: 160
        visible: hud.isComplete
        gradient: Blend { from: "#90251019"; to: "#00251019" }
    }

    // ---- The goods of the forum, above everything but the counters
    Rectangle {
        anchors.fill: parent
        color: Style.veil
        opacity: hud.isStoreOpen ? 0.9 : 0
        visible: opacity > 0
        Behavior on opacity { NumberAnimation { duration: Style.quick } }
    }
    T.Button {  // lies over the map; a tap closes the details of a counter, or else the goods
        objectName: "btnInfoMask"
        readonly property bool isExempt: true  // takes taps even while the guide speaks
        anchors.fill: parent
        visible: false
        focusPolicy: Qt.NoFocus
    }
    Flow {
        objectName: "resources"
        property Component entry: GoodsTile {}
        visible: hud.isStoreOpen
        anchors.horizontalCenter: parent.horizontalCenter
        y: 170
        readonly property real columnWidth: 116 + spacing  // a GoodsTile and the gap beside it
        width: Math.floor((parent.width - 100) / columnWidth) * columnWidth
        spacing: Style.gap
        // Shrinks on a small screen, so that all goods are visible.
        scale: Style.scaleToFit(childrenRect.height, parent.height - 200)
        transformOrigin: Item.Top
    }

    // ---- Upper left: the player and the current city
    PlayerSign {
        id: sign
        visible: hud.isComplete
        x: hud.edge - 2
        y: 12
        nameWidth: Style.isLow ? 236 : 300
        showsCity: hud.mapKind !== "empire" && !hud.isStoreOpen && !hud.coveredWidth
    }
    EpochBanner {
        id: epoch
        objectName: "EpochBanner"
        property bool shown: true
        // On a phone it would cover the seal of the open profile.
        visible: shown && hud.isComplete && !hud.isStoreOpen && !(Style.isLow && hud.coveredWidth)
        anchors { left: sign.right; leftMargin: 18; top: parent.top; topMargin: 2 }
    }
    Item {  // replaces the city's name on the empire map
        objectName: "searchbar"
        z: 1  // results unfold over everything below
        visible: hud.mapKind === "empire" && hud.hasSearch && !hud.coveredWidth && !hud.areReportsOpen
        x: hud.edge
        y: 156
        width: 366
        height: Style.touch
    }

    // ---- Left edge: the advisors
    Item {
        id: advisors
        objectName: "advisors"
        // On a phone, the open list gets all the height.
        readonly property bool isTall: Style.isLow && hud.areAdvisorsOpen
        visible: hud.mapKind === "city" && hud.showsControls && !hud.coveredWidth
            && !(Style.isLow && hud.isBuildMenuShown)
        y: isTall ? 104 : 134
        width: parent.width
        height: hud.height - y + (isTall ? -14 : -156)
    }

    // ---- Upper right: the counters
    TopBar {
        id: bar
        visible: hud.isComplete || hud.mapKind === "senate"
        anchors { right: parent.right; rightMargin: hud.edge; top: parent.top; topMargin: 12 }
        // Nine counters fit between the epoch and the window's edge, with gaps of 18 and `edge`.
        cellWidth: Math.min(118, (hud.width - epoch.x - epoch.width - 18 - hud.edge - 2 * endWidth) / 9)
        readonly property int imperialPointsIndex: 5  // of the counter to which points fly from the senate
        onlyCounter: hud.mapKind === "senate" ? imperialPointsIndex : -1
        isStoreOpen: hud.isStoreOpen
        shopNews: hud.news.shop ?? ""
        loudest: hud.loudest
    }
    // Urgent events. On the empire map they are below the search: in the middle they would cover the pages of places.
    Column {
        readonly property bool isBelowSearch: hud.mapKind === "empire" && !hud.coveredWidth
        readonly property real reportsRight: Style.besideButtons + 660  // x of the right edge of the open reports
        // In the middle of what open panels leave free, and at least 60 to the right of the window's middle.
        readonly property real middleX: (parent.width - width) / 2
            + Math.max(60, hud.coveredWidth / 2, hud.areReportsOpen ? reportsRight / 2 : 0)
        x: isBelowSearch ? hud.edge
            : tools.visible ? Math.min(middleX, tools.x - Style.gap - width)
            : middleX
        y: isBelowSearch ? 264 : 96
        spacing: Style.gap
        visible: hud.showsControls && hud.isComplete && hud.coveredWidth < hud.width - 400
            && !(Style.isLow && hud.isBuildMenuShown)
        Event {
            id: attack
            objectName: "PvpTimer"
            anchors.horizontalCenter: parent.horizontalCenter
        }
        Event {
            objectName: "pnlWorldEnd"
            sprite: "IcnGlory"
            face: Style.tyrian
            anchors.horizontalCenter: parent.horizontalCenter
        }
    }

    // ---- Right edge: the map's tools
    MapTools {
        id: tools
        // Panels reach the right edge on low screens.
        visible: !hud.isStoreOpen && !(hud.height < 1000 && (hud.isBuildMenuShown || hud.coveredWidth))
        anchors { right: parent.right; rightMargin: hud.edge; top: parent.top; topMargin: 104 }
        hasSlider: !Style.isLow
    }
    Item {
        objectName: "legend"
        anchors {
            right: parent.right
            rightMargin: hud.edge + Style.touch + 16
            top: parent.top
            topMargin: 104
        }
    }

    // ---- Lower corners: buttons
    CityButtons {
        id: cityButtons
        visible: hud.showsControls && hud.isComplete && !hud.coveredWidth
            && !(Style.isLow && (hud.areAdvisorsOpen || hud.isBuildMenuShown))
        anchors { left: parent.left; bottom: parent.bottom; margins: hud.edge }
        isBuildMenuShown: hud.isBuildMenuShown
        hasRoomForResearch: !hud.areAdvisorsOpen
        isResearchBeside: Style.isLow
        news: hud.news
        loudest: hud.loudest
    }
    Item {
        id: menu
        objectName: "menu"
        property bool isOpen
        onIsOpenChanged: isOpen ? Style.overlay.noteUnfolded(menu) : Style.overlay.noteFolded(menu)
        function fold() { isOpen = false }
        anchors.fill: parent
        visible: hud.showsControls && !(Style.isLow && hud.isBuildMenuShown)
        onVisibleChanged: fold()

        T.Button {  // a tap beside the menu closes it
            anchors.fill: parent
            visible: menu.isOpen
            focusPolicy: Qt.NoFocus
            onClicked: menu.fold()
        }
        ScreenButtons {
            id: screenButtons
            anchors { right: parent.right; bottom: parent.bottom; margins: hud.edge }
            isBuildMenuShown: hud.isBuildMenuShown
            isMenuOpen: menu.isOpen
            news: hud.news
            loudest: hud.loudest
        }
        Menu {
            visible: opacity > 0
            opacity: menu.isOpen ? 1 : 0
            Behavior on opacity { NumberAnimation { duration: Style.quick } }
            anchors {
                right: parent.right
                rightMargin: hud.edge + Style.touch + 16
                bottom: parent.bottom
                bottomMargin: hud.edge + 128 + 16
            }
        }
    }
    Item {  // the latest messages of the city's chat, left of its button
        objectName: "smallChat"
        visible: ["city", "visited"].includes(hud.mapKind) && hud.showsControls && !hud.isBuildMenuShown
            && !hud.coveredWidth && !(Style.isLow && hud.areAdvisorsOpen)
        x: screenButtons.x - width
        width: 808
        height: parent.height
    }

    CounterInfoBox { objectName: "pnlInfo" }
}
