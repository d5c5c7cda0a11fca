import QtQuick
import Rome

// The shop: bays under one awning, side by side. Wares stand on the shelf, their prices hang from it. Tabs jump to a bay.
PanelFrame {
    id: panel

    property int page               // 0: the storefront, 1: the counter with packs, 2: the table with daily cards
    property int at                 // the bay in sight
    onAtChanged: tabs.at = at
    property var slots: []          // [{ isOpen, ready, time, price, note, locked, two, cards }]
    property string advice
    property var packs: []          // [{ name, picture, glow, price, count }]
    property int packsHeld
    property bool opens             // shows packs to open in place of those to buy
    property int buying: -1         // the pack that he looks at
    property string collect
    property string collectNow
    property string ready
    property string readyIn
    property string openOne
    property string openThree
    property string buysMore
    property string opensPacks
    signal slotTapped(int slot)
    signal packTapped(int pack)
    signal oneOpened(int pack)
    signal threeOpened(int pack)

    readonly property bool low: height < 760     // a phone: no shopkeeper, and less air
    readonly property real shelf: low ? 410 : 462  // where wares stand

    w: Math.min(1820, width - 48); h: low ? 700 : 812

    CountedTabs { id: tabs; objectName: "imgNavigationBar"; visible: !panel.page; x: 14; z: 1; width: parent.width - 300 }
    Plate {
        z: 3
        anchors { right: parent.right; rightMargin: 40 }
        width: balance.width + 24; height: 54; radius: 27
        face: Style.dusk
        Counter { id: balance; objectName: "vavurodCont"; anchors.centerIn: parent; sprite: "vevovo_coing_front" }
    }

    ListView {
        id: strip
        anchors { fill: parent; topMargin: 66 }
        visible: panel.page !== 1
        interactive: !panel.page
        clip: true
        orientation: ListView.Horizontal
        snapMode: ListView.SnapToItem
        boundsBehavior: Flickable.StopAtBounds
        highlightRangeMode: ListView.StrictlyEnforceRange
        highlightMoveDuration: 300
        currentIndex: panel.at
        onCurrentIndexChanged: panel.at = currentIndex
        cacheBuffer: 8000
        model: [registerBay, dailyBay, packsBay, aureiBay, inviteBay]
        delegate: Loader { required property var modelData; width: strip.width; height: strip.height; sourceComponent: modelData }
    }

    component Bay: ShopWall { shelf: panel.shelf }

    Component {
        id: dailyBay
        Bay {
            Row {
                id: row
                objectName: "horizDailyCards"
                x: (parent.width - width - (keeper.visible ? keeper.width + 40 : 0)) / 2
                spacing: 22
                Repeater {
                    model: panel.slots.length
                    DailyCardSlot {
                        what: panel.slots[index] ?? {}
                        implicitHeight: strip.height
                        shelf: panel.shelf; low: panel.low; collect: panel.page ? panel.collectNow : panel.collect
                        onTable: panel.page === 2; readyIn: panel.readyIn; ready: panel.ready
                        onTapped: panel.slotTapped(index)
                    }
                }
            }
            Item {  // the shopkeeper stands behind his counter
                id: keeper
                visible: !panel.low && panel.advice && !panel.page
                objectName: "advisor"
                anchors.left: row.right; anchors.leftMargin: 30
                width: 330; height: panel.shelf
                Rectangle {  // before a curtain, for her veil is white
                    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
                    width: 212; height: 196; radius: 106
                    gradient: Gradient { GradientStop { position: 0; color: "#8c4a72" } GradientStop { position: 1; color: "#5a1f45" } }
                    border { width: 4; color: Style.bronze }
                    Rectangle { anchors { left: parent.left; right: parent.right; bottom: parent.bottom } height: parent.height / 2; color: "#5a1f45"; border { width: 4; color: Style.bronze } }
                    Rectangle { x: 4; width: parent.width - 8; y: parent.height / 2 - 4; height: 10; color: "#723359" }
                }
                Icon { anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom } sprite: "AdvisorsSheet/WomanAdvisor"; size: 190 }
                Rectangle {
                    anchors { bottom: parent.bottom; bottomMargin: 204 }
                    width: parent.width; height: said.height + 32
                    radius: 8
                    color: Style.paper
                    border { width: 2; color: Style.bronze }
                    Rectangle { anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.bottom } width: 20; height: 20; rotation: 45; color: Style.paper; border { width: 2; color: Style.bronze } }
                    Rectangle { anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 2 } width: 40; height: 14; color: Style.paper }
                    Label { id: said; x: 18; y: 16; width: parent.width - 36; wrapMode: Text.Wrap; markup: panel.advice; font.pixelSize: Style.small }
                }
            }
        }
    }

    Component {
        id: packsBay
        Bay {
            Row {
                objectName: "horizCardPacks"
                anchors.horizontalCenter: parent.horizontalCenter
                y: panel.shelf - height + 2
                spacing: panel.low ? 12 : 30
                Repeater {
                    model: panel.packs.length
                    Item {
                        id: place
                        required property int index
                        readonly property var what: panel.packs[index] ?? {}
                        width: tile.width; height: 340
                        CardPackButtonObject {
                            id: tile
                            anchors.bottom: parent.bottom
                            implicitWidth: panel.low ? 212 : 236
                            opacity: panel.opens && !place.what.count ? 0.45 : 1
                            picture: place.what.picture ?? ""; name: place.what.name ?? ""; glow: place.what.glow ?? "white"
                            price: panel.opens ? "" : place.what.price ?? ""; count: place.what.count ?? 0
                            onClicked: panel.packTapped(place.index)
                        }
                        Column {  // on the shelf's edge
                            visible: panel.opens && place.what.count > 0
                            y: parent.height + 12; width: parent.width
                            spacing: 10
                            Button { width: parent.width; face: Style.laurel; text: panel.openOne; onClicked: panel.oneOpened(place.index) }
                            Button { width: parent.width; face: Style.stone; text: panel.openThree; enabled: place.what.count > 2; onClicked: panel.threeOpened(place.index) }
                        }
                    }
                }
            }
            Button {
                objectName: "btnOpenCardPacks"
                visible: panel.packsHeld > 0
                anchors.horizontalCenter: parent.horizontalCenter
                y: panel.opens ? 84 : panel.shelf + 26 + (parent.height - panel.shelf - 26 - height) / 2
                face: panel.opens ? Style.stone : Style.tyrian
                text: panel.opens ? panel.buysMore : panel.opensPacks; bubble: panel.opens ? "" : panel.packsHeld
                onClicked: panel.opens = !panel.opens
            }
        }
    }
    Item { objectName: "subPnlCardPacks"; anchors.fill: strip; visible: panel.page === 1 }

    // Bays of their own: what fills them stands here until its wall is up.
    component Guest: Item {
        property Item place
        onPlaceChanged: if (place) { parent = place; anchors.fill = place }
    }
    Guest { id: register; objectName: "registerPlace" }
    Guest { id: aurei; objectName: "vavurodPlace" }
    Guest { id: invite; objectName: "invitePlace" }
    Component { id: registerBay; Bay { Item { anchors.fill: parent; Component.onCompleted: register.place = this } } }
    Component { id: aureiBay; Bay { Item { anchors.fill: parent; Component.onCompleted: aurei.place = this } } }
    Component { id: inviteBay; Bay { Item { anchors.fill: parent; Component.onCompleted: invite.place = this } } }

    Item {  // how many of them?
        objectName: "PurchasePacks"
        readonly property var what: panel.packs[panel.buying] ?? {}
        visible: panel.buying >= 0
        z: 2
        anchors { fill: parent; margins: -34; topMargin: -58 }
        MouseArea { anchors.fill: parent; onClicked: panel.buying = -1; Rectangle { anchors.fill: parent; color: "#1a0a10"; opacity: 0.6 } }
        MouseArea {
            anchors.centerIn: parent
            width: 1240; height: 650
            Frame { anchors.fill: parent }
            CardPackButtonObject {
                id: offered
                x: 56; anchors.verticalCenter: parent.verticalCenter
                implicitWidth: 300
                readonly property var what: parent.parent.what
                picture: what.picture ?? ""; name: what.name ?? ""; glow: what.glow ?? "white"; count: what.count ?? 0
            }
            Column {
                anchors { left: offered.right; leftMargin: 56; right: parent.right; rightMargin: 56; verticalCenter: parent.verticalCenter }
                spacing: 22
                Strong { objectName: "txtHeading"; color: Style.tyrian; font.pixelSize: Style.heading }
                Label { objectName: "txtSubHeading"; width: parent.width; wrapMode: Text.Wrap }
                Rectangle { width: parent.width; height: Style.hair; color: Style.bronze; opacity: 0.6 }
                Item {
                    width: parent.width; height: 36
                    Strong { objectName: "txt1"; font.pixelSize: Style.body }
                    Label { objectName: "txtEach"; anchors.right: parent.right; color: Style.inkSoft }
                }
                LimitStepper { jumps: [10, 100] }
                Facts { objectName: "txtChange"; width: parent.width }
                PriceButton { objectName: "btnBuy"; anchors.right: parent.right; width: 400 }
            }
            Medal { objectName: "btnClose"; anchors { horizontalCenter: parent.right; verticalCenter: parent.top; horizontalCenterOffset: -16; verticalCenterOffset: 16 } size: 76; sprite: "IcnCancel"; onClicked: panel.buying = -1 }
        }
    }
}
