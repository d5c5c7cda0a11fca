import QtQuick
import QtQuick.Templates as T
import Rome

// The display around every map. All of it stands on the edges and keeps its place from map to map; `field`, what lies between,
// belongs to the map, its rings and its panels.
Fader {
    id: hud

    property string map: "city"     // "city" (his own), "visited", "empire", "senate"; any other: only the tools
    property bool searches: true    // the empire map has more than the newcomers' island
    property bool building          // the build menu is open
    property bool busy              // the player carries something over the map
    property bool storeOpen         // the goods of the forum
    property real taken             // by a panel at the map's left edge: what it covers waits
    property bool reports           // their list is open beside the deeds
    property var news: ({})         // by what has them: a number or "!"

    readonly property bool low: height < 900  // a phone
    readonly property real edge: 28
    readonly property bool known: ["city", "visited", "empire"].includes(map)
    readonly property bool free: !busy && !storeOpen
    readonly property real fieldLeft: Math.max(taken, low ? 280 : 176)
    readonly property real fieldTop: Math.max(low ? 96 : 156, attack.visible ? attack.height + (low ? 106 : 150) : 0)
    readonly property rect field: low ? Qt.rect(fieldLeft, fieldTop, width - fieldLeft - 500, height - fieldTop - 16) : Qt.rect(fieldLeft, fieldTop, width - fieldLeft - 116, height - fieldTop - 176)
    // What others have put into the display may be open, and may have news.
    readonly property Item quests: advisors.children[0] ?? null
    readonly property bool questsOpen: quests?.open ?? false
    // The eye is drawn to one thing at a time: an attack, a rank that is due, then the first of these that has news.
    readonly property string loudest: attack.visible || sign.due || questsOpen ? "" : ["build", "research", "cards", "menu", "shop"].find((name) => news[name]) ?? ""

    anchors.fill: parent

    // Does any of it lie over this part of the display?
    function covers(area) {
        const column = 152  // of the advisors
        if (advisors.visible && area.x < column && area.y + area.height > advisors.y) return true
        return [sign, epoch, bar, tools, deeds, ways].some((its) => {
            const at = its.mapToItem(hud, 0, 0, its.width, its.height)
            return its.visible && at.x < area.x + area.width && area.x < at.x + at.width && at.y < area.y + area.height && area.y < at.y + at.height
        })
    }

    Shortcut { sequence: "Home"; enabled: hud.visible && hud.opacity > 0; onActivated: hud.home() }
    signal home

    Rectangle {  // so that the figures stand out on bright ground
        width: parent.width; height: 160
        visible: hud.known
        gradient: Blend { from: "#90251019"; to: "#00251019" }
    }

    // ---- The goods of the forum, over everything but the counters
    Rectangle {
        anchors.fill: parent
        color: "#1a0a10"
        opacity: hud.storeOpen ? 0.9 : 0
        visible: opacity > 0
        Behavior on opacity { NumberAnimation { duration: Style.quick } }
    }
    T.Button {
        objectName: "btnInfoMask"
        readonly property bool lifted: true  // what was opened can be closed, also once the guide speaks
        anchors.fill: parent
        visible: false
        focusPolicy: Qt.NoFocus
    }
    Flow {
        objectName: "resources"
        property Component entry: GoodsTile {}
        visible: hud.storeOpen
        x: (parent.width - width) / 2; y: 170
        width: Math.floor((parent.width - 100) / 128) * 128
        spacing: 12
        // All of it is seen on a small screen, too.
        scale: Math.min(1, (parent.height - 200) / Math.max(1, childrenRect.height))
        transformOrigin: Item.Top
    }

    // ---- Upper left: who he is, and where
    PlayerSign {
        id: sign
        visible: hud.known
        x: hud.edge - 2; y: 12
        room: hud.low ? 236 : 300
        placed: hud.map !== "empire" && !hud.storeOpen && !hud.taken
    }
    EpochBanner {
        id: epoch
        objectName: "EpochBanner"
        property bool shown: true
        visible: shown && hud.known && !hud.storeOpen
        anchors { left: sign.right; leftMargin: 18; top: parent.top; topMargin: 2 }
    }
    Item {  // he knows where he is, and looks for other places
        objectName: "searchbar"
        z: 1  // what it finds unfolds over all below
        visible: hud.map === "empire" && hud.searches && !hud.taken && !hud.reports
        x: hud.edge; y: 156
        width: 366; height: Style.touch
    }

    // ---- Left edge: what to do next
    Item {
        id: advisors
        objectName: "advisors"
        readonly property bool tall: hud.low && hud.questsOpen  // a phone gives the open list all that is left
        visible: hud.map === "city" && hud.free && !hud.taken && !(hud.low && hud.building)
        y: tall ? 104 : 134
        width: parent.width; height: hud.height - y + (tall ? -14 : -156)
    }

    // ---- Upper right: what he has
    TopBar {
        id: bar
        visible: hud.known || hud.map === "senate"
        anchors { right: parent.right; rightMargin: hud.edge; top: parent.top; topMargin: 12 }
        cell: Math.min(118, (hud.width - epoch.x - epoch.width - 194) / 9)
        only: hud.map === "senate" ? 5 : -1
        storeOpen: hud.storeOpen
        shopNews: hud.news.shop ?? ""; loudest: hud.loudest
    }
    Column {  // on the empire map below the search: in the middle it would lie over the names of places' pages
        readonly property bool aside: hud.map === "empire" && !hud.low && !hud.taken
        x: aside ? hud.edge : (parent.width - width) / 2 + Math.max(60, hud.taken / 2, hud.reports ? 418 : 0)
        y: aside ? 264 : 96
        spacing: Style.gap
        visible: hud.free && hud.known && hud.taken < hud.width - 400
        Event { id: attack; objectName: "PvpTimer"; anchors.horizontalCenter: parent.horizontalCenter }
        Event { objectName: "pnlWorldEnd"; sprite: "IcnGlory"; face: Style.tyrian; anchors.horizontalCenter: parent.horizontalCenter }
    }

    // ---- Right edge: how he looks at the map
    MapTools {
        id: tools
        visible: !hud.storeOpen && !(hud.height < 1000 && (hud.building || hud.taken))  // there panels reach as far as this
        anchors { right: parent.right; rightMargin: hud.edge; top: parent.top; topMargin: 104 }
        slides: !hud.low
    }
    Item {
        objectName: "legend"
        anchors { right: parent.right; rightMargin: hud.edge + Style.touch + 16; top: parent.top; topMargin: 104 }
    }

    // ---- Lower left and right: what he does here, and the ways on
    CityDeeds {
        id: deeds
        visible: hud.free && hud.known && !hud.taken && !(hud.low && (hud.questsOpen || hud.building))
        anchors { left: parent.left; bottom: parent.bottom; margins: hud.edge }
        building: hud.building
        studies: !hud.questsOpen; beside: hud.low
        news: hud.news; loudest: hud.loudest
    }
    Item {
        id: menu
        objectName: "menu"
        property bool open
        onOpenChanged: open ? Style.overlay.unfold(menu) : Style.overlay.folded(menu)
        function fold() { open = false }
        anchors.fill: parent
        visible: hud.free && !(hud.low && hud.building)
        onVisibleChanged: fold()

        T.Button {  // a tap beside it
            anchors.fill: parent
            visible: menu.open
            focusPolicy: Qt.NoFocus
            onClicked: menu.fold()
        }
        Ways {
            id: ways
            anchors { right: parent.right; bottom: parent.bottom; margins: hud.edge }
            building: hud.building; menuOpen: menu.open
            news: hud.news; loudest: hud.loudest
        }
        Menu {
            visible: opacity > 0
            opacity: menu.open ? 1 : 0
            Behavior on opacity { NumberAnimation { duration: Style.quick } }
            anchors { right: parent.right; rightMargin: hud.edge + Style.touch + 16; bottom: parent.bottom; bottomMargin: hud.edge + 128 + 16 }
        }
    }
    Item {  // the city's last words, left of the way to all of them
        objectName: "smallChat"
        visible: ["city", "visited"].includes(hud.map) && hud.free && !hud.building && !hud.taken && !(hud.low && hud.questsOpen)
        x: ways.x - width; width: 808; height: parent.height
    }

    FiguresBox { objectName: "pnlInfo" }
}
