import QtQuick
import Rome

// A research in the list. A tap begins it; the button "i" turns the card over to its description.
Tappable {
    id: item

    property var offer  // a ResearchOffer
    property bool isTurned  // shows the description
    readonly property bool isLocked: offer.isRankTooLow

    function pulse() { ground.pulse() }

    implicitHeight: 172
    transform: ButtonScale { button: item }

    background: CardGround {
        id: ground
        card: item
        isLocked: item.isLocked
        shade: item.isLocked ? 0.2 : 0.5
    }
    contentItem: Item {
        PictureWell {
            visible: !item.isTurned
            x: 14
            y: 14
            width: 144
            height: parent.height - 28
            isGrey: item.isLocked
            sprite: item.offer.sprite
            pictureSize: 122
            Icon {
                objectName: "imgRankRequired"
                anchors.centerIn: parent
                sprite: item.isLocked ? "icnLock" : ""
                tint: Style.dusk
                size: 54
            }
        }
        Item {
            anchors {
                fill: parent
                margins: 14
                leftMargin: item.isTurned ? 24 : 178
                rightMargin: 16
            }

            Strong {
                objectName: "txtHeader"
                width: parent.width - 46
                height: 38
                verticalAlignment: Text.AlignTop
                markup: item.offer.name
                color: item.isLocked ? Style.inkSoft : Style.ink
                fontSizeMode: Text.Fit
                font.pixelSize: Style.body
            }
            Column {  // the effects of the next level
                visible: !item.isTurned
                y: item.isLocked ? 72 : 38
                spacing: item.isLocked ? -4 : 1
                Repeater {
                    model: item.offer.effects
                    Growth {
                        required property var modelData
                        objectName: "txtProgressLevel"
                        sprite: modelData.sprite
                        size: 30
                        now: modelData.now
                        next: modelData.next
                        nowColour: item.isLocked ? Style.inkSoft : Style.ink
                        nextColour: item.isLocked ? Style.inkSoft : Style.leaf
                        textSize: Style.body
                    }
                }
            }
            Paragraph {
                objectName: "txtInfo"
                visible: item.isTurned
                y: 40
                height: item.offer.time ? 70 : 100
                verticalAlignment: Text.AlignTop
                fontSizeMode: Text.Fit
                // The description, and what the player needs before the research is of any use
                markup: item.offer.about + (item.offer.awaits ? " " + item.offer.awaits + "." : "")
                font.pixelSize: Style.small
            }
            Amount {
                objectName: "txtResearchDuration"
                visible: item.isTurned && item.offer.time
                anchors.bottom: parent.bottom
                sprite: "timer"
                tint: Style.inkSoft
                size: 26
                markup: item.offer.time
                color: Style.inkSoft
                textSize: Style.small
            }
            Strong {
                visible: item.isLocked && !item.isTurned
                y: 42
                width: parent.width
                fontSizeMode: Text.HorizontalFit
                markup: item.offer.reason
                color: Style.clay
                font.pixelSize: Style.small
            }
            Strong {
                objectName: "txtAwaits"
                visible: !item.isLocked && !item.isTurned
                anchors { bottom: parent.bottom; bottomMargin: -6 }
                width: parent.width - (item.offer.isDone ? 0 : 90)
                height: 46
                verticalAlignment: Text.AlignBottom
                wrapMode: Text.WordWrap
                fontSizeMode: Text.Fit
                lineHeight: 0.85
                markup: item.offer.awaits
                color: Style.clay
                font.pixelSize: Style.tiny
            }
            Rectangle {  // the price: one research point
                visible: !item.isLocked && !item.isTurned && !item.offer.isDone
                anchors { right: parent.right; bottom: parent.bottom }
                width: 80
                height: 42
                radius: 19
                color: item.offer.reason ? Style.disabled : Style.laurel
                border { width: 2; color: item.offer.reason ? "#a5977f" : "#46592f" }
                Amount {
                    anchors.centerIn: parent
                    layoutDirection: Qt.RightToLeft
                    sprite: "ResourceIconsSheet/IcnResearch"
                    size: 32
                    pictureOpacity: item.offer.reason ? Style.pale : 1
                    markup: "1"
                    color: item.offer.reason ? Style.clay : Style.ivory
                    textSize: Style.body
                }
            }
        }
        Medal {
            objectName: "btnInfo"
            anchors { right: parent.right; top: parent.top; margins: -4 }
            size: Style.isLow ? 60 : 52
            sprite: item.isTurned ? "IcnEye" : "IcnInfo"
            onClicked: item.isTurned = !item.isTurned
        }
    }
}
