import QtQuick

// A game card with the values of a CardRow.
BehaviourCard {
    property var what: ({})

    size: 200
    tier: what?.tier ?? 1; picture: what?.picture ?? ""; commodity: what?.commodity ?? ""
    name: what?.name ?? ""; effect: what?.effect ?? ""; time: what?.time ?? ""
    count: what?.count ?? -2; cost: what?.cost ?? ""; reason: what?.reason ?? ""; chosen: what?.isChosen ?? false; hint: faceDown ? "" : what?.hint ?? ""
}
