import QtQuick
import Rome

// Some numbers in a row, with their names below. `items`: [{ value, name, sprite, hint }].
Row {
    id: figures

    property var items: []
    property color color: Style.ink
    property color nameColour: Style.inkSoft
    property bool centred  // figures and names are centred, instead of beginning at the left

    spacing: 36
    scale: Style.scaleToFit(implicitWidth, width)  // shrinks if the set width is too small
    transformOrigin: Item.Left

    Repeater {
        model: figures.items.length
        Item {
            id: figure
            required property int index
            readonly property var record: figures.items[index] ?? {}
            width: Math.max(value.width, name.width)
            height: value.height + name.height
            Amount {
                id: value
                objectName: "txtValue"
                x: figures.centred ? (parent.width - width) / 2 : 0
                sprite: figure.record.sprite ?? ""
                tint: figures.color
                size: 32
                markup: figure.record.value ?? ""
                color: figures.color
            }
            Label {
                id: name
                x: figures.centred ? (parent.width - width) / 2 : 0
                y: value.height
                markup: figure.record.name ?? ""
                color: figures.nameColour
                font.pixelSize: Style.small
            }
            Hint { text: figure.record.hint ?? "" }
        }
    }
}
