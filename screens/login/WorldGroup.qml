import QtQuick
import Rome

// A list of worlds with a heading. A tap on a row enters the world.
Column {
    id: group

    property string title
    property Component entry: ThingRow {
        id: world

        property string caption  // what a tap does, or why it isn't possible
        property bool isOpen: true
        signal infoTapped

        width: group.width
        height: 92
        sprite: "IcnMap"
        Button {
            text: world.caption
            enabled: world.isOpen
            width: 150
            height: 60
            anchors.verticalCenter: parent.verticalCenter
            onClicked: world.clicked()
        }
        Medal {
            sprite: "IcnInfo"
            size: 60
            face: Style.dusk
            anchors.verticalCenter: parent.verticalCenter
            onClicked: world.infoTapped()
        }
    }

    Caption { markup: group.title; visible: markup }
}
