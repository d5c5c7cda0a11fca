import QtQuick
import Rome

// The seal and name of a forum's owner on the map, in one of two sizes.
Item {
    property bool isFar  // the map is zoomed out: the smaller size, so that all names have room
    width: 0
    height: 0
    scale: Style.unit * (isFar ? 0.7 : 1)

    UserSealAndSurround {
        objectName: "UserSealAndSurround"
        x: -width / 2
        y: -height + 4
        enabled: false
        size: 50
        hasNameBeside: true
    }
}
