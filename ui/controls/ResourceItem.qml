import QtQuick
import QtQuick.Templates as T

// A commodity as a tile: picture, held and needed amount, a bar. ui/ResourceItem.h fills it in.
T.Button {
    id: item

    property string sprite
    property string markup
    property string hint
    property real fill: -1      // below 0: no bar
    property string frame       // "", "enough" or "short"
    property bool spent         // nothing of it is asked for
    property bool used          // the player's buildings take it
    property bool pressable

    implicitWidth: 112; implicitHeight: 122
    hoverEnabled: true
    focusPolicy: pressable ? Qt.StrongFocus : Qt.NoFocus
    opacity: spent ? 0.35 : 1

    background: Rectangle {
        radius: 5
        color: item.frame === "short" ? "#fbe6dc" : item.pressable && item.down ? "#e5d3ae" : "#fff9ec"
        border {
            width: item.frame === "short" || item.visualFocus ? 3 : item.frame ? 2 : 1
            color: item.frame === "short" ? Style.clay : item.frame === "enough" ? Style.laurel : Style.bronze
        }
    }
    contentItem: Item {
        Icon { sprite: item.sprite; size: 62; anchors.horizontalCenter: parent.horizontalCenter; y: 10 }
        Icon { visible: item.used; sprite: "IcnProduction"; tint: Style.tyrian; size: 26; x: parent.width - 30; y: 5 }
        Strong {
            objectName: "txtAmount"
            readonly property real room: item.width - 10
            y: 76; height: 32
            anchors.horizontalCenter: parent.horizontalCenter
            markup: item.markup
            font.pixelSize: 23
            scale: Math.min(1, room / Math.max(1, implicitWidth))
        }
        Rectangle {
            visible: item.fill >= 0
            x: 10; y: 110; width: parent.width - 20; height: 5; radius: 2
            color: "#40806040"
            Rectangle { width: parent.width * Math.max(0, Math.min(1, item.fill)); height: 5; radius: 2; color: item.frame === "short" ? Style.clay : Style.laurel }
        }
    }
    Hint { text: item.hint }
}
