import QtQuick
import Rome

// The guide over the maps: one who speaks, and what shows where to tap or draw.
Fader {
    id: panel

    property string heading
    property string choice          // "Choose a lesson"
    property var paths: []          // [{ text, sprite, building, status, note }]: the choice at the beginning
    property bool inBattle
    property bool onEmpireMap
    property bool covered           // the player reads something else
    property bool marksMap          // something in the map's middle
    property bool asks              // for the path that he has chosen
    property int chosen: -1
    signal picked(int path)

    readonly property bool chooses: paths.length > 0
    onChoosesChanged: if (chooses) entrance.restart()

    anchors.fill: parent
    ignoresParents: true

    Rectangle { anchors.fill: parent; color: "#1a0a10"; opacity: panel.chooses ? 0.5 : 0; Behavior on opacity { NumberAnimation { duration: 500 } } }
    MouseArea { anchors.fill: parent; enabled: panel.chooses; hoverEnabled: enabled }
    Column {
        id: chooser
        anchors.centerIn: parent
        spacing: 32
        visible: panel.chooses && !panel.covered  // two headings would lie on each other
        scale: Math.min(1, (panel.width + 24) / width, (panel.height - 60) / height)
        Heading { id: title; objectName: "imgTitle"; anchors.horizontalCenter: parent.horizontalCenter; text: panel.heading; scale: 1.3 }
        Row {
            id: row
            objectName: "CategoryButtons"
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: 44
            leftPadding: 36; rightPadding: 36; topPadding: 28; bottomPadding: 90  // shadows, and the way past all this
            enabled: opacity === 1 && !panel.asks
            // One picture, as the map below moves on and draws the whole window with each of its steps.
            layer { enabled: GraphicsInfo.api !== GraphicsInfo.Software; textureSize: Qt.size(width * Style.density, height * Style.density) }
            Repeater {
                model: panel.paths
                FTUECategoryButton {
                    required property var modelData
                    required property int index
                    objectName: "path" + index
                    text: modelData.text; sprite: modelData.sprite; building: modelData.building; status: modelData.status; note: modelData.note
                    sent: panel.asks && index === panel.chosen
                    onClicked: { panel.chosen = index; panel.picked(index) }
                }
            }
        }
    }
    SequentialAnimation {  // first he is welcomed
        id: entrance
        PropertyAction { target: row; property: "opacity"; value: 0 }
        NumberAnimation { target: title; property: "opacity"; from: 0; to: 1; duration: 700; easing.type: Easing.InOutQuint }
        PauseAnimation { duration: 500 }
        ScriptAction { script: if (panel.choice) panel.heading = panel.choice }
        NumberAnimation { target: row; property: "opacity"; to: 1; duration: 500; easing.type: Easing.OutQuint }
    }

    UIHand { objectName: "hand" }
    TutorialFakeButton { objectName: "pointer" }
    FTUEAdvisor { objectName: "FTUEAdvisor"; beside: panel.marksMap }
    Row {  // what he can always do
        objectName: "aside"
        visible: !panel.covered
        // Where no window of the map opens.
        x: panel.inBattle || panel.onEmpireMap ? 30 : (parent.width - width) / 2
        y: panel.inBattle ? 30 : panel.onEmpireMap ? 240 : panel.chooses ? (parent.height + chooser.height * chooser.scale) / 2 - height : 112
        spacing: 18
        Button { objectName: "btnSkip"; face: Style.stone }
        Medal { objectName: "btnSettings"; size: Style.touch; face: Style.dusk; sprite: "IcnSettings" }
    }
}
