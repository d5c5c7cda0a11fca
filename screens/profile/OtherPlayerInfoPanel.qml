import QtQuick
import Rome

// The profile of another player, with the player's cities and a menu of actions.
ProfilePanel {
    id: panel

    // Texts for the rows of cities
    property string gloryName
    property string citizensName
    property string visitHint

    h: isCompact ? 580 : 896

    Grid {
        columns: panel.isCompact ? 2 : 1
        columnSpacing: panel.columnGap
        rowSpacing: 16

        Column {
            width: panel.column
            spacing: 16

            Item {
                width: parent.width
                height: 212
                UserSealAndSurround {
                    id: person
                    objectName: "UserSealAndSurround"
                    x: 8
                    y: -24
                    size: 204
                }
                Carved {
                    objectName: "txtName"
                    anchors {
                        left: person.right
                        leftMargin: 28
                        right: menuButton.left
                        rightMargin: 16
                        verticalCenter: parent.verticalCenter
                    }
                    fontSizeMode: Text.HorizontalFit
                    font.pixelSize: Style.large
                }
                Medal {
                    id: menuButton
                    objectName: "btnSettings"
                    anchors { right: parent.right; verticalCenter: parent.verticalCenter }
                    sprite: "IcnMail"
                }
            }
            Facts { objectName: "StatsLayoutG"; width: parent.width; lineHeight: 48 }
        }
        Sheet {
            width: panel.column
            height: panel.isCompact ? 366 : 308  // stays above the map's buttons
            Rows {
                objectName: "suburbsInlayScroll"
                anchors { fill: parent; margins: 1 }
                emptySprite: "IcnCity"
                delegate: RowBase {
                    id: city
                    required property var modelData
                    required property int index
                    height: 102
                    textMargin: 128
                    before: [
                        Icon {
                            objectName: "imgCityGraphic"
                            anchors.centerIn: parent
                            sprite: city.modelData.sprite
                            size: 96
                        },
                        GodBanner {
                            visible: city.modelData.god < Gods.none
                            bScale: 0  // the smallest
                            god: city.modelData.god
                            x: -2
                            y: 8
                            width: 28
                        }
                    ]
                    text: modelData.name
                    note: modelData.level
                    wraps: true
                    Medal {
                        objectName: "btnEye"
                        size: Style.touch
                        face: Style.dusk
                        sprite: city.modelData.isMapOpen ? "IcnLocateLegion" : "IcnEye"
                        hint: panel.visitHint
                        onClicked: city.list.act(city.index, "visit")
                    }
                    NamedFigures {
                        anchors.verticalCenter: parent.verticalCenter
                        items: [
                            { value: city.modelData.glory, name: panel.gloryName },
                            { value: city.modelData.citizens, name: panel.citizensName }
                        ]
                    }
                }
            }
        }
    }
    SmallOptionsPanel { objectName: "pnlMessaging" }
}
