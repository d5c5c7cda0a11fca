import QtQuick
import Rome

// Who lives at a forum, on the map: as large as in panels, whatever the map's zoom.
Item {
    property bool far      // then all names of a city have to find room
    width: 0; height: 0
    scale: Style.unit * (far ? 0.7 : 1)

    UserSealAndSurround { objectName: "UserSealAndSurround"; x: -width / 2; y: -height + 4; enabled: false; size: 50; beside: true }
}
