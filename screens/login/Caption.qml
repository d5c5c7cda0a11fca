import QtQuick
import Rome

// A small heading in capitals, above settings or worlds.
Label {
    color: Style.inkSoft
    capitals: true
    font { pixelSize: Style.small; letterSpacing: 2 }
}
