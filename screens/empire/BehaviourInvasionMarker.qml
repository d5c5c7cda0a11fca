import QtQuick
import Rome

// The markers where invasions start, each with the progress of its waves above.
Fader {
    anchors.fill: parent

    Item {
        objectName: "markers"
        anchors.fill: parent
        property Component entry: Tappable {
            id: marker
            property point position
            property real completion
            property real nextWaveFill
            property string sprite
            property string name
            x: position.x - width / 2
            y: position.y - height
            width: 84
            height: 140
            transform: ButtonScale { button: marker }
            background: Item { FocusRing { shown: marker.visualFocus; radius: 14 } }
            contentItem: Item {
                InvasionPieChart {
                    anchors.horizontalCenter: parent.horizontalCenter
                    completion: marker.completion
                    nextWaveFill: marker.nextWaveFill
                }
                Icon {
                    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
                    size: 84
                    sprite: marker.sprite
                }
                Strong {
                    anchors {
                        horizontalCenter: parent.horizontalCenter
                        top: parent.bottom
                        topMargin: -6
                    }
                    markup: marker.name
                    color: Style.ivory
                    font.pixelSize: Style.small
                    style: Text.Outline
                }
            }
        }
    }
}
