import QtQuick
import Rome

// The gifts of the next rank, and the researches that later ranks open. It belongs to the player's own profile.
ProfilePanel {
    id: panel

    property int rank  // the player's rank
    property var researches: []  // [{ rank, sprite, name }]
    property bool showsNames  // of the researches, instead of their pictures; a tap on any of them switches all

    h: isCompact ? 610 : 866
    topEdge: 180  // as the player's profile, which it replaces

    Column {
        width: parent.width
        spacing: panel.isCompact ? 10 : 18

        Strong {
            objectName: "txtNextRankRewardsHeading"
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            color: Style.tyrian
        }
        Rewards {
            objectName: "contNextRankRewards"
            anchors.horizontalCenter: parent.horizontalCenter
            width: Math.min(implicitWidth, parent.width)
            spacing: 38
        }
        Hairline {}
        Strong {
            objectName: "txtNextResearchesHeading"
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            color: Style.tyrian
        }
        Grid {
            id: grid
            objectName: "contNextResearches"
            width: parent.width
            columns: panel.isCompact ? 6 : 4
            spacing: 14
            Repeater {
                model: panel.researches
                Tappable {
                    id: slot
                    required property var modelData
                    readonly property bool isNext: modelData.rank === panel.rank + 1
                    width: (grid.width - (grid.columns - 1) * grid.spacing) / grid.columns
                    height: panel.isCompact ? 150 : 176
                    transform: ButtonScale { button: slot }
                    onClicked: panel.showsNames = !panel.showsNames
                    background: PictureWell {
                        radius: 4
                        sprite: panel.showsNames ? "" : slot.modelData.sprite
                        pictureSize: 118
                        border {
                            width: slot.isNext ? 3 : Style.hair
                            color: slot.isNext ? Style.laurel : Style.bronze
                        }
                        FocusRing { shown: slot.visualFocus }
                    }
                    contentItem: Item {
                        Strong {
                            visible: panel.showsNames
                            anchors { fill: parent; margins: 10; topMargin: 46 }
                            wrapMode: Text.WordWrap
                            fontSizeMode: Text.Fit
                            horizontalAlignment: Text.AlignHCenter
                            markup: slot.modelData.name
                            font.pixelSize: Style.body
                        }
                        Tag {
                            objectName: "rankWhenThisResearchUnlocks"
                            x: 8
                            y: 8
                            height: 42
                            face: slot.isNext ? Style.laurel : "#a8752c"
                            markup: slot.modelData.rank
                        }
                    }
                }
            }
        }
    }
}
