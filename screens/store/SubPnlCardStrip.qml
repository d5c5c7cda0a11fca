import QtQuick
import Rome

// A row of cards within another panel.
Fader {
    id: strip

    property var cards: []
    property string emptyText
    signal chosen(int index)

    anchors.fill: parent

    Notice { visible: !strip.cards.length; markup: strip.emptyText }
    ListView {
        id: row
        anchors.fill: parent
        clip: true
        orientation: ListView.Horizontal
        boundsBehavior: Flickable.StopAtBounds
        spacing: Style.gap
        model: strip.cards
        delegate: StoreCard {
            required property int index
            required property var modelData
            objectName: "heldCard" + modelData.id
            size: (strip.height - 14) * Style.cardRatio
            y: 12
            record: modelData
            enabled: true
            onClicked: strip.chosen(index)
        }
        WheelScroll { list: row }
    }
}
