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
    readonly property int rim: Math.max(3, Math.round(size / 22))
    readonly property int footHeight: Math.round(size * 0.17)

    spacing: 6

    Plate {
        width: profile.size
        height: profile.size
        radius: width / 2
        rim: profile.rim
        face: profile.active && profile.picture ? Gods.colour(profile.god) : "#b9a98d"
        CoinFoot {
            visible: profile.picture
            height: profile.footHeight
            rim: profile.rim
            color: "#60200a10"
        }
        Icon {
            objectName: "imgGod"
            anchors {
                horizontalCenter: parent.horizontalCenter
                bottom: parent.bottom
                bottomMargin: profile.footHeight + profile.rim
            }
            size: Math.round(profile.size * 0.74)
            sprite: profile.picture ? "GodsBusts/" + profile.picture : ""
            opacity: profile.active ? 1 : Style.pale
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
