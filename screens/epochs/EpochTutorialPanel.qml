import QtQuick
import Rome

// Explains with two pictures how a god's house wins an epoch.
PanelFrame {
    id: panel

    property string raceText  // text of the first picture
    property string winText  // text of the second picture
    property int roundsToWin  // number of rounds that win an epoch; 0 = not shown

    w: 1120
    h: 720
    ground: "parchment"

    Row {
        objectName: "messageBox"
        anchors.horizontalCenter: parent.horizontalCenter
        height: parent.height
        spacing: 48
        Lesson {
            objectName: "txt1"
            text: panel.raceText
            Row {
                anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
                spacing: 8
                Repeater {  // three of the houses, with different amounts of glory
                    model: [{ god: 0, shaftHeight: 54 }, { god: 4, shaftHeight: 120 }, { god: 6, shaftHeight: 84 }]
                    EpochsScreenPillarObject {
                        required property var modelData
                        anchors.bottom: parent?.bottom
                        width: 140
                        god: modelData.god
                        shaftHeight: modelData.shaftHeight
                        statueHeight: 130
                    }
                }
            }
        }
        Hairline {
            width: Style.hair
            height: parent.height - 40
            anchors.verticalCenter: parent.verticalCenter
            opacity: 0.6
        }
        Lesson {
            objectName: "txt2"
            text: panel.winText
            Rays { anchors.centerIn: flame; size: 420 }
            EpochFlame {
                id: flame
                objectName: "EpochFlame"
                anchors {
                    horizontalCenter: parent.horizontalCenter
                    bottom: parent.bottom
                    bottomMargin: 20
                }
                size: 280
                roundsWon: panel.roundsToWin  // the flame of a house that has won the epoch
            }
        }
    }

    component Lesson: Item {
        property string text
        default property alias picture: scene.data
        width: 470
        height: parent.height
        Item { id: scene; width: parent.width; height: 370 }
        Centred {
            anchors { top: scene.bottom; topMargin: 28 }
            markup: parent.text
        }
    }
}
