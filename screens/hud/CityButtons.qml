import QtQuick
import Rome

// Buttons in the lower left corner. In the player's city they build and open research; elsewhere they lead home.
Item {
    id: buttons

    property bool isBuildMenuShown  // the build menu is open: only its button stays, which closes it
    property bool hasRoomForResearch: true
    property bool isResearchBeside  // on a phone, research is beside the other button instead of above it
    property var news: ({})  // texts of the signs on the buttons: { build, research }
    property string loudest  // the entry of `news` whose sign attracts attention, or empty

    width: 128
    height: 128

    Medal {
        objectName: "btnBuild"
        property bool shown: true
        visible: shown
        size: buttons.width
        sprite: "IcnBuild"
        face: Style.laurel
        Rectangle {  // marks the open build menu
            visible: buttons.isBuildMenuShown
            anchors { fill: parent; margins: -7 }
            radius: width / 2
            color: "transparent"
            border { width: 5; color: Style.gold }
        }
        Pip { text: buttons.news.build ?? ""; isLoud: buttons.loudest === "build" }
    }
    Medal {  // leads back from another player's city
        objectName: "btnHome"
        property bool shown
        visible: shown
        size: buttons.width
        sprite: "IcnHome"
        face: Style.laurel
    }
    // The list of the player's cities, which the screens of the empire open here.
    Item { objectName: "cities"; anchors.fill: parent }
    Medal {
        id: researchButton
        objectName: "btnResearch"
        property bool shown: true
        property real research: -1  // progress of the current research, from 0 to 1; -1 = none
        visible: shown && buttons.hasRoomForResearch && !buttons.isBuildMenuShown
        x: buttons.isResearchBeside ? parent.width + 20 : (parent.width - size) / 2
        y: buttons.isResearchBeside ? parent.height - size : -size - 28
        size: 88
        sprite: "IcnResearch"
        Arc {
            objectName: "imgResearchbarFill"
            visible: researchButton.research >= 0
            anchors { fill: parent; margins: -7 }
            thickness: 9
            fill: researchButton.research
            color: "#a9d06a"
        }
        Pip { text: buttons.news.research ?? ""; isLoud: buttons.loudest === "research" }
    }
}
