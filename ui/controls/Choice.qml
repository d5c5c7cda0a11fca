import QtQuick
import QtQuick.Templates as T
import Rome

// One of several: a field that unfolds its list over everything else.
T.AbstractButton {
    id: choice

    readonly property bool reads: true  // goes on when the world has ended
    property var options: []
    property int at
    signal chosen

    function unfold() {
        list.parent = Style.overlay
        const place = Style.overlay.mapFromItem(choice, 0, 0)
        const high = (options.length > 7 ? 6.5 : options.length) * 64 + 12  // half a row tells that there are more
        list.x = place.x; list.height = high
        list.y = place.y + choice.height + high + 12 < Style.overlay.height ? place.y + choice.height + 4 : Math.max(4, place.y - high - 4)
        list.visible = true
        rows.positionViewAtIndex(at, ListView.Contain)
        Style.overlay.unfold(choice)
    }
    function fold() { list.visible = false; list.parent = choice; Style.overlay.folded(choice) }
    function choose(index) {
        fold()
        if (index === at || index < 0 || index >= options.length) return
        at = index
        chosen()
    }

    implicitWidth: 420; implicitHeight: Style.touch
    hoverEnabled: true
    onClicked: list.visible ? fold() : unfold()
    Keys.onUpPressed: choose(at - 1)
    Keys.onDownPressed: choose(at + 1)
    Keys.onReturnPressed: clicked()

    background: Rectangle {
        radius: 4
        color: !choice.enabled ? Style.spent : choice.hovered ? Style.paperLit : "#f6ecd8"
        border { width: choice.visualFocus ? 3 : 2; color: choice.visualFocus ? Style.tyrian : Style.bronze }
    }
    contentItem: Item {
        Strong {
            anchors { left: parent.left; leftMargin: 22; right: arrow.left; rightMargin: 12; verticalCenter: parent.verticalCenter }
            markup: choice.options[choice.at] ?? ""
            font.pixelSize: Style.body
            fontSizeMode: Text.HorizontalFit
            opacity: choice.enabled ? 1 : 0.6
        }
        Icon {
            id: arrow
            anchors { right: parent.right; rightMargin: 18; verticalCenter: parent.verticalCenter }
            sprite: "arrowOuterGlow"; tint: Style.inkSoft; size: 28; rotation: list.visible ? 270 : 90
        }
    }
    Item {
        id: list
        width: choice.width
        visible: false
        MouseArea {  // a tap anywhere else folds it
            parent: list.visible ? Style.overlay : list
            anchors.fill: parent
            z: -1
            onPressed: choice.fold()
            onWheel: {}
        }
        Frame { anchors.fill: parent; ornate: false; lined: false; ground: "parchment" }
        ListView {
            id: rows
            anchors { fill: parent; margins: 6 }
            clip: true
            boundsBehavior: Flickable.StopAtBounds
            model: choice.options
            delegate: ThingRow {
                required property int index
                required property string modelData
                width: rows.width; implicitHeight: 64
                text: modelData
                chosen: index === choice.at
                focusPolicy: Qt.NoFocus
                onClicked: choice.choose(index)
            }
        }
    }
}
