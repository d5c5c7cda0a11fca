import QtQuick
import Rome

// A player in a list, with seal, name, a second line and a figure.
RowBase {
    id: row

    property string seal
    property int rank
    property string leader  // "prefectus", "deputy" or empty, as in UserSealAndSurround
    property int god: -1  // the player's house, whose banner stands before the figure; -1 = no banner

    before: UserSealAndSurround {
        anchors { centerIn: parent; verticalCenterOffset: -2 }
        size: 60
        seal: row.seal
        rank: row.rank
        leader: row.leader
    }
    Loader {
        anchors.verticalCenter: parent.verticalCenter
        active: row.god >= 0
        visible: active
        sourceComponent: GodBanner {
            god: row.god
            bScale: 0  // the smallest
            opacity: row.reason ? Style.pale : 1
        }
    }
}
