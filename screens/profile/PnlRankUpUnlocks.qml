import QtQuick
import Rome

// The player's new rank with its gifts, before a rising sun and falling petals. A tap beside the new researches
// closes the panel.
PanelFrame {
    id: panel

    property int rank
    property var prizes: []  // the gifts: [{ sprite, name, count }]
    property int numResearches  // number of researches that the rank opens

    readonly property bool isCompact: height < 1020  // the panel would be higher than the window

    w: 1120
    h: !numResearches ? 250
        : isCompact ? 460
        : 560
    shade: 0.72
    offset: Qt.point(0, isCompact ? 104 : 220)

    Item {  // the picture above the panel's frame
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.top; bottomMargin: 64 }
        width: panel.w
        height: 780  // high enough for the rays to fade out
        scale: panel.isCompact ? 0.5 : 1
        transformOrigin: Item.Bottom
        clip: true

        Rays { objectName: "glow3"; anchors.centerIn: medallion; size: 1100 }
        Rays { objectName: "glow2"; anchors.centerIn: medallion; size: 820; spin: -1 }
        Icon {
            anchors.centerIn: medallion
            sprite: "Ornaments/light"
            soft: true
            size: 620
            opacity: 0.8
        }

        Item {
            id: medallion
            objectName: "imgRankIcon"
            anchors {
                horizontalCenter: parent.horizontalCenter
                bottom: parent.bottom
                bottomMargin: 40
            }
            width: 420
            height: 340
            RankEmblem {
                anchors { centerIn: parent; verticalCenterOffset: 30 }
                width: 460
                height: 460
                rank: panel.rank
                showsPlate: false
                light: "#ffd777"
            }
            Disc {
                anchors.centerIn: parent
                size: 260
                rim: 12
                GoldLine { anchors.margins: 24; radius: width / 2; border.width: 2; opacity: 0.5 }
                Carved {
                    objectName: "txtRankNumber"
                    anchors.centerIn: parent
                    width: 190
                    horizontalAlignment: Text.AlignHCenter
                    markup: panel.rank
                    color: Style.gold
                    font.pixelSize: 140
                    fontSizeMode: Text.HorizontalFit
                    style: Text.Raised
                }
            }
        }
    }

    Row {
        objectName: "commodityItems"
        anchors.horizontalCenter: parent.horizontalCenter
        y: 10
        Repeater {
            model: panel.prizes
            Column {
                id: prize
                required property var modelData
                width: 204
                spacing: 2
                Amount {
                    anchors.horizontalCenter: parent.horizontalCenter
                    sprite: prize.modelData.sprite
                    size: 72
                    markup: prize.modelData.count
                    textSize: Style.large
                }
                Label {
                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    fontSizeMode: Text.HorizontalFit
                    markup: prize.modelData.name
                    color: Style.inkSoft
                    font.pixelSize: Style.small
                }
            }
        }
    }
    Row {
        visible: panel.numResearches
        anchors.horizontalCenter: parent.horizontalCenter
        y: 146
        spacing: 24
        component Rule: Hairline { anchors.verticalCenter: parent.verticalCenter; width: 260; height: 2 }
        Rule {}
        Strong { objectName: "txtUnlocked"; color: Style.tyrian }
        Rule {}
    }
    AlbumFlow {
        objectName: "researchItems"
        visible: panel.numResearches
        anchors {
            horizontalCenter: parent.horizontalCenter
            bottom: parent.bottom
            bottomMargin: -10
        }
        width: panel.numResearches === 2 ? 480 : 780  // two stand closer together
        size: panel.isCompact ? 108 : 190
    }

    Item {  // falling petals, behind the panel's frame
        id: sky
        parent: panel.children[0]  // the panel's mask, which darkens the screen
        anchors.fill: parent
        Repeater {
            model: 44
            Icon {
                id: petal
                required property int index
                // The remainders of these products are spread evenly and look random.
                readonly property real chance: (index * 0.618) % 1
                property real fallen  // 0 = top of the sky, 0.5 = half-way down, 1 = top again
                x: sky.width * ((index * 0.377) % 1)
                y: (fallen % 1) * (sky.height + 100) - 50
                sprite: "Ornaments/petal"
                size: 20 + 18 * chance
                NumberAnimation on fallen {
                    from: (petal.index * 0.73) % 1
                    to: from + 1
                    duration: 9000 + 6000 * petal.chance
                    loops: Animation.Infinite
                }
                NumberAnimation on rotation {
                    from: 360 * petal.chance
                    to: from + 360
                    duration: 5000 + 4000 * petal.chance
                    loops: Animation.Infinite
                }
            }
        }
    }
}
