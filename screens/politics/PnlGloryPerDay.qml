import QtQuick
import Rome

// A table of the daily glory of each kind of place, with a line for each region of the empire. The player's own
// city stands out.
PanelFrame {
    id: panel

    property var places: []  // [{ sprite, name }]; the player's own city comes first
    property var regions: []  // a list for each region: its name, then the glory of each place
    property string noneText  // text where a region has no such place
    readonly property real nameWidth: 250  // width of the column with the regions' names
    readonly property real columnWidth: (table.width - nameWidth) / Math.max(1, places.length)

    w: 1420
    h: 720

    Sheet {
        id: table
        objectName: "table"
        anchors { fill: parent; topMargin: 4 }

        Rectangle {  // the column of the player's own city
            x: panel.nameWidth
            y: 1
            width: panel.columnWidth
            height: parent.height - 2
            color: Style.ownGround
        }
        Row {
            id: header
            x: panel.nameWidth
            y: 16
            Repeater {
                model: panel.places
                Column {
                    required property int index
                    required property var modelData
                    width: panel.columnWidth
                    Icon {
                        anchors.horizontalCenter: parent.horizontalCenter
                        size: 104
                        sprite: parent.modelData.sprite
                    }
                    Strong {
                        x: 8
                        width: parent.width - 16
                        height: 52
                        horizontalAlignment: Text.AlignHCenter
                        wrapMode: Text.WordWrap
                        fontSizeMode: Text.Fit
                        lineHeight: 0.85
                        markup: parent.modelData.name
                        color: parent.index ? Style.ink : Style.tyrian
                        font.pixelSize: Style.small
                    }
                }
            }
        }
        Column {
            id: rows
            anchors {
                left: parent.left
                right: parent.right
                top: header.bottom
                topMargin: 8
                bottom: parent.bottom
                margins: 1
            }
            Repeater {
                model: panel.regions
                Rectangle {
                    id: region
                    required property int index
                    required property var modelData
                    width: rows.width
                    height: rows.height / panel.regions.length
                    color: index % 2 ? Style.stripe : "transparent"
                    Hairline {}
                    Row {
                        anchors.fill: parent
                        Repeater {
                            model: region.modelData
                            Strong {
                                required property int index
                                required property var modelData
                                readonly property bool isNone: !modelData
                                width: index ? panel.columnWidth : panel.nameWidth
                                height: region.height
                                leftPadding: index ? 0 : 24
                                rightPadding: index ? 0 : 8
                                wrapMode: index ? Text.NoWrap : Text.WordWrap
                                fontSizeMode: Text.Fit
                                lineHeight: 0.85
                                horizontalAlignment: index ? Text.AlignHCenter : Text.AlignLeft
                                markup: isNone ? panel.noneText : modelData
                                color: isNone ? Style.inkDisabled
                                    : index === 1 ? Style.tyrian  // 1 = the player's own city
                                    : Style.ink
                                font {
                                    pixelSize: isNone ? Style.small : Style.title
                                    weight: isNone ? Font.Normal : Font.DemiBold
                                }
                            }
                        }
                    }
                }
            }
        }
    }
}
