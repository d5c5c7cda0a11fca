import QtQuick
import Rome

// All cards in play with their remaining time. The city's centre has a row for each building, in which only the first
// card works.
Fader {
    id: page

    property var lines: []  // of the city centre: [{ name, cards }]
    property string startsIn  // the words before the time until a card starts
    property string untilUsedText  // for a card that only works when it is used

    anchors.fill: parent

    Strong {
        id: header
        objectName: "txtHeader"
        height: Style.touch
        color: Style.tyrian
        font.pixelSize: Style.heading
    }
    Paragraph {
        objectName: "txtNote"
        anchors {
            left: header.right
            right: groups.left
            verticalCenter: groups.verticalCenter
            margins: 28
        }
        color: Style.inkSoft
        font.pixelSize: Style.small
    }
    Segments { id: groups; objectName: "Buttons"; anchors.right: parent.right }
    Tiles {
        objectName: "ScrollGrid"
        visible: !page.lines.length
        anchors { fill: parent; topMargin: Style.touch + 16 }
        topMargin: 16
        tileWidth: 230
        tileHeight: 380
        emptySprite: "IcnCards"
        delegate: Item {
            required property var modelData
            width: GridView.view.cellWidth
            height: GridView.view.cellHeight
            RunningCard {
                anchors.horizontalCenter: parent.horizontalCenter
                size: 230
                card: parent.modelData
            }
        }
    }
    Scroll {
        visible: page.lines.length
        anchors { fill: parent; topMargin: Style.touch + 16 }
        spacing: 20
        Repeater {
            model: page.lines
            Sheet {
                id: line
                required property var modelData
                width: page.width - Style.rail
                height: 352
                Strong {
                    x: 28
                    width: 210
                    height: parent.height
                    wrapMode: Text.Wrap
                    markup: line.modelData.name
                    color: Style.tyrian
                }
                Row {
                    x: 250
                    y: 20
                    spacing: 28
                    Repeater {
                        model: line.modelData.cards
                        RunningCard { required property var modelData; size: 188; card: modelData }
                    }
                }
            }
        }
    }

    component RunningCard: Item {  // a card with its remaining time, or the time until it starts
        id: running
        property var card
        property alias size: face.size
        width: face.width
        height: face.height
        StoreCard {
            id: face
            opacity: running.card.isWaiting ? Style.pale : 1
            record: running.card
            note: running.card.until > 0 ? "" : page.untilUsedText
        }
        Hint { text: running.card.hint }
        Countdown {
            id: clock
            until: running.card.until
            form: ({ showColons: false, numSignificantvalues: 2, spaceAroundColons: true })  // "1d 2h"
        }
        Tag {
            visible: running.card.until > 0
            anchors {
                horizontalCenter: parent.horizontalCenter
                verticalCenter: parent.bottom
                verticalCenterOffset: 4
            }
            width: Math.min(parent.width + 12, implicitWidth)
            radius: 4
            face: running.card.isWaiting ? Style.dusk : Style.laurel
            markup: (running.card.isWaiting ? page.startsIn + " " : "") + clock.text
        }
    }
}
