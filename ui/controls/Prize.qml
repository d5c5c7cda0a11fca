import QtQuick

// A prize: a pack, a card, or a picture with its amount.
Loader {
    id: prize
    // { pack, name, glow, count }, or { card } with the other values of a BehaviourCard, or { sprite, name, count }.
    // `pack`, `card` and `sprite` name the picture. Each prize may also have a `hint`.
    property var record: ({})

    sourceComponent: record.pack ? pack
        : record.card ? card
        : thing

    Component {
        id: pack
        CardPackButtonObject {
            implicitWidth: 210
            picture: prize.record.pack
            name: prize.record.name
            glow: prize.record.glow
            count: prize.record.count
        }
    }
    Component {
        id: card
        BehaviourCard {
            size: 196
            picture: prize.record.card
            commodity: prize.record.commodity
            tier: prize.record.tier
            name: prize.record.name
            effect: prize.record.effect
            time: prize.record.time
            count: prize.record.count
            message: prize.record.message
        }
    }
    Component { id: thing; Rewards { isLarge: true; prizes: [prize.record] } }
    Hint { text: prize.record.hint ?? "" }
}
