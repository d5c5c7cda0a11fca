import QtQuick
import Rome

// The choice of a border or an emblem: the current one between its neighbours. The row has no end: after the last comes
// the first.
Row {
    id: part

    property string folder  // folder of the pictures, in Seals
    property var options: []
    property int selectedIndex  // index in the list; -1 = the seal's part isn't in the list and can't be changed
    property color ground: Style.ivory
    property color ink: "#000"
    signal moved(int offset)

    component Sample: Disc {
        id: sample
        property int offset
        anchors.verticalCenter: parent.verticalCenter
        size: offset ? 88 : 144
        rim: offset ? 3 : 6
        face: part.ground
        opacity: offset ? 0.55 : 1
        Icon {
            anchors.centerIn: parent
            size: Math.round(parent.width * (part.folder === "Borders" ? 0.82 : 0.6))
            readonly property int index: part.selectedIndex + parent.offset + part.options.length  // wraps around
            sprite: part.selectedIndex < 0 || !part.options.length ? ""
                : "Seals/" + part.folder + "/" + part.options[index % part.options.length]
            tint: part.ink
        }
        TapHandler { enabled: sample.offset; onTapped: part.moved(sample.offset) }
    }
    component ArrowButton: Arrow { size: Style.touch; anchors.verticalCenter: parent.verticalCenter }

    height: 144
    spacing: 18

    ArrowButton { iconAngle: 180; onClicked: part.moved(-1) }
    Sample { offset: -1 }
    Sample {}
    Sample { offset: 1 }
    ArrowButton { onClicked: part.moved(1) }
}
