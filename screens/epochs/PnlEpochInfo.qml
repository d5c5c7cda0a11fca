import QtQuick
import Rome

// Explains the world's epoch. A button opens a table of all epochs, in which the current one is marked.
PanelFrame {
    id: panel

    property bool isTableShown
    property int epoch: 1  // from 1 on
    property color colour: "#fff"  // of the leading house
    property color textColour: "#000"
    property string message
    property var multipliers: []  // [{ name, sprite, factors }]; factors: a text for each epoch
    property string newLootLabel
    property var newLoot: []  // for each epoch { goods, names }: the goods that it adds

    w: isTableShown ? 1560 : 940
    h: isTableShown ? Math.min(860, maxHeight) : 540

    Item {
        visible: !panel.isTableShown
        anchors.fill: parent
        EpochCloth {
            id: cloth
            epoch: panel.epoch
            tint: panel.colour
            textColour: panel.textColour
        }
        Paragraph {
            objectName: "txt"
            anchors {
                left: cloth.right
                right: parent.right
                top: parent.top
                bottom: race.top
                margins: 16
                leftMargin: 32
                rightMargin: 8
            }
            markup: panel.message
            font.pixelSize: Style.title
            fontSizeMode: Text.Fit
        }
        Button {
            id: race
            objectName: "btnRace"
            worksAfterWorldEnd: true
            anchors { left: cloth.right; leftMargin: 32; bottom: parent.bottom }
            face: Style.stone
            sprite: "IcnGlory"
        }
        Medal {
            objectName: "btnInfoRound"
            worksAfterWorldEnd: true
            anchors { right: parent.right; bottom: parent.bottom }
            sprite: "IcnInfo"
            face: Style.dusk
        }
    }

    Sheet {
        id: sheet
        visible: panel.isTableShown
        anchors.fill: parent
        readonly property int numEpochs: panel.newLoot.length
        readonly property real nameWidth: 400
        readonly property real columnWidth: (width - nameWidth) / Math.max(1, numEpochs)
        readonly property real numeralsHeight: 60
        readonly property real lootHeight: 70
        readonly property real rowHeight: (height - numeralsHeight - lootHeight) / Math.max(1, panel.multipliers.length)

        Rectangle {
            x: sheet.nameWidth + (panel.epoch - 1) * sheet.columnWidth
            width: sheet.columnWidth
            height: parent.height
            color: Style.tyrian
        }
        Row {
            x: sheet.nameWidth
            Repeater {
                model: sheet.numEpochs
                Carved {
                    required property int index
                    width: sheet.columnWidth
                    height: sheet.numeralsHeight
                    horizontalAlignment: Text.AlignHCenter
                    markup: Rich.roman(index + 1)
                    color: index + 1 === panel.epoch ? Style.gold : Style.tyrian
                }
            }
        }
        Column {
            y: sheet.numeralsHeight
            Repeater {
                model: panel.multipliers
                Rectangle {
                    id: multiplier
                    required property int index
                    required property var modelData
                    width: sheet.width
                    height: sheet.rowHeight
                    color: index % 2 ? Style.stripe : "transparent"
                    Icon {
                        x: 20
                        anchors.verticalCenter: parent.verticalCenter
                        sprite: multiplier.modelData.sprite
                        tint: Style.tyrian
                        size: 36
                    }
                    Label {
                        x: 72
                        width: sheet.nameWidth - 84
                        height: parent.height
                        fontSizeMode: Text.HorizontalFit
                        markup: multiplier.modelData.name
                    }
                    Row {
                        x: sheet.nameWidth
                        Repeater {
                            model: multiplier.modelData.factors
                            Strong {
                                required property int index
                                required property string modelData
                                readonly property bool isCurrent: index + 1 === panel.epoch
                                readonly property bool hasEffect: modelData !== "1"
                                width: sheet.columnWidth
                                height: sheet.rowHeight
                                horizontalAlignment: Text.AlignHCenter
                                markup: "x" + modelData
                                color: isCurrent && hasEffect ? Style.ivory
                                    : isCurrent ? "#c79ab3"
                                    : hasEffect ? Style.ink
                                    : Style.inkDisabled
                                font {
                                    pixelSize: Style.body
                                    weight: hasEffect ? Font.DemiBold : Font.Normal
                                }
                            }
                        }
                    }
                }
            }
        }
        Row {
            anchors.bottom: parent.bottom
            Label {
                width: sheet.nameWidth
                height: sheet.lootHeight
                leftPadding: 72
                markup: panel.newLootLabel
                Icon {
                    x: 20
                    anchors.verticalCenter: parent.verticalCenter
                    sprite: "IcnCargo"
                    tint: Style.tyrian
                    size: 36
                }
            }
            Repeater {
                model: panel.newLoot
                Item {
                    id: cell
                    required property int index
                    required property var modelData
                    width: sheet.columnWidth
                    height: sheet.lootHeight
                    Strong {
                        anchors.centerIn: parent
                        visible: !cell.modelData.goods.length
                        markup: "-"
                        color: Style.inkDisabled
                    }
                    Row {
                        anchors.centerIn: parent
                        spacing: cell.modelData.goods.length > 3 ? -6 : 2
                        Repeater {
                            model: cell.modelData.goods
                            Icon { required property string modelData; size: 42; sprite: modelData }
                        }
                    }
                    Hint { text: cell.modelData.names }
                }
            }
        }
    }
}
