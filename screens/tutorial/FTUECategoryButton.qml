import QtQuick
import Rome

// One of the tutorial's paths: a building, an icon and a name.
Tappable {
    id: path

    property string building  // a sprite, "building/TYPE/RANK"
    property string sprite
    property int status  // 0 available, 1 completed, -1 locked
    property string note  // the status as text
    property bool sent  // waits for the server's answer

    implicitWidth: 360
    implicitHeight: 440
    enabled: !status
    transform: ButtonScale { button: path }

    background: Item {
        Frame {
            anchors.fill: parent
            ornate: false
            ground: path.hovered ? "parchment" : "marble"
            enabled: false
        }
        FocusRing { shown: path.visualFocus; radius: 6 }
    }
    contentItem: Item {
        Rectangle {
            id: scene
            x: 16
            y: 16
            width: parent.width - 32
            height: 228
            color: "#d0c5b0"
            Landscape { anchors.fill: parent; opacity: path.status ? Style.pale : 1 }
            Icon {
                anchors { centerIn: parent; verticalCenterOffset: -8 }
                sprite: path.building
                size: 250
                opacity: path.status ? Style.pale : 1
            }
            Hairline { anchors.bottom: parent.bottom; height: 2; opacity: 1 }
        }
        Disc {
            objectName: "img"
            anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: scene.bottom }
            size: 104
            face: [Style.disabled, Style.tyrian, Style.laurel][path.status + 1]
            sprite: path.sent ? "" : ["icnLock", path.sprite, "IcnAccept"][path.status + 1]
            tint: path.status < 0 ? Style.inkDisabled : Style.ivory
            Spinner { anchors.centerIn: parent; visible: path.sent; size: parent.width }
        }
        Carved {
            id: name
            objectName: "txt"
            anchors { top: scene.bottom; topMargin: 66 }
            x: 24
            width: parent.width - 48
            markup: path.text
            horizontalAlignment: Text.AlignHCenter
            fontSizeMode: Text.HorizontalFit
            color: path.status ? Style.inkSoft : Style.tyrian
            font.pixelSize: Style.large
        }
        Centred {
            objectName: "txtStatus"
            anchors { top: name.bottom; topMargin: 4 }
            markup: path.note
            color: path.status < 0 ? Style.inkDisabled : Style.leaf
        }
    }
}
