import QtQuick
import Rome

// The seal and name of a forum's owner on the map, in one of two sizes.
Item {
    id: plate

    property bool isFar  // the map is zoomed out: the smaller size, so that all names have room
    property string hint  // explains the marks on the seal
    width: 0
    height: 0
    scale: Style.unit * (isFar ? 0.7 : 1)

    UserSealAndSurround {
        id: person
        objectName: "UserSealAndSurround"
        x: -width / 2
        y: -height + 4
        size: 50
        hasNameBeside: true
    }
    Item {  // the seal is disabled, so it can't have the hint itself
        anchors.fill: person
        Hint { text: plate.opacity > 0.5 ? plate.hint : "" }
    }
}
