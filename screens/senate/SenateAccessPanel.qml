import QtQuick
import Rome

// Tells why the player may not enter the senate yet, with links to what opens it, below a picture of the gods.
PanelFrame {
    id: panel

    property string rankText  // what is required
    property string provinceText
    property string promiseText  // what awaits the player inside
    property bool hasRank
    property bool hasProvince  // the player has had a suburb outside of the homeland

    w: 1140
    h: 664

    Rectangle {  // the gods, before their temple
        id: temple
        width: parent.width
        height: 292
        gradient: Blend { from: "#5a1a40"; to: "#a3476f" }
        border { width: 2; color: Style.bronze }
        Row {
            objectName: "imgGods"
            anchors {
                horizontalCenter: parent.horizontalCenter
                bottom: parent.bottom
                bottomMargin: 22
            }
            spacing: -22
            Repeater {
                model: 7
                Icon {
                    required property int index
                    sprite: Gods.portrait(index)
                    size: 250
                    width: 170
                    height: 250
                    verticalAlignment: Image.AlignBottom
                }
            }
        }
        Rectangle {
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 2 }
            height: 24
            gradient: Blend { from: "#fbf7ee"; to: "#d9ccb2" }
        }
    }
    Column {
        anchors { top: temple.bottom; topMargin: 30; horizontalCenter: parent.horizontalCenter }
        width: parent.width - 80
        spacing: 18
        Need {
            objectName: "txt1"
            sprite: "IcnLeaderboards"
            text: panel.rankText
            isMet: panel.hasRank
        }
        Need {
            objectName: "txt2"
            sprite: "IcnMap"
            text: panel.provinceText
            isMet: panel.hasProvince
        }
        Centred {
            objectName: "txt3"
            topPadding: 6
            markup: panel.promiseText
            color: Style.inkSoft
            font.italic: true
        }
    }

    component Need: Row {  // a requirement, and whether the player meets it
        id: need
        property string sprite
        property string text
        property bool isMet
        width: parent.width
        spacing: 20
        Disc { face: need.isMet ? Style.laurel : Style.tyrian; sprite: need.isMet ? "IcnAccept" : need.sprite }
        Paragraph {
            objectName: "txt"
            width: parent.width - 80
            height: 60
            markup: need.text
        }
    }
}
