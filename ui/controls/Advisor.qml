import QtQuick
import Rome

// An advisor with a text and at most one button. The portrait is a bust that stands on the lower edge of its frame.
// ui/Advisor.h has the class.
Item {
    id: advisor

    property string sprite: "AdvisorsSheet/WomanAdvisor"
    property string name
    property alias text: speech.fullText
    property string buttonText
    property bool atRight  // the portrait is at the right of the text
    property alias reveals: speech.reveals  // shows the text letter by letter, and the button afterwards
    signal buttonTapped

    readonly property real nameOverhang: name ? 22 : 0  // part of the name's plate below the portrait's frame

    implicitWidth: 800
    implicitHeight: Math.max(niche.height, bubble.height)

    Item {
        id: niche
        x: advisor.atRight ? parent.width - width : 0
        width: 204
        height: portrait.height + advisor.nameOverhang

        Plate {
            id: portrait
            width: parent.width
            height: 250
            rim: 6
            face: "#7a4a66"
            Item {
                anchors { fill: parent; margins: 7 }
                clip: true
                Icon {
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: -20
                    size: 260
                    sprite: "Ornaments/light"
                    opacity: 0.75
                }
                Icon {
                    objectName: "imgAdvisor"
                    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
                    sprite: advisor.sprite
                    size: 222
                }
            }
        }
        Plate {
            visible: advisor.name
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
            width: Math.max(150, title.implicitWidth + 40)
            height: 46
            radius: 3
            Carved {
                id: title
                anchors.centerIn: parent
                markup: advisor.name
                color: Style.gold
                font { pixelSize: Style.small; letterSpacing: 1 }
            }
        }
    }
    Callout {
        id: bubble
        visible: advisor.text
        x: advisor.atRight ? 0 : niche.width + 28
        anchors {
            verticalCenter: parent.verticalCenter
            verticalCenterOffset: -advisor.nameOverhang / 2  // beside the portrait's middle
        }
        width: parent.width - niche.width - 28
        height: lines.height + 48
        tipX: advisor.atRight ? width : 0
        tipY: height / 2
        Column {
            id: lines
            x: 30
            y: 24
            width: parent.width - 60
            spacing: 10
            Speech { id: speech; objectName: "txtSpeech" }
            Item { visible: advisor.buttonText; width: 1; height: 4 }  // more room above the button
            Button {
                objectName: "btn"
                visible: text
                enabled: speech.isFinished
                opacity: speech.isFinished ? 1 : 0
                Behavior on opacity { NumberAnimation { duration: Style.quick } }
                text: advisor.buttonText
                onClicked: advisor.buttonTapped()
            }
        }
    }
}
