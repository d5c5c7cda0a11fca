import QtQuick
import Rome

// Lets the player choose a legion's entrance. A tap selects it, the button sends the legion.
PanelFrame {
    id: panel

    property string sprite  // the place
    property string placeText  // a stronghold's state, or a town's name
    property var entrances: []  // [{ x, y, angle }]: a point on the picture (760 x 520), and the arrow's angle
    property int chosenEntrance: -1  // index of the chosen entrance
    signal chosen(int entrance)

    w: 980
    h: 810

    Item {
        id: ground
        objectName: "EntryPointUI"
        readonly property real unit: width / 760
        anchors.horizontalCenter: parent.horizontalCenter
        width: 880
        height: 520 * unit
        Rectangle {  // land around the picture
            anchors { fill: parent; leftMargin: -10; rightMargin: -10 }
            border { width: 2; color: Style.bronze }
            gradient: Gradient {
                GradientStop { position: 0; color: "#dbe4cf" }
                GradientStop { position: 0.3; color: "#b9c98f" }
                GradientStop { position: 1; color: "#8fa863" }
            }
        }
        Icon {
            objectName: "imgEntryPointBG"
            size: parent.width
            height: parent.height
            sprite: panel.sprite
        }
        Repeater {
            model: panel.entrances
            Tappable {
                id: flag
                required property int index
                required property var modelData
                readonly property bool isChosen: panel.chosenEntrance === index
                objectName: "FlagMarker"
                x: modelData.x * ground.unit - width / 2
                y: modelData.y * ground.unit - height / 2
                z: isChosen ? 1 : 0
                width: 112
                height: 112
                transform: ButtonScale { button: flag }
                onClicked: panel.chosen(index)
                background: Item {
                    Rectangle {
                        visible: flag.isChosen
                        anchors { fill: parent; margins: -4 }
                        radius: width / 2
                        color: "#a0b6e06a"
                        border { width: 4; color: "#f4ffd0" }
                    }
                    Disc {
                        visible: !flag.isChosen
                        anchors.centerIn: parent
                        size: 84
                        rim: 5
                        face: flag.hovered ? Style.lit(Style.tyrian) : Style.tyrian
                        FocusRing { shown: flag.visualFocus; radius: 42 }
                    }
                }
                contentItem: Item {
                    Icon {
                        anchors.centerIn: parent
                        sprite: flag.isChosen ? "" : "arrowOuterGlow"
                        rotation: flag.modelData.angle
                        tint: Style.ivory
                        size: 46
                    }
                    Icon {
                        anchors { centerIn: parent; verticalCenterOffset: -10 }
                        size: 132
                        sprite: flag.isChosen ? "Figures/legionary" : ""
                    }
                }
            }
        }
        MapPlate {
            objectName: "HeadingSection"
            visible: panel.placeText
            x: 12
            y: 22
            width: name.width + 44
            height: 54
            Strong {
                id: name
                anchors.centerIn: parent
                markup: panel.placeText
                color: Style.gold
            }
        }
    }
    PriceButton {
        objectName: "BottomButtonsSection"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
        width: 420
        face: Style.laurel
    }
}
