import QtQuick

// A prize: a pack, a card, or a picture with its amount.
Loader {
    id: prize
    // { pack, name, glow, count }, or a CardRow that may have a `message`, or { sprite, name, count }. `pack` and
    // `sprite` name the picture. Each prize may also have a `hint`.
    property var record: ({})

    sourceComponent: record.pack ? pack
        : record.tier ? card
        : thing

    Component {
        id: pack
        CardPackButtonObject {
            width: 210
            sprite: prize.record.pack
            name: prize.record.name
            glow: prize.record.glow
            count: prize.record.count
        }
    }
    Component {
        id: card
        StoreCard {
            size: 196
            record: prize.record
            hint: ""  // the prize shows it
            message: prize.record.message ?? ""
        }
    }
    Component { id: thing; Rewards { isLarge: true; prizes: [prize.record] } }
    Hint { text: prize.record.hint ?? "" }
}
