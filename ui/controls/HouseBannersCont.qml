import QtQuick
import Rome

// The banners of the seven houses, each with an amount. A tap on a banner chooses the house or no longer chooses it.
// `amounts`: seven texts; null hides a house. `chosen`: seven booleans.
Row {
    id: row

    property var amounts: ["", "", "", "", "", "", ""]
    property var chosen: [true, true, true, true, true, true, true]
    property int bScale: 1  // as in GodBanner
    property bool pressable
    property color color: Style.ink
    signal toggled(int god)

    function isPresent(god) { return (amounts[god] ?? null) !== null }
    // Hidden houses are taken out of the choice, since the player can't have meant them.
    function toggle(toggledGod) {
        chosen = Array.from(chosen, (isChosen, god) => {
            if (!isPresent(god)) return false
            return god === toggledGod ? !isChosen : isChosen
        })
        toggled(toggledGod)
    }

    spacing: 20

    Repeater {
        model: 7
        Column {
            id: house
            required property int index
            visible: row.isPresent(index)
            spacing: 6
            GodBanner {
                anchors.horizontalCenter: parent.horizontalCenter
                god: house.index
                bScale: row.bScale
                enabled: row.pressable
                opacity: row.chosen[house.index] ? 1 : Style.pale
                onClicked: row.toggle(house.index)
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
