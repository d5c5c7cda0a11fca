import QtQuick
import Rome

// The shop: bays side by side under one awning. Wares stand on a shelf, with their prices below. Tabs scroll to a bay.
PanelFrame {
    id: panel

    property int page  // a value of PnlStorefront::Page
    readonly property bool isStorefront: page === 0
    readonly property bool isPacksPage: page === 1
    readonly property bool isDailyCardsPage: page === 2
    property int shownBay: -1  // the bay in view; -1 until the shop knows where to open
    onShownBayChanged: tabs.selectedIndex = shownBay
    property var slots: []  // the `record` of each DailyCardSlot
    property string advice  // the shopkeeper's words about the next slot
    property var packs: []  // [{ name, sprite, glow, price, count }]
    property int packsHeld
    property bool isOpeningPacks  // shows the player's packs to open instead of packs to buy
    property string collectText
    property string collectNowText
    property string readyText
    property string readyInText
    property string openOneText
    property string openThreeText
    property string buyMoreText
    property string openPacksText
    signal bayBuilt(int bay)
    signal slotTapped(int slot)
    signal packTapped(int pack)
    signal oneOpened(int pack)
    signal threeOpened(int pack)

    readonly property bool isCompact: height < 760  // a phone: no shopkeeper, and smaller distances
    readonly property real shelf: isCompact ? 440 : 462  // y of the shelf

    w: Math.min(1820, maxWidth)
    h: isCompact ? 780 : 812

    CountedTabs {
        id: tabs
        objectName: "imgNavigationBar"
        visible: panel.isStorefront
        width: parent.width - 300
    }
    Plate {  // the balance of aurei
        z: panel.w < 1780 ? 1 : 3  // above `purchase`, whose z is 2, if the shop has room for both
        anchors { right: parent.right; rightMargin: 40 }
        width: balance.width + 24
        height: 54
        radius: 27
        face: Style.dusk
        Counter {
            id: balance
            objectName: "vavurodCont"
            anchors.centerIn: parent
            sprite: "vevovo_small_pile"
        }
    }

    Loader {
        id: strip
        anchors { fill: parent; topMargin: tabs.height }
        active: panel.shownBay >= 0
        visible: !panel.isPacksPage
        sourceComponent: ListView {
            interactive: panel.isStorefront
            clip: true
            orientation: ListView.Horizontal
            snapMode: ListView.SnapToItem
            boundsBehavior: Flickable.StopAtBounds
            highlightRangeMode: ListView.StrictlyEnforceRange
            highlightMoveDuration: 300
            currentIndex: panel.shownBay
            // While its width changes, the list reports wrong bays, until settle() has positioned the shown one again.
            property real settledWidth
            function settle() { settledWidth = width; positionViewAtIndex(panel.shownBay, ListView.Beginning) }
            onCurrentIndexChanged: if (width === settledWidth) panel.shownBay = currentIndex
            onWidthChanged: Qt.callLater(settle)
            Component.onCompleted: settle()
            cacheBuffer: 8000  // keeps all bays
            model: [panelBay, dailyBay, packsBay, panelBay, panelBay]  // in the order of PnlStorefront::Bay
            delegate: Loader {
                required property int index
                required property var modelData
                objectName: "bay" + index
                width: strip.width
                height: strip.height
                asynchronous: index !== panel.shownBay  // the other bays are built in the background
                sourceComponent: modelData
                onLoaded: panel.bayBuilt(index)
            }
        }
    }

    component Bay: ShopWall { shelf: panel.shelf }
    component OnShelf: Scale {  // shrinks wares that are too wide for their bay, towards the shelf
        property real availableWidth
        property real neededWidth
        property real wareX  // x of the wares in their bay
        origin.x: availableWidth / 2 - wareX
        origin.y: panel.shelf
        xScale: Style.scaleToFit(neededWidth, availableWidth)
        yScale: xScale
    }

    Component {
        id: dailyBay
        Bay {
            id: bay
            readonly property real neededWidth: row.width + (keeper.visible ? keeper.width + 40 : 0)
            Row {
                id: row
                objectName: "horizDailyCards"
                transform: OnShelf {
                    availableWidth: bay.width
                    neededWidth: bay.neededWidth + 40
                    wareX: row.x
                }
                x: (parent.width - bay.neededWidth) / 2
                spacing: 22
                Repeater {
                    model: panel.slots.length
                    DailyCardSlot {
                        record: panel.slots[index] ?? {}
                        height: strip.height
                        shelf: panel.shelf
                        isCompact: panel.isCompact
                        collectText: panel.isDailyCardsPage ? panel.collectNowText : panel.collectText
                        isOnTable: panel.isDailyCardsPage
                        readyInText: panel.readyInText
                        readyText: panel.readyText
                        onTapped: panel.slotTapped(index)
                    }
                }
            }
            Item {  // the shopkeeper, with advice in a speech bubble
                id: keeper
                visible: !panel.isCompact && panel.advice && panel.isStorefront
                objectName: "advisor"
                x: row.x + row.width + 30
                width: 330
                height: panel.shelf
                transform: OnShelf {
                    availableWidth: bay.width
                    neededWidth: bay.neededWidth + 40
                    wareX: keeper.x
                }
                Niche {  // dark, behind the shopkeeper's white veil
                    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
                    width: 212
                    height: 196
                    dye: Style.tyrian
                }
                Icon {
                    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
                    sprite: "AdvisorsSheet/WomanAdvisor"
                    size: 190
                }
                Callout {  // the speech bubble
                    anchors { bottom: parent.bottom; bottomMargin: 204 }
                    width: parent.width
                    height: message.height + 32
                    tipX: width / 2
                    tipY: height
                    Paragraph {
                        id: message
                        x: 18
                        y: 16
                        width: parent.width - 36
                        markup: panel.advice
                        font.pixelSize: Style.small
                    }
                }
            }
        }
    }

    Component {
        id: packsBay
        Bay {
            id: packsWall
            Row {
                objectName: "horizCardPacks"
                anchors.horizontalCenter: parent.horizontalCenter
                y: panel.shelf - height + 2
                spacing: panel.isCompact ? 12 : 30
                scale: Style.scaleToFit(width, parent.width - 40)
                transformOrigin: Item.Bottom
                Repeater {
                    model: panel.packs.length
                    Item {
                        id: pack
                        required property int index
                        readonly property var record: panel.packs[index] ?? {}
                        width: tile.width
                        height: 340
                        CardPackButtonObject {
                            id: tile
                            anchors.bottom: parent.bottom
                            width: panel.isCompact ? 212 : 236
                            opacity: panel.isOpeningPacks && !pack.record.count ? Style.pale : 1
                            sprite: pack.record.sprite ?? ""
                            name: pack.record.name ?? ""
                            glow: pack.record.glow ?? "#fff"
                            price: panel.isOpeningPacks ? "" : pack.record.price ?? ""
                            count: pack.record.count ?? 0
                            onClicked: panel.packTapped(pack.index)
                        }
                        Loader {  // on the shelf's edge
                            active: panel.isOpeningPacks && pack.record.count > 0
                            y: parent.height + 12
                            width: parent.width
                            sourceComponent: Column {
                                spacing: 10
                                Button {
                                    width: parent.width
                                    face: Style.laurel
                                    text: panel.openOneText
                                    onClicked: panel.oneOpened(pack.index)
                                }
                                Button {
                                    width: parent.width
                                    face: Style.stone
                                    text: panel.openThreeText
                                    enabled: pack.record.count >= 3
                                    onClicked: panel.threeOpened(pack.index)
                                }
                            }
                        }
                    }
                }
            }
            Button {
                objectName: "btnOpenCardPacks"
                visible: panel.packsHeld > 0
                anchors.horizontalCenter: parent.horizontalCenter
                y: panel.isOpeningPacks ? 84 : packsWall.frontCenter - height / 2
                face: panel.isOpeningPacks ? Style.stone : Style.tyrian
                text: panel.isOpeningPacks ? panel.buyMoreText : panel.openPacksText
                bubble: panel.isOpeningPacks ? "" : panel.packsHeld
                onClicked: panel.isOpeningPacks = !panel.isOpeningPacks
            }
        }
    }

    Component {  // a bay with a panel of its own
        id: panelBay
        Bay {
            id: wall
            Item {
                objectName: "panelInBay"
                anchors.fill: parent
                readonly property real shelf: wall.shelf
                readonly property real frontCenter: wall.frontCenter
            }
        }
    }
    Item { objectName: "subPnlCardPacks"; anchors.fill: strip; visible: panel.isPacksPage }
    Item { objectName: "purchase"; z: 2; anchors.fill: parent }
}
