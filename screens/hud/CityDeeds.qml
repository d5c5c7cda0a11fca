import QtQuick
import Rome

// Buttons in the lower left corner. In the player's city they build and open research; elsewhere they lead home.
Item {
    id: deeds

    property bool building  // the build menu is open: only its button stays, which closes it
    property bool studies: true  // there is room for research
    property bool beside  // on a phone, research is beside the other button instead of above it
    property var news: ({})
    property string loudest

    width: 128; height: 128

    Medal {
        objectName: "btnBuild"
        property bool shown: true
        visible: shown
        size: deeds.width; sprite: "IcnBuild"; face: Style.laurel
        Rectangle {  // marks the open build menu
            visible: deeds.building
            anchors { fill: parent; margins: -7 }
            radius: width / 2; color: "transparent"
            border { width: 5; color: Style.gold }
        }
        Pip { text: deeds.news.build ?? ""; loud: deeds.loudest === "build" }
    }
    Medal {  // from another player's city
        objectName: "btnHome"
        property bool shown
        visible: shown
        size: deeds.width; sprite: "IcnHome"; face: Style.laurel
    }
    Item { objectName: "cities"; anchors.fill: parent }
    Medal {
        id: books
        objectName: "btnResearch"
        property bool shown: true
        property real research: -1  // progress of the current research; -1 = none
        visible: shown && deeds.studies && !deeds.building
        x: deeds.beside ? parent.width + 20 : (parent.width - size) / 2
        y: deeds.beside ? parent.height - size : -size - 28
        size: 88; sprite: "IcnResearch"
        Arc { objectName: "imgResearchbarFill"; visible: books.research >= 0; anchors { fill: parent; margins: -7 } thickness: 9; fill: books.research; color: "#a9d06a" }
        Pip { text: deeds.news.research ?? ""; loud: deeds.loudest === "research" }
    }
}
