import QtQuick
import Rome

// The coloured ground of the headings above a menu or a table.
Rectangle {
    gradient: Blend { from: Qt.lighter(Style.tyrian, 1.2); to: Qt.darker(Style.tyrian, 1.2) }
    Hairline { anchors.bottom: parent.bottom; height: 2; color: Style.bronzeLight; opacity: 1 }
}
