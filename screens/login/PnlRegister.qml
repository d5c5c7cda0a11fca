import QtQuick
import Rome

// Asks a guest to register, and shows the reward: cards, face down.
PanelFrame {
    w: 1080
    h: Math.max(cards.height, texts.height) + 112

    Item {
        id: cards
        objectName: "cardsObj"
        width: 400
        height: 380
        Rays {
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: -80 }
            size: 480
        }
        Repeater {
            // Each tier has a back of its own. The last card lies on top.
            model: [{ tier: 3, angle: -14 }, { tier: 7, angle: 14 }, { tier: 5, angle: 0 }]
            BehaviourCard {
                required property var modelData
                x: (cards.width - width) / 2 + 5.5 * modelData.angle
                y: 18 + Math.abs(modelData.angle)
                size: 180
                faceDown: true
                turnTime: 0
                tier: modelData.tier
                rotation: modelData.angle
            }
        }
        Label {
            objectName: "txt"
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
            color: Style.clay
        }
    }
    Column {
        id: texts
        anchors {
            left: cards.right
            leftMargin: 40
            right: parent.right
            rightMargin: 12
            verticalCenter: parent.verticalCenter
        }
        spacing: 22
        Paragraph { objectName: "txtTop"; lineHeight: 1.1; font.pixelSize: Style.title }
        Paragraph { objectName: "txtBottom"; color: Style.inkSoft }
        Item { width: 1; height: 2 }  // more space above the button
        Button {
            objectName: "btnRectangle"
            width: Math.max(340, implicitWidth)
            height: 84
            face: Style.laurel
        }
    }
}
