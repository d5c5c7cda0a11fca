import QtQuick
import Rome

// A player's rank from 1 to 520 and beyond: its level's numeral on a plate between laurels, with a star for the highest.
Item {
    id: emblem

    property int rank
    property color tint: "#ffffff"     // the seal's, by who leads the city
    property bool withPlate: true

    // Ten ranks make a level.
    readonly property int level: rank < 10 ? 1 : Math.min(52, Math.floor(rank / 10))
    readonly property color metal: level > 45 ? "#f0cf86" : level > 30 ? "#d9dde0" : level > 15 ? "#cf9a5b" : "#a9b18a"

    width: 120; height: 120
    visible: rank > 0

    Icon { anchors.fill: parent; size: parent.width; sprite: "IcnGlory"; tint: Qt.tint(emblem.metal, Qt.rgba(emblem.tint.r, emblem.tint.g, emblem.tint.b, emblem.tint === "#ffffff" ? 0 : 0.5)) }
    Plate {
        visible: emblem.withPlate
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
        width: Math.max(parent.width * 0.5, numeral.implicitWidth + parent.width * 0.2); height: parent.height * 0.34
        radius: 3
        face: Style.tyrian
        Strong {
            id: numeral
            anchors.centerIn: parent
            markup: Rich.roman(emblem.level)
            color: Style.gold
            font { family: Style.carved; pixelSize: Math.max(14, emblem.height * 0.2) }
        }
    }
    Text {
        visible: emblem.level >= 46
        anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.verticalCenter; verticalCenterOffset: -parent.height * 0.1 }
        text: "\u2605"
        color: Style.gold
        font.pixelSize: emblem.height * 0.36
    }
}
