import QtQuick
import Rome

// A thin line between two parts of a panel.
Rectangle {
    width: parent?.width ?? 0
    height: Style.hair
    color: Style.bronze
    opacity: 0.4
}
