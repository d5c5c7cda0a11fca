import QtQuick
import Rome

// The player's own profile beside the city, with the requirements of the next rank.
PanelFrame {
    id: panel

    property bool isRankUpDue
    // `w` and `h` are the size of the panel, `width` and `height` that of the screen.
    property real edge: 216         // x of the panel's left edge; if isCompact, the panel is centred
    readonly property bool isCompact: height < 1000  // two columns instead of one
    readonly property real column: 700
    readonly property real contentMargin: 40  // of PanelFrame

    w: (isCompact ? 2 * column + grid.columnSpacing : column) + 2 * contentMargin
    h: isCompact ? 560 : 880
    shade: -1                       // the map can still be used
    readonly property real coveredAtLeft: edge + w - contentMargin  // the map's display stays right of here
    readonly property real maxOffset: (height - h) / 2 - 4  // any further down, the panel's foot would leave the window
    offset: isCompact ? Qt.point(0, 40) : Qt.point((w - width) / 2 + edge, Math.min(80, maxOffset))

    Grid {
        id: grid
        y: -8
        columns: panel.isCompact ? 2 : 1
        columnSpacing: 40
        rowSpacing: 20

        Column {
            width: panel.column
            spacing: 18

            Item {
                width: parent.width
                height: 186
                ProfileTile { objectName: "btnEditForumTopper"; x: 20; y: 16 }
                Rays {
                    visible: panel.isRankUpDue
                    spin: 0
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: -225
                    size: 470
                }
                UserSealAndSurround {
                    objectName: "UserSealAndSurround"
                    anchors {
                        horizontalCenter: parent.horizontalCenter
                        bottom: parent.bottom
                        bottomMargin: -6
                    }
                    size: 290
                    isRankUpDue: panel.isRankUpDue
                }
                ProfileTile {
                    objectName: "btnRankRewards"
                    anchors { right: parent.right; rightMargin: 20 }
                    y: 16
                    sprite: "vevovo_chest"
                }
            }
            Carved {
                objectName: "txtName"
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                fontSizeMode: Text.HorizontalFit
                font.pixelSize: 42
            }
            Column {
                width: parent.width
                spacing: 16
                Progress {
                    objectName: "rankProgressBar"
                    width: parent.width
                    implicitHeight: 42
                    face: panel.isRankUpDue ? "#b8862f" : Style.laurel
                    Row {
                        anchors.centerIn: parent
                        spacing: 8
                        Strong {
                            objectName: "txtNextLevel"
                            color: Style.ivory
                            font.pixelSize: 25
                            style: Text.Outline
                            styleColor: "#90200a10"
                        }
                        Icon {
                            sprite: "IcnPrestiege"
                            size: 30
                            anchors.verticalCenter: parent.verticalCenter
                        }
                    }
                }
                PriceButton {
                    objectName: "btnRankUp"
                    anchors.horizontalCenter: parent.horizontalCenter
                    width: 420
                    height: 84
                    face: Style.laurel
                }
            }
        }
        Column {
            width: panel.column
            topPadding: panel.isCompact ? 50 : 0
            spacing: 20

            Facts { objectName: "StatsLayoutG"; width: parent.width; lineHeight: 52 }
            Row {
                anchors.horizontalCenter: parent.horizontalCenter
                spacing: 20
                Button { objectName: "btnEditSeal"; visible: false; width: 340; face: Style.stone }
                Button {
                    objectName: "btnResignSenate"
                    visible: false
                    width: 340
                    face: Style.stone
                }
            }
        }
    }
}
