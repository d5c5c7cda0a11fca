import QtQuick
import QtQuick.Templates as T
import Rome

// A choice among several texts: a field that unfolds a list over everything else.
T.AbstractButton {
    id: choice

    readonly property bool worksAfterWorldEnd: true  // Fader.cpp: can be tapped after the world's end
    property var options: []
    property int selectedIndex
    signal chosen

    readonly property bool unfolded: !!list.item?.visible

    property int highlightedIndex  // the row that the arrow keys have reached; Return chooses it

    function unfold() {
        list.active = true
        highlightedIndex = selectedIndex
        list.item.showRows()
    }
    function fold() {
        list.item.visible = false
        list.item.parent = choice  // takes the list out of the overlay
        Style.overlay.noteFolded(choice)
    }
    function choose(index) {
        if (unfolded) fold()
        if (index === selectedIndex || index < 0 || index >= options.length) return
        selectedIndex = index
        chosen()
    }

    implicitWidth: 420
    implicitHeight: Style.touch
    hoverEnabled: true
    onClicked: unfolded ? fold() : unfold()
    function step(offset) {
        if (!unfolded) return unfold()
        highlightedIndex = Math.max(0, Math.min(options.length - 1, highlightedIndex + offset))
        list.item.showRows()
    }
    Keys.onUpPressed: step(-1)
    Keys.onDownPressed: step(1)
    Keys.onReturnPressed: unfolded ? choose(highlightedIndex) : unfold()

    background: FieldGround {
        hasFocus: choice.visualFocus
        color: !choice.enabled ? Style.disabled
            : choice.hovered ? Style.paperLit
            : Style.field
    }
    contentItem: Item {
        Strong {
            anchors {
                left: parent.left
                leftMargin: 22
                right: arrow.left
                rightMargin: 12
                verticalCenter: parent.verticalCenter
            }
            markup: choice.options[choice.selectedIndex] ?? ""
            font.pixelSize: Style.body
            fontSizeMode: Text.HorizontalFit
            opacity: choice.enabled ? 1 : Style.pale
        }
        Icon {
            id: arrow
            anchors { right: parent.right; rightMargin: 18; verticalCenter: parent.verticalCenter }
            sprite: "arrowOuterGlow"
            tint: Style.inkSoft
            size: 28
            rotation: choice.unfolded ? 270 : 90
        }
    }
    Loader {
        id: list
        active: false  // created when it is first unfolded
        sourceComponent: Item {
            id: dropDown
            width: choice.width
            visible: false

            readonly property int rowHeight: 64

            function showRows() {
                parent = Style.overlay
                const corner = Style.overlay.mapFromItem(choice, 0, 0)
                const count = choice.options.length
                const visibleRows = count > 7 ? 6.5 : count  // half a row at the end shows that there are more
                height = visibleRows * rowHeight + 12
                x = corner.x
                const below = corner.y + choice.height
                const fitsBelow = below + height + 12 < Style.overlay.height
                y = fitsBelow ? below + 4 : Math.max(4, corner.y - height - 4)
                visible = true
                rows.positionViewAtIndex(choice.highlightedIndex, ListView.Contain)
                Style.overlay.noteUnfolded(choice)
            }

            MouseArea {  // a tap elsewhere folds the list
                parent: dropDown.visible ? Style.overlay : dropDown
                anchors.fill: parent
                z: -1
                onPressed: choice.fold()
                onWheel: {}  // nothing below scrolls
            }
            Frame {
                anchors.fill: parent
                ornate: false
                hasBorderLines: false
                ground: "parchment"
            }
            ListView {
                id: rows
                anchors { fill: parent; margins: 6 }
                clip: true
                boundsBehavior: Flickable.StopAtBounds
                model: choice.options
                delegate: ThingRow {
                    required property int index
                    required property string modelData
                    width: rows.width
                    height: dropDown.rowHeight
                    text: modelData
                    chosen: index === choice.highlightedIndex
                    focusPolicy: Qt.NoFocus
                    onClicked: choice.choose(index)
                }
            }
        }
    }
}
