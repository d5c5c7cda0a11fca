import QtQuick
import Rome

// The form for a new alliance: it needs a name. Its banner stays white until it joins a god's house.
Sheet {
    id: form

    property bool isNameValid
    readonly property bool holdsInput: name.text  // while true, a tap beside the panel doesn't close it

    Rectangle {  // the wall with the white banner
        id: wall
        anchors { left: parent.left; top: parent.top; bottom: parent.bottom; margins: 1 }
        width: 440
        clip: true
        gradient: Blend { from: "#e9d3b8"; to: Style.field }
        Niche {
            anchors.horizontalCenter: parent.horizontalCenter
            y: 56
            width: 330
            height: parent.height
            dye: Style.tyrian
        }
        GodBanner {
            anchors { centerIn: parent; verticalCenterOffset: 16 }
            width: 200
        }
        Icon {
            anchors { centerIn: parent; verticalCenterOffset: -2 }
            sprite: "IcnCreateAlliance64"
            tint: "#b49e7c"
            size: 110
        }
        Rectangle {
            width: parent.width
            height: 40
            anchors.bottom: parent.bottom
            color: "#d8cbb2"
            Hairline { height: 2; opacity: 1 }
        }
    }
    Column {
        anchors {
            left: wall.right
            right: parent.right
            verticalCenter: parent.verticalCenter
            margins: 64
        }
        spacing: 16
        Carved { objectName: "txtAllianceNameHeading"; color: Style.tyrian }
        Input {
            id: name
            objectName: "inpAllianceName"
            width: parent.width
            rightPadding: 72
            Icon {
                anchors {
                    right: parent.right
                    rightMargin: 20
                    verticalCenter: parent.verticalCenter
                }
                sprite: form.isNameValid ? "IcnAccept" : ""
                tint: Style.laurel
                size: 36
            }
        }
        Paragraph {
            objectName: "txt1"  // how long the name must be, or why it is forbidden
            color: Style.inkSoft
            font.pixelSize: Style.small
        }
        Item { width: 1; height: 4 }
        // What the new alliance brings the player
        Paragraph { objectName: "txt2" }
        Item { width: 1; height: 12 }
        Button {
            objectName: "btnCreate"
            anchors.right: parent.right
            width: Math.max(300, implicitWidth)
            face: Style.laurel
            enabled: form.isNameValid
        }
    }
}
