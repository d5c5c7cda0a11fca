import QtQuick
import QtQuick.Templates as T
import Rome

// A commodity as a tile: picture, held and needed amount, a bar; it can be chosen or locked, and tell two prices. `small` for
// strips. ui/GoodsTile.h has the class.
T.Button {
    id: item

    property string sprite
    property string amount
    property string frame           // "", "enough" or "short"
    property real fill: -1          // a bar, from 0 to 1
    property bool chosen
    property string reason          // locked, and why
    property var prices: []         // up to two lines beneath: [{ text, value }]
    property bool small
    property bool spent             // nothing of it is asked for
    property bool used              // the player's buildings take it
    property bool pressable: true
    property string hint

    implicitWidth: prices.length ? 150 : small ? 88 : 116; implicitHeight: (small ? 96 : 124) + (prices.length ? prices.length * 32 + 10 : 0)
    opacity: spent ? 0.35 : 1
    hoverEnabled: pressable
    focusPolicy: pressable ? Qt.StrongFocus : Qt.NoFocus
    transform: Touched { button: item }
    Keys.onReturnPressed: clicked()
    onClicked: refusal.say(reason)

    background: Item {
        Rectangle {  // a ring around what is chosen
            visible: item.chosen
            anchors { fill: parent; margins: -5 }
            radius: 9
            color: Style.tyrian
            border { width: Style.hair; color: Qt.darker(Style.tyrian, 1.5) }
        }
        Rectangle {
            anchors.fill: parent
            radius: 5
            color: item.reason ? "#d9cdb6" : item.frame === "short" ? "#fbe6dc" : item.pressable && item.down ? Style.paperDown : item.hovered ? Style.paperLit : Style.paper
            border {
                width: item.chosen ? 2 : item.frame === "short" ? 3 : item.frame ? 2 : 1
                color: item.chosen ? Style.gold : item.frame === "short" ? Style.clay : item.frame === "enough" ? Style.laurel : Style.bronze
            }
        }
        FocusRing { shown: item.visualFocus }
    }
    contentItem: Item {
        Icon { id: picture; sprite: item.sprite; size: item.small ? 50 : 66; opacity: item.reason ? 0.4 : 1; anchors.horizontalCenter: parent.horizontalCenter; y: 9 }
        Icon { sprite: item.reason ? "icnLock" : ""; tint: Style.inkSoft; size: 40; anchors.centerIn: picture }
        Icon { sprite: item.used ? "IcnProduction" : ""; tint: Style.tyrian; size: 26; x: parent.width - 30; y: 5 }
        Strong {
            objectName: "txtAmount"
            readonly property bool isLongName: item.small && item.amount.length > 12 && / /.test(item.amount) && !/[<\d]/.test(item.amount)
            y: picture.y + picture.height + (isLongName ? -3 : 1); height: 32
            width: isLongName ? item.width - 6 : implicitWidth
            wrapMode: isLongName ? Text.WordWrap : Text.NoWrap; lineHeight: isLongName ? 0.8 : 1; horizontalAlignment: Text.AlignHCenter
            anchors.horizontalCenter: parent.horizontalCenter
            markup: item.amount
            color: item.frame === "short" ? Style.clay : item.reason ? Style.inkSoft : Style.ink
            font.pixelSize: isLongName ? Style.small * 0.8 : Style.small
            scale: isLongName ? 1 : Math.min(1, (item.width - 10) / Math.max(1, implicitWidth))
        }
        Rectangle {
            visible: item.fill >= 0
            x: 10; y: (item.small ? 96 : 124) - 13; width: parent.width - 20; height: 5; radius: 2
            color: "#40806040"
            Rectangle { width: parent.width * Math.max(0, Math.min(1, item.fill)); height: 5; radius: 2; color: item.frame === "short" ? Style.clay : Style.laurel }
        }
        Column {
            visible: item.prices.length
            x: 12; width: parent.width - 24
            anchors { bottom: parent.bottom; bottomMargin: 8 }
            Repeater {
                model: item.prices
                Item {
                    required property var modelData
                    width: item.width - 24; height: 32
                    Label { markup: modelData.text; color: Style.inkSoft; font.pixelSize: Style.small }
                    Strong { anchors.right: parent.right; markup: modelData.value; font.pixelSize: Style.small }
                }
            }
        }
    }
    Refusal { id: refusal }
    Hint { text: item.hint }
}
