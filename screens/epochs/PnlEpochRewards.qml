import QtQuick
import Rome

// The prizes of an epoch in three views: the places of the gods' houses, the bundles for a place, and the contents of a
// bundle.
PanelFrame {
    id: panel

    property string view  // tiers, bundles or contents (of a bundle)
    property var tiers: []  // from gold to stone: { name, gods, isOpen, isEarned }
    property string tierText
    property var bundles: []  // [{ text, packs, cards, smallThings }]
    property string viewBundleText  // text of the button that opens a bundle
    property var contents: []  // the prizes of the open bundle
    signal tierTapped(int tier)
    signal bundleTapped(int bundle)

    w: Math.min(1640, maxWidth)
    h: Math.min(940, maxHeight)

    Item {
        visible: panel.view === "tiers"
        anchors.fill: parent
        Row {
            id: pillars
            anchors { right: parent.right; rightMargin: 10; bottom: parent.bottom }
            spacing: 40
            transformOrigin: Item.BottomRight
            // Shrinks the pillars and statues until there is room for the advisor's text beside them.
            scale: Math.min(1, (parent.width - 560) / Math.max(1, width), parent.height / 830)
            Repeater {
                model: panel.tiers
                EpochsScreenPillarObject {
                    id: pillar
                    required property int index
                    required property var modelData
                    anchors.bottom: parent?.bottom
                    width: 210
                    god: modelData.gods.length === 1 ? modelData.gods[0] : Gods.none
                    colour: ["Yellow", "Blank", "Orange", "Blank"][index]  // gold, silver, bronze, stone
                    shaftHeight: [290, 210, 140, 80][index]
                    numRings: 4 - index
                    statueHeight: modelData.gods.length === 1 ? 240 : 0
                    Row {
                        anchors {
                            horizontalCenter: parent.horizontalCenter
                            bottom: pillar.capital.top
                            bottomMargin: 6
                        }
                        visible: pillar.modelData.gods.length > 1
                        spacing: 4
                        Repeater {
                            model: pillar.modelData.gods
                            GodBanner {
                                required property int modelData
                                god: modelData
                                width: 50
                            }
                        }
                    }
                    Button {
                        worksAfterWorldEnd: true
                        anchors {
                            horizontalCenter: parent.horizontalCenter
                            verticalCenter: pillar.capital.top
                            verticalCenterOffset: pillar.capitalHeight * 0.64
                        }
                        width: 172
                        height: 76
                        text: pillar.modelData.name
                        enabled: pillar.modelData.isOpen
                        bubble: pillar.modelData.isEarned ? "!" : ""
                        onClicked: panel.tierTapped(pillar.index)
                    }
                }
            }
        }
        Advisor {
            objectName: "advisor"
            anchors {
                left: parent.left
                right: parent.right
                rightMargin: 40 + pillars.width * pillars.scale
                bottom: parent.bottom
            }
        }
    }

    Item {
        visible: panel.view === "bundles"
        anchors.fill: parent
        Rays { anchors.centerIn: album; size: 900; opacity: 0.8 }
        Label {
            id: tierDescription
            anchors.horizontalCenter: parent.horizontalCenter
            markup: panel.tierText
            color: Style.inkSoft
        }
        AlbumFlow {
            id: album
            objectName: "transBundles"
            anchors { left: parent.left; right: parent.right; top: tierDescription.bottom; topMargin: 20 }
            size: Math.min(540, parent.height - 250)
            items: panel.bundles
            drawing: bundlePicture
        }
        Row {
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
            spacing: 20
            readonly property bool worksAfterWorldEnd: true
            Arrow {
                anchors.verticalCenter: parent.verticalCenter
                size: 64
                iconAngle: 180
                enabled: album.count > 1
                onClicked: album.decrementCurrentIndex()
            }
            Button {
                objectName: "btnViewPrizeBundle"
                width: 320
                text: panel.viewBundleText
                onClicked: panel.bundleTapped(album.selectedIndex)
            }
            Arrow {
                anchors.verticalCenter: parent.verticalCenter
                size: 64
                enabled: album.count > 1
                onClicked: album.incrementCurrentIndex()
            }
        }
    }
    Component {  // the picture of a bundle: packs behind, cards in the middle, small things in front
        id: bundlePicture
        Item {
            id: scene
            readonly property var record: parent.record
            readonly property real unit: width / 540  // the picture is drawn 540 units wide
            readonly property var packs: record.packs ?? []
            readonly property var cards: record.cards ?? []
            // Returns how far a pack stands to the right of the middle, from -0.5 to 0.5.
            function offsetOf(pack) { return packs.length > 1 ? pack / (packs.length - 1) - 0.5 : 0 }
            // Without packs and cards, the small things are larger.
            readonly property bool hasOnlySmallThings: !packs.length && !cards.length
            Repeater {
                model: scene.packs
                Icon {
                    required property int index
                    required property string modelData
                    x: (150 + 220 * scene.offsetOf(index)) * scene.unit
                    y: (scene.cards.length ? 20 : 90) * scene.unit
                    size: 240 * scene.unit
                    rotation: 16 * scene.offsetOf(index)
                    sprite: modelData
                }
            }
            Repeater {
                model: scene.cards
                StoreCard {
                    required property int index
                    required property var modelData
                    x: (60 + 126 * index) * scene.unit
                    y: (index === 1 ? 166 : 186) * scene.unit
                    z: index === 1 ? 1 : 0
                    size: 166 * scene.unit
                    rotation: 11 * (index - 1)
                    record: modelData
                }
            }
            Row {
                anchors {
                    horizontalCenter: parent.horizontalCenter
                    bottom: parent.bottom
                    bottomMargin: (scene.hasOnlySmallThings ? 150 : 14) * scene.unit
                }
                z: 2
                spacing: 26 * scene.unit
                Repeater {
                    model: scene.record.smallThings ?? []
                    Icon {
                        required property string modelData
                        size: (scene.hasOnlySmallThings ? 210 : 124) * scene.unit
                        sprite: modelData
                    }
                }
            }
        }
    }

    Item {
        visible: panel.view === "contents"
        anchors.fill: parent
        Rays { anchors.centerIn: prizes; size: 1200; opacity: 0.8 }
        Row {
            id: prizes
            anchors { centerIn: parent; verticalCenterOffset: -50 }
            scale: Math.min(1.12, (parent.width - 20) / Math.max(1, width))
            spacing: 34
            Repeater {
                model: panel.contents
                Prize {
                    required property var modelData
                    y: (prizes.height - height) / 2
                    record: modelData
                }
            }
        }
        Button {
            objectName: "btnClaimBundle"
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
            width: 340
            face: Style.laurel
        }
    }
}
