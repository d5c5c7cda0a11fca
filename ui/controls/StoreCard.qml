import QtQuick

// A game card with the values of a CardRow: ui/CardRow.h.
BehaviourCard {
    property var record: ({})

    size: 200
    tier: record?.tier ?? 1
    sprite: record?.sprite ?? ""
    commodity: record?.commodity ?? ""
    name: record?.name ?? ""
    effect: record?.effect ?? ""
    time: record?.time ?? ""
    count: record?.count ?? -2  // kNoCount: shows no number
    cost: record?.cost ?? ""
    reason: record?.reason ?? ""
    chosen: !!record?.isChosen
    hint: faceDown ? "" : record?.hint ?? ""
}
