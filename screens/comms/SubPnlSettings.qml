import QtQuick
import Rome

// Settings for alerts about news, and for the chat over the map.
CommsPage {
    neededHeight: 0  // the panel's smallest height is enough

    component AlertSetting: ThingRow {
        width: parent?.width ?? 0
        // A third of the sheet, which ends at the same height as the preview beside it
        implicitHeight: (preview.y + preview.height - sheet.y - 2) / 3
        onClicked: {
            tgl.toggle()
            tgl.toggled()  // toggle() doesn't emit this signal
        }
        Toggle { id: tgl; objectName: "tgl"; anchors.verticalCenter: parent.verticalCenter }
    }

    Row {
        anchors.fill: parent
        spacing: 48

        Column {
            id: alerts
            width: (parent.width - parent.spacing) / 2
            spacing: 16
            Strong { objectName: "txtHeading"; color: Style.tyrian }
            Sheet {
                id: sheet
                width: parent.width
                height: rows.height + 2
                Column {
                    id: rows
                    x: 1
                    y: 1
                    width: parent.width - 2
                    AlertSetting { objectName: "reports"; sprite: "IcnReports" }
                    AlertSetting { objectName: "cityChat"; sprite: "IcnChat" }
                    AlertSetting { objectName: "mail"; sprite: "IcnMail" }
                }
            }
        }
        Column {
            width: alerts.width
            spacing: 16
            Strong { objectName: "txtTitle"; color: Style.tyrian }
            Choice { id: popup; objectName: "DropDownList"; width: parent.width }
            Rectangle {  // a preview of the setting
                id: preview
                width: parent.width
                height: width * 9 / 16
                border { width: 2; color: Style.bronze }
                Icon {
                    sprite: "ReportScenes/City"
                    size: parent.width
                    anchors { fill: parent; margins: 2 }
                    fillMode: Image.PreserveAspectCrop
                }
                Rectangle {
                    // Indices of the options
                    readonly property int opensWithNewMessages: 0
                    readonly property int alwaysClosed: 2
                    visible: popup.selectedIndex !== alwaysClosed
                    anchors { right: parent.right; bottom: parent.bottom; margins: 20 }
                    width: 290
                    height: lines.height + 24
                    radius: 6
                    color: Style.plaque
                    Column {
                        id: lines
                        x: 16
                        y: 12
                        spacing: 9
                        Repeater {
                            // For each line the widths of the player's name and of the message
                            model: [[70, 160], [50, 190], [84, 120]]
                            Row {
                                id: line
                                required property var modelData
                                spacing: 10
                                Rectangle {
                                    width: line.modelData[0]
                                    height: 9
                                    radius: 4
                                    color: Style.gold
                                }
                                Rectangle {
                                    width: line.modelData[1]
                                    height: 9
                                    radius: 4
                                    color: Qt.alpha(Style.ivory, 0.78)
                                }
                            }
                        }
                    }
                    Bubble { text: popup.selectedIndex === parent.opensWithNewMessages ? "!" : "" }
                }
            }
        }
    }
}
