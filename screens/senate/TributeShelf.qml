import QtQuick
import QtQuick.Templates as T
import Rome

// A shelf of the tribute hall: its goods, and how much a senator takes of them.
T.Button {
    id: shelf

    property int number
    property string sprite
    property string amount
    property string hint
    property bool locked
    property bool spent             // it isn't his turn
    readonly property bool dull: spent || locked

    implicitWidth: 212; implicitHeight: 360
    hoverEnabled: true
    transform: Touched { button: shelf }
    Keys.onReturnPressed: clicked()
    background: Rectangle {
        radius: 5
        color: shelf.hovered ? Style.bronzeLight : Style.bronze
        border { width: Style.hair; color: Style.bronzeDark }
        Rectangle {
            anchors { fill: parent; margins: 4 }
            radius: 2
            gradient: Gradient {
                GradientStop { position: 0; color: shelf.locked ? "#d8ccb6" : Style.paper }
                GradientStop { position: 1; color: shelf.locked ? Style.spent : "#efe1c2" }
            }
        }
        FocusRing { shown: shelf.visualFocus }
    }
    contentItem: Item {
        Item {  // the niche
            anchors { fill: parent; margins: 14; bottomMargin: 84 }
            clip: true
            Rectangle {
                width: parent.width; height: parent.height + radius; radius: width / 2
                color: Style.bronze
                Rectangle {
                    anchors { fill: parent; margins: 3 }
                    radius: width / 2
                    gradient: Gradient {
                        GradientStop { position: 0; color: shelf.dull ? "#8b7d6b" : Style.dusk }
                        GradientStop { position: 0.8; color: shelf.dull ? "#b5a68f" : Style.tyrian }
                    }
                }
            }
            Rectangle { width: parent.width; height: 8; anchors.bottom: parent.bottom; color: Style.bronze; Rectangle { width: parent.width; height: 2; color: Style.bronzeLight } }
            Strong { anchors.horizontalCenter: parent.horizontalCenter; y: 24; markup: Rich.roman(shelf.number); color: shelf.dull ? Style.stone : Style.gold; font { family: Style.carved; pixelSize: Style.heading; weight: Font.Normal } }
            Icon { anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 18 } sprite: shelf.locked ? "icnLock" : shelf.sprite; tint: Style.stone; size: shelf.locked ? 84 : 140; opacity: shelf.spent ? 0.6 : 1 }
        }
        Strong { anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 22 } markup: shelf.amount; font.pixelSize: Style.heading }
    }
    Hint { text: shelf.hint }
}
