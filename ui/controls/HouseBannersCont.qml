import QtQuick
import Rome

// The banners of the seven houses, each with an amount. `amounts`: seven texts; null hides a house. `chosen`: seven
// booleans.
Row {
    id: row

    property var amounts: ["", "", "", "", "", "", ""]
    property var chosen: [true, true, true, true, true, true, true]
    property int bScale: 1          // as in GodBanner
    property bool pressable
    property color color: Style.ink
    signal picked(int god)

    spacing: 20

    Repeater {
        model: 7
        Column {
            id: house
            required property int index
            visible: (row.amounts[index] ?? null) !== null
            spacing: 6
            GodBanner {
                anchors.horizontalCenter: parent.horizontalCenter
                god: house.index
                bScale: row.bScale
                pressable: row.pressable
                opacity: row.chosen[house.index] ? 1 : 0.45
                onClicked: {
                    row.chosen = Array.from(row.chosen, (isChosen, god) => god === house.index ? !isChosen : isChosen)
                    row.picked(house.index)
                }
            }
            Strong {
                anchors.horizontalCenter: parent.horizontalCenter
                markup: row.amounts[house.index] ?? ""
                visible: markup
                color: row.color
                font.pixelSize: Style.small
            }
        }
    }
}
