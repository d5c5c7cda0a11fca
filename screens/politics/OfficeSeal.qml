import QtQuick
import Rome

// The seal of a leader or deputy, or an empty place. Cities, alliances and gods' houses mark both alike.
UserSealAndSurround {
    property int number  // 0 = the leader; then the deputies
    property var person: ({})  // { seal, rank }; without a seal the office is vacant

    empty: !person.seal
    enabled: !empty
    seal: person.seal ?? ""
    rank: person.rank ?? 0
    leader: number ? "deputy" : "prefectus"
}
