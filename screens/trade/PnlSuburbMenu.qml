import QtQuick
import Rome

// The player's cities, each with its legion. Cities that can be founded have a button for it.
PanelFrame {
    id: panel

    property bool isDonating  // the relocation fund is open, in place of the page
    property bool hasFund: true  // shows the button for the relocation fund
    property string newcomerAdvice  // advice for a newcomer, below the only city
    property bool canMigrate  // the player can move to Italy
    property string locateHint
    property string lootHint
    property bool hasLoot: true  // shows the buttons for the table of loot
    property bool isLootOpen  // the table of loot is open, in place of the page
    property bool showsPermissions  // the planning permissions instead of the cities
    readonly property bool showsCities: !showsPermissions && !isDonating && !isLootOpen

    w: 1700
    h: Math.max(616, Math.min(850, maxHeight))  // the same on both tabs

    CountedTabs { id: tabs; objectName: "TabSystem"; width: 860 }
    Balance { objectName: "txtUrbanPoints"; y: 8; sprite: "IcnRelocationPoints" }
    Sheet {
        anchors {
            fill: parent
            topMargin: tabs.height
            bottomMargin: panel.showsCities && panel.hasFund ? 96 : 0
        }
        Rows {
            id: list
            objectName: "overview"
            visible: panel.showsCities
            anchors { fill: parent; margins: 1 }
            delegate: Item {
                id: line
                required property int index
                required property var modelData
                width: list.rowWidth
                height: Math.max(118, Math.min(146, list.height / Math.max(1, list.count)))
                RowGround { anchors.fill: parent; striped: line.index % 2 }
                Item {
                    x: 26
                    width: 150
                    height: parent.height
                    Icon {
                        anchors { centerIn: parent; verticalCenterOffset: -6 }
                        sprite: line.modelData.sprite
                        tint: "#c0ae8e"
                        size: Math.min(142, line.height - 2) * (line.modelData.isFounded ? 1 : 0.5)
                    }
                    Tag {
                        anchors {
                            horizontalCenter: parent.horizontalCenter
                            bottom: parent.bottom
                            bottomMargin: 8
                        }
                        face: line.modelData.isHere ? Style.laurel : Style.dusk
                        markup: line.modelData.numeral
                    }
                }
                Column {
                    x: 204
                    width: 390
                    anchors.verticalCenter: parent.verticalCenter
                    spacing: 2
                    Strong {
                        width: parent.width
                        elide: Text.ElideRight
                        markup: line.modelData.name
                        color: line.modelData.isFounded ? Style.tyrian : Style.inkSoft
                        font.pixelSize: Style.heading
                    }
                    Label { markup: line.modelData.region; color: Style.inkSoft }
                }
                Button {
                    objectName: "btnView"
                    visible: line.modelData.canView
                    x: 610
                    anchors.verticalCenter: parent.verticalCenter
                    width: 190
                    face: Style.stone
                    sprite: "IcnCityview"
                    text: line.modelData.viewText
                    onClicked: list.act(line.index, "view")
                }
                Button {
                    objectName: "btnGoToEmpireMapToFound"
                    visible: line.modelData.canFound
                    anchors {
                        right: parent.right
                        rightMargin: 26
                        verticalCenter: parent.verticalCenter
                    }
                    width: 330
                    face: Style.laurel
                    sprite: "IcnForum"
                    text: line.modelData.foundText
                    onClicked: list.act(line.index, "found")
                }
                Hairline {
                    visible: line.modelData.isFounded
                    x: 836
                    y: 24
                    width: Style.hair
                    height: parent.height - 48
                    opacity: 0.5
                }
                Column {  // the way to Italy, for newcomers
                    visible: line.modelData.progress >= 0
                    x: 870
                    width: parent.width - x - 40
                    anchors.verticalCenter: parent.verticalCenter
                    spacing: Style.gap
                    Label { markup: line.modelData.points }
                    Progress {
                        width: parent.width
                        fill: line.modelData.progress
                        face: fill >= 1 ? Style.laurel
                            : fill > 0.25 ? Style.gold
                            : Style.clay
                    }
                }
                Row {
                    visible: line.modelData.isFounded && line.modelData.progress < 0
                    x: 870
                    height: parent.height
                    spacing: 18
                    Icon {
                        sprite: line.modelData.legionSprite
                        tint: Style.tyrian
                        size: 64
                        anchors.verticalCenter: parent.verticalCenter
                    }
                    Column {
                        anchors.verticalCenter: parent.verticalCenter
                        Strong { visible: markup; markup: line.modelData.legion }
                        Label { markup: line.modelData.legionPlace; color: Style.inkSoft }
                    }
                }
                Row {
                    visible: line.modelData.legionID >= 0
                    anchors {
                        right: parent.right
                        rightMargin: 30
                        verticalCenter: parent.verticalCenter
                    }
                    spacing: 16
                    Medal {
                        objectName: "btnLocate"
                        size: Style.touch
                        face: Style.dusk
                        sprite: "IcnLocateLegion"
                        hint: panel.locateHint
                        onClicked: list.act(line.index, "locate")
                    }
                    Medal {
                        objectName: "btnLootTable"
                        visible: panel.hasLoot
                        size: Style.touch
                        face: Style.dusk
                        sprite: "icnChest"
                        hint: panel.lootHint
                        onClicked: list.act(line.index, "loot")
                    }
                }
            }
        }
        Column {
            visible: panel.newcomerAdvice && list.visible
            anchors { centerIn: parent; verticalCenterOffset: 59 }  // in the room below the newcomer's only city
            spacing: 26
            Centred {
                width: 900
                lineHeight: 1.2
                markup: panel.newcomerAdvice
                color: Style.inkSoft
            }
            Button {
                objectName: "btnToItaly"
                visible: panel.canMigrate
                anchors.horizontalCenter: parent.horizontalCenter
                face: Style.laurel
            }
        }
        Item { objectName: "permissions"; visible: panel.showsPermissions; anchors.fill: parent }
        Item {
            objectName: "loot"
            visible: panel.isLootOpen
            anchors { fill: parent; margins: 28 }
        }
        Item {
            objectName: "donate"
            visible: panel.isDonating
            anchors { fill: parent; margins: 28 }
        }
    }
    Button {
        objectName: "btnRelocationFund"
        visible: panel.hasFund && panel.showsCities
        anchors { left: parent.left; bottom: parent.bottom }
        face: Style.stone
        sprite: "resource_icon_coin"
    }
}
