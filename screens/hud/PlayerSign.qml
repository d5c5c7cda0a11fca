import QtQuick
import Rome

// The player and the current city. The seal glows when the player can rise to the next rank.
Item {
    id: sign

    property real nameWidth: 300  // width of the plate with the player's name
    property bool showsCity: true
    readonly property bool isRankUpDue: seal.isRankUpDue

    width: plate.x + plate.width
    height: 136

    Glow {
        visible: seal.isRankUpDue
        anchors { fill: seal; margins: -9 }
        radius: width / 2
        color: "#f6c94f"
        restOpacity: 1
        peakOpacity: 0.35
    }
    MapPlate {
        id: plate
        x: 72
        y: 8
        width: sign.nameWidth
        height: 76
        radius: 5
        border.color: seal.isRankUpDue ? Style.gold : Style.bronze

        MouseArea { anchors.fill: parent; enabled: seal.enabled; onClicked: seal.clicked() }
        Strong {
            objectName: "txtName"
            x: 70
            y: 5
            width: parent.width - x - 14
            color: Style.ivory
            fontSizeMode: Text.HorizontalFit
            elide: Text.ElideRight
            font.pixelSize: Style.body
        }
        Strong {
            id: rank
            objectName: "txtRank"
            x: 70
            y: 40
            color: Style.gold
            font { pixelSize: Style.small; weight: seal.isRankUpDue ? Font.DemiBold : Font.Normal }
        }
        ThinBar {
            anchors {
                left: rank.right
                leftMargin: 12
                right: parent.right
                rightMargin: 14
                verticalCenter: rank.verticalCenter
            }
            height: 8
            color: "#50ffffff"
            face: Style.gold
            fill: seal.isRankUpDue ? 1 : seal.progress
        }
    }
    Tappable {
        id: city
        objectName: "btnCityName"
        property bool isForeign  // another player's city
        property string bubble
        readonly property real tail: bubble ? 32 : 14  // free width behind the name, more for a bubble
        visible: sign.showsCity && text
        x: 118
        y: 76
        width: Math.min(cityName.implicitWidth + 62 + tail, sign.width - x)
        height: Style.touch
        background: Rectangle {
            anchors { fill: parent; topMargin: 12; bottomMargin: 12 }
            radius: 5
            color: city.isForeign ? Style.parchment
                : city.hovered ? "#f05a3348"
                : "#f0341d2b"
            border { width: 2; color: city.hovered ? Style.bronzeLight : Style.bronze }
            FocusRing { shown: city.visualFocus }
        }
        contentItem: Item {
            Icon {
                x: 18
                anchors.verticalCenter: parent.verticalCenter
                size: 30
                sprite: city.isForeign ? "IcnEye" : "IcnCity"
                tint: city.isForeign ? Style.tyrian : Style.gold
            }
            Carved {
                id: cityName
                x: 58
                height: parent.height
                width: city.width - x - city.tail
                markup: city.text
                color: city.isForeign ? Style.ink : Style.ivory
                fontSizeMode: Text.HorizontalFit
                elide: Text.ElideRight
                font.pixelSize: Style.body
            }
        }
        Pip { text: city.bubble; anchors.topMargin: 4 }
    }
    Tappable {
        id: seal
        objectName: "mySeal"
        property real progress  // towards the next rank, from 0 to 1
        property bool isRankUpDue  // the next rank can be taken
        width: 132
        height: 132
        transform: ButtonScale { button: seal }
        background: Plate {
            radius: 66
            rim: 6
            face: seal.hovered ? "#4a2a3c" : Style.dusk
            pressed: seal.down
            FocusRing { shown: seal.visualFocus; radius: 66 }
        }
        contentItem: Item {
            UserSealAndSurround {
                objectName: "seal"
                anchors {
                    horizontalCenter: parent.horizontalCenter
                    top: parent.top
                    topMargin: -6
                }
                size: 112
                progress: seal.isRankUpDue ? 1 : -1  // -1 = no ring, as the plate has a bar
                isRankUpDue: seal.isRankUpDue
            }
        }
    }
}
