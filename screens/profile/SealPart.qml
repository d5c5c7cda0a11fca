import QtQuick
import Rome

// A border or an emblem: the one on the seal between its neighbours. It goes round.
Row {
    id: part

    property string folder          // of Seals
    property var options: []
    property int at                 // below 0: it isn't one of them, and stays
    property color ground: "#fbf3e1"
    property color ink: "#000"
    signal moved(int by)

    component Sample: Plate {
        id: sample
        property int by
        anchors.verticalCenter: parent.verticalCenter
        width: by ? 88 : 144; height: width; radius: width / 2
        rim: by ? 3 : 6
        face: part.ground
        opacity: by ? 0.55 : 1
        Icon {
            anchors.centerIn: parent
            size: Math.round(parent.width * (part.folder === "Borders" ? 0.82 : 0.6))
            sprite: part.at < 0 || !part.options.length ? "" : "Seals/" + part.folder + "/" + part.options[(part.at + parent.by + part.options.length) % part.options.length]
            tint: part.ink
        }
        TapHandler { enabled: sample.by; onTapped: part.moved(sample.by) }
    }
    component Way: Arrow { size: Style.touch; anchors.verticalCenter: parent.verticalCenter }

    height: 144
    spacing: 18

    Way { turn: 180; onClicked: part.moved(-1) }
    Sample { by: -1 }
    Sample {}
    Sample { by: 1 }
    Way { onClicked: part.moved(1) }
}
