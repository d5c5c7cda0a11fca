import QtQuick
import Rome

// The lower left corner: what he does here. In his own city he builds; elsewhere his cities stand there and lead home.
Item {
    id: deeds

    property bool building          // the menu is open: only the hammer stays, and closes it
    property bool studies: true     // research has its place
    property bool beside            // on a phone it stands beside the corner, not above
    property var news: ({})
    property string loudest

    width: 128; height: 128

    Medal {
        objectName: "btnBuild"
        property bool shown: true
        visible: shown
        size: deeds.width; sprite: "IcnBuild"; face: Style.laurel
        Rectangle {  // it is on
            visible: deeds.building
            anchors { fill: parent; margins: -7 }
            radius: width / 2; color: "transparent"
            border { width: 5; color: Style.gold }
        }
        Pip { text: deeds.news.build ?? ""; loud: deeds.loudest === "build" }
    }
    Medal {  // home from another's city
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
        property real research: -1  // how far the running one has come
        visible: shown && deeds.studies && !deeds.building
        x: deeds.beside ? parent.width + 20 : (parent.width - size) / 2
        y: deeds.beside ? parent.height - size : -size - 28
        size: 88; sprite: "IcnResearch"
        Arc { objectName: "imgResearchbarFill"; visible: books.research >= 0; anchors { fill: parent; margins: -7 } thick: 9; fill: books.research; color: "#a9d06a" }
        Pip { text: deeds.news.research ?? ""; loud: deeds.loudest === "research" }
    }
}
