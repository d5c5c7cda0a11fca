import QtQuick
import Rome

// The heading of an army: name and leader, between the seal or the legion's flag and the banner of the leader's house.
Tappable {
    id: banner

    property string heading
    property string subHeading
    property string flag  // a legion's emblem, shown instead of the seal
    property string seal  // the leader's seal
    property int rank  // the leader's rank, shown with the seal
    property int god: Gods.none  // the leader's house
    property string sprite  // of an army or a cargo
    property string count  // number of armies or amount of the cargo

    readonly property bool hasHouse: god < Gods.none  // `none` follows the seven gods
    readonly property real marginBeforeTexts: emblem.visible ? 86 : 30
    readonly property real marginAfterTexts: 30
    readonly property real widthForFigures: figures.visible ? figures.width + 4 : 0
    implicitWidth: marginBeforeTexts + words.width + marginAfterTexts + widthForFigures
    implicitHeight: Math.max(74, words.height + 16)

    background: Plate {
        radius: 4
        rim: 4
        face: banner.hovered ? Style.lit(Style.tyrian) : Style.tyrian
        FocusRing { shown: banner.visualFocus }
    }
    contentItem: Item {
        Item {
            id: emblem
            visible: banner.flag || banner.seal
            x: -14
            anchors.verticalCenter: parent.verticalCenter
            width: 88
            height: 88
            Disc {
                visible: banner.flag
                size: 88
                face: Style.parchment
                sprite: banner.flag
                tint: Style.tyrian
            }
            UserSealAndSurround {
                anchors.centerIn: parent
                size: 84
                visible: !banner.flag
                seal: banner.seal
                rank: banner.rank
            }
        }
        Column {
            id: words
            x: banner.marginBeforeTexts
            anchors.verticalCenter: parent.verticalCenter
            width: Math.max(150, name.implicitWidth, Math.min(560, subHeadingText.implicitWidth))
            Carved {
                id: name
                width: parent.width
                markup: banner.heading
                visible: markup
                color: Style.gold
                horizontalAlignment: Text.AlignHCenter
                font { pixelSize: Style.body; letterSpacing: 1 }
            }
            Centred {
                id: subHeadingText
                markup: banner.subHeading
                visible: markup
                color: Style.ivory
                font.pixelSize: Style.small
            }
        }
        Row {
            id: figures
            visible: banner.hasHouse || banner.sprite
            anchors { right: parent.right; rightMargin: 14; verticalCenter: parent.verticalCenter }
            spacing: 4
            Amount {
                spacing: 4
                sprite: banner.sprite
                size: 56
                markup: banner.count
                color: Style.ivory
                anchors.verticalCenter: parent.verticalCenter
            }
            GodBanner {
                visible: banner.hasHouse
                god: banner.god
                width: 46
                anchors.verticalCenter: parent.verticalCenter
            }
        }
    }
}
