import QtQuick
import Rome

// The building and its state on the left, its pages on the right, the buttons below.
PanelFrame {
    id: panel

    property string picture
    property string level
    property string information
    property var conditions: []
    property bool hasUpgrade: true  // true at first, as for most buildings, so that the panel doesn't change its width
    readonly property bool hasMore: strip.tabs.length  // other pages than the figures
    property bool showsFigures: true  // otherwise another page
    property bool hasButtons: true  // buttons below; pages from other folders of screens/ have their own
    readonly property bool hasRight: hasMore || hasUpgrade || info.neededHeight > 0  // false for many buildings
    // Margins, tabs, figures and upgrade
    readonly property real rightHeight: 44 + (hasMore ? 66 : 0) + info.neededHeight + upgrade.height

    w: hasRight ? 1560 : 680
    // As high as the longer side needs, within the screen.
    readonly property real fixedHeight: 64 + 40 + 92  // of heading, margins and buttons
    readonly property real leastHeight: hasMore ? 860  // with tabs
        : hasRight ? 720  // with figures or an upgrade, but no tabs
        : 600
    readonly property real neededHeight: Math.max(
        leastHeight,
        Math.min(940, fixedHeight + Math.max(facts.y + facts.contentHeight, rightHeight))
    )
    // In a low window the left side and all but three figures scroll. If the rest doesn't fit either, the whole panel
    // is drawn smaller.
    readonly property real scrolledHeight: Style.isLow ? Math.max(0, info.neededHeight - 200) : 0
    h: Math.min(
        neededHeight,
        Math.max(600, maxHeight, hasRight ? fixedHeight + rightHeight - scrolledHeight : 0)
    )
    title: " "  // keeps room for the heading, which is set later

    Item {
        id: left
        width: panel.hasRight ? 420 : parent.width
        anchors { top: parent.top; bottom: buttons.top; bottomMargin: 20 }

        Rectangle {
            id: ground
            width: parent.width
            height: Style.isLow ? 230 : 290
            border { width: 2; color: Style.bronze }
            Landscape { anchors { fill: parent; margins: 2 } }
            Image {  // the building's shadow
                source: "image://stone/halo"
                width: house.paintedWidth * 1.15
                height: house.paintedWidth * 0.42
                anchors {
                    horizontalCenter: parent.horizontalCenter
                    bottom: parent.bottom
                    bottomMargin: (ground.height - house.paintedHeight) / 2 - height * 0.18
                }
                opacity: 0.35
            }
            Image {
                id: house
                objectName: "imgBuilding"
                // The picture is the map's sprite, which would blur if it was stretched further.
                readonly property real maxScale: 1.8 / Style.density
                anchors.centerIn: parent
                width: Math.min(parent.width - 28, sourceSize.width * maxScale)
                height: Math.min(parent.height - 28, sourceSize.height * maxScale)
                source: panel.picture
                fillMode: Image.PreserveAspectFit
                mipmap: true
            }
        }
        Strong {
            id: level
            y: ground.height + 12
            width: parent.width
            height: panel.level ? 44 : 0
            visible: markup
            markup: panel.level
            color: Style.tyrian
            horizontalAlignment: Text.AlignHCenter
        }
        Scroll {
            id: facts
            y: level.y + level.height + 6
            width: parent.width + Style.rail
            height: parent.height - y
            spacing: 14
            Paragraph { visible: markup; markup: panel.information; lineHeight: 0.95 }
            Column {  // without gaps, as lines separate the conditions
                width: parent.width
                Repeater {
                    model: panel.conditions
                    Item {
                        id: condition
                        required property var modelData
                        width: parent?.width ?? 0
                        height: texts.height + 20
                        Hairline {}
                        Icon {
                            x: 6
                            y: 12
                            sprite: condition.modelData.sprite
                            size: 42
                            tint: Style.clay
                        }
                        Column {
                            id: texts
                            x: 62
                            y: 10
                            width: parent.width - 112
                            Strong {
                                width: parent.width
                                height: 44
                                markup: condition.modelData.title
                                color: condition.modelData.isMet ? Style.ink : Style.clay
                                font.pixelSize: Style.body
                                elide: Text.ElideRight
                            }
                            Paragraph {
                                width: parent.width + 40
                                visible: markup
                                markup: condition.modelData.help
                                color: Style.inkSoft
                                font.pixelSize: Style.small
                            }
                        }
                        Icon {
                            anchors.right: parent.right
                            y: 17
                            sprite: condition.modelData.isMet ? "IcnAccept" : "IcnCancel"
                            tint: condition.modelData.isMet ? Style.laurel : Style.clay
                            size: 32
                        }
                    }
                }
            }
            Strong {
                objectName: "txtDemotion"
                width: parent.width
                visible: markup
                color: Style.clay
                wrapMode: Text.Wrap
                font.pixelSize: Style.body
            }
        }
    }

    Item {
        id: right
        visible: panel.hasRight
        anchors {
            left: left.right
            leftMargin: 34
            right: parent.right
            top: parent.top
            bottom: panel.hasButtons ? buttons.top : parent.bottom
            bottomMargin: panel.hasButtons ? 20 : 0
        }

        CountedTabs {
            id: strip
            objectName: "tabs"
            visible: panel.hasMore
            // Four tabs reach as far as the player's balances, which need space beside them.
            width: right.width - (tabs.length > 3 ? 208 : 28)
            bubbleFace: Style.urgent
        }
        Sheet {
            anchors { fill: parent; topMargin: panel.hasMore ? strip.height : 0 }
            Item {
                objectName: "pageInfo"
                visible: panel.showsFigures
                anchors { fill: parent; margins: 22 }
                Item {
                    id: info
                    objectName: "info"
                    property real neededHeight
                    property bool alarmed: strip.bubbleHops  // the figures are red while the bubble of a tab hops
                    width: parent.width
                    height: Math.min(neededHeight, parent.height - upgrade.height)
                }
                Item {
                    id: upgrade
                    objectName: "upgrade"
                    property real neededHeight
                    visible: panel.hasUpgrade
                    width: parent.width
                    height: panel.hasUpgrade ? neededHeight : 0
                    y: info.height
                }
            }
            Item { objectName: "pageMore"; visible: !panel.showsFigures; anchors { fill: parent; margins: 22 } }
        }
    }

    Item {
        id: buttons
        visible: panel.hasButtons
        width: parent.width
        height: Style.touch
        anchors.bottom: parent.bottom

        Row {
            spacing: 14
            ActionButton { objectName: "btnLocateLegion"; sprite: "IcnLocateLegion" }
            ActionButton { objectName: "btnReturnLegion"; sprite: "IcnHome" }
            ActionButton { objectName: "btnVault"; sprite: "IcnMoveToVault" }
            ActionButton { objectName: "btnOnOff" }
            ActionButton { objectName: "btnTrail"; sprite: "IcnCoverage" }
            ActionButton { objectName: "btnCards"; sprite: "IcnCards" }
            ActionButton { objectName: "btnGlory"; sprite: "IcnGlory" }
        }
        Row {
            anchors.right: parent.right
            spacing: 14
            ActionButton { objectName: "btnCancelUpgrade"; face: Style.clay; sprite: "IcnCancel" }
            ActionButton {
                objectName: "btnGoToResearch"
                face: Style.tyrian
                sprite: "IcnResearch"
            }
            ActionButton { objectName: "btnUpgrade"; face: Style.laurel; sprite: "IcnUpgrade" }
        }
    }

    component ActionButton: Button { visible: false; face: Style.stone }  // no building shows all of them
}
