import QtQuick
import Rome

// A god's portrait and name. Grey if inactive; `Gods.none` is a question mark.
Column {
    id: profile

    property int god: Gods.none
    property string name: Gods.name(god)
    property bool active: true
    property real size: 110

    readonly property string picture: Gods.picture(god)

    spacing: 6

    Plate {
        width: profile.size
        height: profile.size
        radius: width / 2
        rim: Math.max(3, Math.round(profile.size / 22))
        face: profile.active && profile.picture ? Gods.colour(profile.god) : "#b9a98d"
        Item {  // the line below the shoulders, as on coins
            anchors {
                left: parent.left
                right: parent.right
                bottom: parent.bottom
                margins: Math.max(3, Math.round(profile.size / 22))
            }
            height: Math.round(profile.size * 0.17)
            clip: true
            visible: profile.picture
            Rectangle {
                y: parent.height - height
                width: parent.width
                height: width
                radius: width / 2
                color: "#60200a10"
            }
        }
        Icon {
            objectName: "imgGod"
            anchors {
                horizontalCenter: parent.horizontalCenter
                bottom: parent.bottom
                bottomMargin: Math.round(profile.size * 0.17) + Math.max(3, Math.round(profile.size / 22))
            }
            size: Math.round(profile.size * 0.74)
            sprite: profile.picture ? "GodsBusts/" + profile.picture : ""
            opacity: profile.active ? 1 : 0.4
        }
        Icon {
            anchors.centerIn: parent
            sprite: profile.picture ? "" : "IcnQuestionMark"
            tint: Style.ivory
            size: profile.size * 0.56
        }
    }
    Strong {
        objectName: "txtGodName"
        anchors.horizontalCenter: parent.horizontalCenter
        markup: profile.name
        color: profile.active ? Style.tyrian : Style.inkSoft
        font.pixelSize: Style.body
    }
}
