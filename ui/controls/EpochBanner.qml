import QtQuick
import Rome

// The world's epoch on the banner of the house that leads in glory.
// ui/EpochBanner.h has the class.
Tappable {
    id: banner

    property int epoch: 1
    property color colour: "#fff"  // of the leading house; white for none
    property color textColour: "#000"
    property string roundText  // text below the number
    property bool isLastRound  // the world's last round: a button at the foot explains the consequences

    implicitWidth: 92
    implicitHeight: 104
    transform: ButtonScale { button: banner }

    background: Icon {
        objectName: "imgBanner"
        x: (parent.width - size) / 2
        size: 108
        sprite: Gods.bannerOfEpoch(banner.epoch)
        tint: banner.hovered ? Style.lit(banner.colour) : banner.colour
        FocusRing { shown: banner.visualFocus; radius: 8 }
    }
    contentItem: Item {
        Carved {
            objectName: "txtEpochNumber"
            anchors {
                horizontalCenter: parent.horizontalCenter
                top: parent.top
                topMargin: banner.roundText ? 26 : 38
            }
            markup: Rich.roman(banner.epoch)
            color: banner.textColour
            font.pixelSize: 34
        }
        Label {
            objectName: "txtRoundNumber"
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 64 }
            markup: banner.roundText
            color: banner.textColour
            horizontalAlignment: Text.AlignHCenter
            font.pixelSize: 16
        }
    }
    Medal {
        id: worldEndButton
        objectName: "btnWorldEnd"
        visible: banner.isLastRound
        size: 64
        face: Style.clay
        sprite: "IcnInfo"
        anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.bottom }
        Pulse on scale {
            running: worldEndButton.visible && Style.hasRecentInput
            peak: 1.15
            pause: 10000
        }
    }
}
