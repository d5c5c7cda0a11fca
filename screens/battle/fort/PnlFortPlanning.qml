import QtQuick
import Rome

// The plan of a fort: points and costs at the left, items to build at the bottom. The field is behind it.
Fader {
    id: panel

    property string planning: "editing"  // "editing", "needsRepair" or "repairing"
    property real ringFill  // 0 to 1
    property bool exceedsPoints  // the plan needs more points than the fort has
    property string pointsHint
    readonly property bool isDamaged: planning !== "editing"

    anchors.fill: parent

    Item {
        id: side
        objectName: "LeftPanel"
        width: 432
        height: parent.height

        Frame {
            anchors { fill: parent; margins: -20; rightMargin: 0 }
            ornate: false
        }
        Column {
            id: facts
            objectName: "top"
            anchors {
                left: parent.left
                right: parent.right
                top: parent.top
                leftMargin: 24
                rightMargin: 32
                topMargin: Style.isLow ? 12 : 22
            }
            spacing: Style.isLow ? 9 : 16

            Carved {
                objectName: "txtTitle"
                anchors.horizontalCenter: parent.horizontalCenter
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                fontSizeMode: Text.HorizontalFit
                color: Style.tyrian
                font.pixelSize: Style.large
            }
            Item {  // unused points, or the percentage of a repair
                objectName: "ring"
                anchors.horizontalCenter: parent.horizontalCenter
                width: Style.isLow ? 320 : 250
                height: Style.isLow ? 62 : 250
                readonly property color paint: panel.isDamaged ? Style.laurel
                    : panel.exceedsPoints ? Style.clay
                    : Style.tyrian
                Arc {
                    visible: !Style.isLow
                    anchors.fill: parent
                    thickness: 24
                    ground: "#d3c4a6"
                    color: parent.paint
                    fill: panel.ringFill
                }
                Progress {
                    visible: Style.isLow
                    anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
                    face: parent.paint
                    fill: panel.ringFill
                }
                Icon {
                    visible: !Style.isLow
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: 52
                    sprite: panel.isDamaged ? "IcnBuild" : "IcnFort"
                    tint: Style.inkSoft
                }
                Strong {
                    objectName: "txtRing"
                    x: Style.isLow ? parent.width / 2 - 6 - width : (parent.width - width) / 2
                    y: Style.isLow ? 0 : 88
                    font.pixelSize: Style.isLow ? Style.title : Style.display
                }
                Label {
                    objectName: "txtRingWord"
                    x: Style.isLow ? parent.width / 2 + 6 : (parent.width - width) / 2
                    y: Style.isLow ? 5 : 154
                    color: Style.inkSoft
                    font.pixelSize: Style.small
                }
            }
            Slider {
                objectName: "SliderRepair"
                visible: panel.planning === "needsRepair"
                width: parent.width
                from: 0
                to: 100
                stepSize: 1
                value: 100
            }
            Row {
                anchors.horizontalCenter: parent.horizontalCenter
                spacing: 10
                Label { objectName: "txtFortPointsWord"; color: Style.inkSoft }
                Strong {
                    objectName: "txtFortPoints"
                    font.pixelSize: Style.body
                    color: panel.exceedsPoints ? Style.clay : Style.ink
                    Hint { text: panel.pointsHint }
                }
            }
            Column {
                objectName: "ResourceCostSection"
                width: parent.width
                spacing: Style.isLow ? 8 : 12
                Hairline {}
                Strong {
                    objectName: "txtResourceCostHeading"
                    width: parent.width
                    fontSizeMode: Text.HorizontalFit
                    font.pixelSize: Style.body
                }
                Grid {
                    columns: 3
                    spacing: 10
                    Repeater {
                        model: 5
                        GoodsTile {
                            required property int index
                            objectName: "CostItem" + (index + 1)
                            width: (facts.width - 20) / 3
                            isSmall: Style.isLow
                            pressable: false
                        }
                    }
                    GoodsTile {  // the time that a repair takes, beside the five prices
                        objectName: "txtTime"
                        width: (facts.width - 20) / 3
                        isSmall: Style.isLow
                        pressable: false
                        background: null
                        sprite: "timer"
                    }
                }
            }
        }
        Sheet {  // describes the selected item, or what the player can do
            objectName: "note"
            anchors { left: facts.left; right: facts.right; top: facts.bottom; topMargin: Style.isLow ? 8 : 16 }
            height: texts.height + 24
            visible: note.markup && y + height < buttons.y  // hidden if there is no room above the buttons
            Column {
                id: texts
                x: 18
                y: 10
                width: parent.width - 36
                Strong {
                    objectName: "txtNoteTitle"
                    width: parent.width
                    visible: markup
                    color: Style.tyrian
                    font.pixelSize: Style.body
                }
                Paragraph {
                    id: note
                    objectName: "txtRepairMessage"
                    color: Style.inkSoft
                    font.pixelSize: Style.small
                }
            }
        }
        Row {
            id: buttons
            objectName: "saveAndExitButtons"
            anchors {
                left: facts.left
                right: facts.right
                bottom: parent.bottom
                bottomMargin: Style.isLow ? 16 : 28
            }
            spacing: Style.gap
            Button {
                objectName: "btnCancelEditingFort"
                width: panel.planning === "repairing" ? parent.width : 156
                face: Style.stone
            }
            PriceButton {  // explains why the plan can't be saved
                objectName: "btnSaveFort"
                visible: !panel.isDamaged
                width: parent.width - 168
                height: Style.touch
            }
            PriceButton {  // explains why a repair isn't possible
                objectName: "btnRepair"
                visible: panel.planning === "needsRepair"
                width: parent.width - 168
                height: Style.touch
                face: Style.laurel
            }
        }
    }

    Item {  // items to build
        objectName: "AvailableTroopsPanel"
        anchors { left: side.right; right: parent.right; bottom: parent.bottom }
        height: 168
        opacity: panel.isDamaged ? Style.pale : 1
        enabled: !panel.isDamaged

        Rectangle {
            anchors.fill: parent
            gradient: Blend { from: Qt.alpha(Style.dusk, 0); to: Qt.alpha(Style.dusk, 0.75) }
        }
        Flickable {
            id: strip
            anchors {
                left: parent.left
                right: tools.left
                top: parent.top
                bottom: parent.bottom
                leftMargin: 24
                rightMargin: 16
            }
            contentWidth: cards.width
            clip: width < contentWidth
            interactive: width < contentWidth
            WheelScroll { list: strip }
            Row {
                id: cards
                objectName: "Content"
                property Component entry: FortCard {}
                height: parent.height
                spacing: 10
            }
        }
        Row {
            id: tools
            anchors {
                right: parent.right
                rightMargin: 24
                bottom: parent.bottom
                bottomMargin: 38
            }
            spacing: 14
            Medal {
                objectName: "btnDelete"
                size: 84
                face: checked ? Style.laurel : Style.clay
                sprite: "IcnSpade"
                checkable: true
            }
            Medal { objectName: "btnDeleteAll"; size: 84; face: Style.dusk; sprite: "IcnRaze" }
        }
    }
    Row {  // buttons above the item that is being placed
        objectName: "topRightBtns"
        visible: false
        spacing: 16
        Medal { objectName: "btnConfirmPlacement"; face: Style.laurel; sprite: "IcnAccept" }
        Medal { objectName: "btnCancelPlacement"; face: Style.clay; sprite: "IcnCancel" }
    }
}
