import QtQuick
import Rome

// The result of a battle: the banner, the rewards, and the losses of both sides.
Item {
    id: end

    property bool isVictory
    property string emptyText  // shown in place of losses

    anchors.fill: parent

    Rectangle { anchors.fill: parent; color: Style.veil; opacity: 0.42 }
    MouseArea { anchors.fill: parent; onWheel: {} }  // keeps taps and the wheel from the field

    component Losses: Frame {
        property alias heading: title.markup
        property alias isEmpty: emptyNote.visible
        ground: "parchment"
        ornate: false
        width: 560
        height: (parent.height - 28) / 2
        Strong { id: title; x: 28; y: 20; color: Style.tyrian }
        Hairline { x: 26; y: 64; width: parent.width - 52 }
        Scroll {
            x: 22
            y: 70
            width: parent.width - 26
            height: parent.height - 84
            Flow {
                objectName: "inlay"
                property Component entry: BattleEndItem {}
                width: parent.width
                spacing: 3
            }
        }
        Label {
            id: emptyNote
            objectName: "txtNoCasualties"
            anchors.centerIn: parent
            markup: end.emptyText
            color: Style.inkSoft
        }
    }

    Item {
        id: middle
        readonly property real medalOverhang: 44 * banner.scale  // part of the medal above the banner
        anchors { centerIn: parent; verticalCenterOffset: medalOverhang / 2 }
        width: 1240
        // On phones the lists become lower and scroll, so that their letters keep their size.
        height: Math.max(520, Math.min(800, end.height - 20 - medalOverhang))
        scale: Math.min(1, (end.width - 40) / width, (end.height - 20) / (height + medalOverhang))

        Item {
            objectName: "center"
            anchors { fill: parent; topMargin: banner.height * banner.scale + (Style.isLow ? 10 : 26) }

            Frame {
                objectName: "RewardsPanel"
                property alias heading: rewards.markup
                property alias cost: spent.markup
                width: 640
                height: parent.height - (Style.isLow ? 96 : 120)
                Strong { id: rewards; x: 60; y: 30; color: Style.tyrian }
                Hairline { x: 58; y: 74; width: parent.width - 116 }
                Scroll {
                    x: 44
                    y: 82
                    width: parent.width - 66
                    height: (spent.visible ? spent.y : parent.height - 22) - y
                    spacing: 14
                    Flow {
                        id: won
                        objectName: "inlay"
                        property Component entry: BattleEndItem {}
                        width: parent.width
                        leftPadding: 14
                        topPadding: 10
                        spacing: 18
                    }
                    Centred {
                        objectName: "txtNoRewards"
                        visible: markup
                        topPadding: won.children.length ? 0 : 40
                        color: Style.inkSoft
                    }
                }
                Label {
                    id: spent
                    visible: markup
                    anchors {
                        bottom: parent.bottom
                        bottomMargin: 22
                        horizontalCenter: parent.horizontalCenter
                    }
                    color: Style.inkSoft
                }
            }
            Losses { objectName: "AttackerCasualtiesPanel"; x: 670 }
            Losses { objectName: "DefenderCasualtiesPanel"; x: 670; y: height + 28 }
            Row {
                objectName: "imgBarBottom"
                x: (640 - width) / 2
                anchors.bottom: parent.bottom
                spacing: 20
                Button {
                    objectName: "btnReplay"
                    width: 300
                    height: 84
                    face: Style.stone
                    visible: false
                }
                Button {
                    objectName: "btnReturn"
                    width: 300
                    height: 84
                    face: Style.laurel
                }
            }
        }

        Item {
            id: banner
            objectName: "imgBarTop"
            scale: Style.isLow ? 0.7 : 1
            transformOrigin: Item.Top
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top }
            width: 980
            height: 170

            Rectangle {
                anchors { fill: parent; topMargin: 46 }
                radius: 4
                gradient: Gradient {
                    orientation: Gradient.Horizontal
                    GradientStop { position: 0; color: "transparent" }
                    GradientStop { position: 0.16; color: end.isVictory ? Style.tyrian : "#4a4340" }
                    GradientStop { position: 0.84; color: end.isVictory ? Style.tyrian : "#4a4340" }
                    GradientStop { position: 1; color: "transparent" }
                }
                Repeater {
                    model: 2
                    Rectangle {
                        id: rule
                        required property int index
                        readonly property color metal: end.isVictory ? Style.gold : Style.bronze
                        x: 60
                        y: index ? 117 : 5
                        width: 860
                        height: 2
                        opacity: 0.8
                        gradient: Gradient {  // fades out at both ends, like the banner
                            orientation: Gradient.Horizontal
                            GradientStop { position: 0; color: Qt.alpha(rule.metal, 0) }
                            GradientStop { position: 0.15; color: rule.metal }
                            GradientStop { position: 0.85; color: rule.metal }
                            GradientStop { position: 1; color: Qt.alpha(rule.metal, 0) }
                        }
                    }
                }
            }
            Icon {
                x: 84
                anchors.bottom: parent.bottom
                size: 206
                sprite: "AdvisorsSheet/SoldierAdvisor" + (end.isVictory ? "-pleased" : "-worried")
            }
            Icon {
                x: parent.width - width - 96
                anchors { bottom: parent.bottom; bottomMargin: 4 }
                size: 190
                sprite: end.isVictory ? "Things/standard" : ""
            }
            Carved {
                id: outcome
                objectName: "txtHeading"
                anchors { top: parent.top; topMargin: reason.markup ? 68 : 80 }
                // Beside the centurion; a defeat has no standard, so the text is wider
                x: 266
                width: end.isVictory ? 448 : 640
                horizontalAlignment: Text.AlignHCenter
                fontSizeMode: Text.HorizontalFit
                capitals: true
                font { pixelSize: 50; letterSpacing: 5 }
                color: end.isVictory ? Style.gold : Style.ivory
                style: Text.Raised
            }
            Label {
                id: reason
                objectName: "txtSubHeading"
                anchors {
                    horizontalCenter: outcome.horizontalCenter
                    top: parent.top
                    topMargin: 124
                }
                color: Style.ivory
            }
        }
        Disc {
            objectName: "imgHeading"
            anchors {
                horizontalCenter: parent.horizontalCenter
                top: parent.top
                topMargin: -middle.medalOverhang
            }
            size: 112 * banner.scale
            face: end.isVictory ? Style.tyrian : "#5b524c"
            sprite: end.isVictory ? "Seals/Icons/Eagle" : "Seals/Icons/Helm"
            tint: end.isVictory ? Style.gold : Style.ivory
        }
    }

    // Keeps taps from the buttons until they can be seen: the player may still be placing troops.
    onVisibleChanged: if (visible) appearing.restart()
    Timer { id: appearing; interval: 1300 }
    MouseArea { anchors.fill: parent; visible: appearing.running }
}
