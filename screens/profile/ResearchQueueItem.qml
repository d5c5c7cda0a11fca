import QtQuick
import Rome

// An entry of the research queue, or a free place.
Tappable {
    id: slot

    property var entry  // a PlannedResearch
    property bool chosen  // the panel shows this research in place of the current one
    property string backHint  // says that a second tap on the chosen entry returns to the current research
    readonly property bool isTaken: entry.research

    implicitHeight: 108
    focusPolicy: Qt.ClickFocus

    background: RowGround { row: slot; chosen: slot.chosen }
    contentItem: Item {
        Carved {
            objectName: "txtNumeral"
            width: 84
            height: parent.height
            horizontalAlignment: Text.AlignHCenter
            markup: slot.entry.numeral
            color: slot.chosen ? Style.tyrian : Style.bronze
        }
        PictureWell {
            id: well
            x: 84
            width: 104
            height: parent.height - 20
            anchors.verticalCenter: parent.verticalCenter
            visible: slot.isTaken
            sprite: slot.entry.sprite
            pictureSize: height - 12
        }
        Rectangle {
            anchors.fill: well
            visible: !slot.isTaken
            color: Style.stripe
            border { width: Style.hair; color: Qt.alpha(Style.bronze, 0.5) }
            Disc {
                anchors.centerIn: parent
                visible: slot.entry.isNextFree
                size: 50
                face: Style.laurel
                sprite: "IcnCross"  // a plus
            }
        }
        Column {
            anchors {
                left: well.right
                leftMargin: 22
                right: startTime.left
                rightMargin: 16
                verticalCenter: parent.verticalCenter
            }
            Strong {
                width: parent.width
                elide: Text.ElideRight
                markup: slot.entry.name
                color: slot.isTaken ? Style.ink
                    : slot.entry.isNextFree ? Style.leaf
                    : Style.inkDisabled
                font.pixelSize: Style.body
            }
            Label {
                markup: slot.entry.note
                visible: markup
                color: Style.inkSoft
                font.pixelSize: Style.small
            }
        }
        Strong {
            id: startTime
            objectName: "txtTime"
            anchors { right: parent.right; rightMargin: 22; verticalCenter: parent.verticalCenter }
            markup: slot.chosen ? slot.backHint : slot.entry.time
            color: slot.chosen ? Style.tyrian : Style.ink
            font.pixelSize: Style.body
        }
    }
}
