import QtQuick

// A prize: a pack, a card, or a picture with its amount.
Loader {
    id: prize
    property var what: ({})         // { pack } or { card } with the values for that control, or { sprite, name, count }

    sourceComponent: what.pack ? pack : what.card ? card : thing

    Component {
        id: pack
        CardPackButtonObject {
            implicitWidth: 210
            picture: prize.what.pack; name: prize.what.name; glow: prize.what.glow; count: prize.what.count
        }
    }
    Component {
        id: card
        BehaviourCard {
            size: 196; enabled: false
            picture: prize.what.card; commodity: prize.what.commodity; tier: prize.what.tier
            name: prize.what.name; effect: prize.what.effect; time: prize.what.time; count: prize.what.count; message: prize.what.message
        }
    }
    Component { id: thing; Rewards { large: true; prizes: [prize.what] } }
    Hint { text: prize.what.hint ?? "" }
}
