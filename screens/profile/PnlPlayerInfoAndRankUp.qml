import QtQuick
import Rome

// The player's own profile beside the city, with the requirements of the next rank.
ProfilePanel {
    id: panel

    property bool isRankUpDue

    h: isCompact ? 560 : 880
    topEdge: 180  // the seal reaches beyond it

    Grid {
        y: -8
        columns: panel.isCompact ? 2 : 1
        columnSpacing: panel.columnGap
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
                font.pixelSize: Style.large
            }
            Column {
                width: parent.width
                spacing: 16
                Progress {
                    objectName: "rankProgressBar"
                    width: parent.width
                    height: 42
                    face: panel.isRankUpDue ? "#b8862f" : Style.laurel
                    Row {
                        anchors.centerIn: parent
                        spacing: 8
                        Strong {
                            objectName: "txtNextLevel"
                            color: Style.ivory
                            font.pixelSize: Style.body
                            style: Text.Outline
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
