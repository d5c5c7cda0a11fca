import QtQuick
import Rome

// The guide over the maps: an advisor with a text, and marks that show where to tap or drag.
Fader {
    id: panel

    property string heading  // at first the welcome
    property string choiceHeading  // replaces `heading` when the paths appear
    property var paths: []  // [{ text, sprite, building, status, note }]: the paths to choose from
    property bool inBattle
    property bool onEmpireMap
    property bool isCovered  // by another panel that the player reads
    property bool isBuildMenuOpen
    property bool pointsAtMap  // the advice points at the middle of the map
    property bool isAsking  // waits for the server's answer to the chosen path
    property int selectedIndex: -1  // of the chosen path
    signal chosen(int path)

    readonly property bool isChoosing: paths.length
    onIsChoosingChanged: if (isChoosing) entrance.restart()

    anchors.fill: parent
    ignoresParents: true

    Rectangle {
        anchors.fill: parent
        color: Style.veil
        opacity: panel.isChoosing ? 0.5 : 0
        Behavior on opacity { NumberAnimation { duration: 500 } }
    }
    MouseArea { anchors.fill: parent; enabled: panel.isChoosing; hoverEnabled: enabled }
    Column {
        id: chooser
        anchors.centerIn: parent
        spacing: 32
        visible: panel.isChoosing && !panel.isCovered  // another panel's heading would stand in the same place
        // The padding at the sides may lie partly outside the panel.
        scale: Math.min(1, (panel.width + 24) / width, (panel.height - 60) / height)
        Heading {
            id: title
            objectName: "imgTitle"
            anchors.horizontalCenter: parent.horizontalCenter
            text: panel.heading
            scale: 1.3
        }
        Row {
            id: row
            objectName: "CategoryButtons"
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: 44
            // Room for shadows, and for the buttons below
            leftPadding: 36
            rightPadding: 36
            topPadding: 28
            bottomPadding: 90
            enabled: opacity === 1 && !panel.isAsking
            // Drawn once as a picture, since the map below moves and would draw all of it in every frame.
            layer {
                enabled: GraphicsInfo.api !== GraphicsInfo.Software
                textureSize: Qt.size(width * Style.density, height * Style.density)
            }
            Repeater {
                model: panel.paths
                FTUECategoryButton {
                    required property var modelData
                    required property int index
                    objectName: "path" + index
                    text: modelData.text
                    sprite: modelData.sprite
                    building: modelData.building
                    status: modelData.status
                    note: modelData.note
                    sent: panel.isAsking && index === panel.selectedIndex
                    onClicked: { panel.selectedIndex = index; panel.chosen(index) }
                }
            }
        }
    }
    SequentialAnimation {  // the welcome comes before the paths
        id: entrance
        PropertyAction { target: row; property: "opacity"; value: 0 }
        NumberAnimation {
            target: title
            property: "opacity"
            from: 0
            to: 1
            duration: 700
            easing.type: Easing.InOutQuint
        }
        PauseAnimation { duration: 500 }
        ScriptAction { script: if (panel.choiceHeading) panel.heading = panel.choiceHeading }
        NumberAnimation {
            target: row
            property: "opacity"
            to: 1
            duration: 500
            easing.type: Easing.OutQuint
        }
    }

    UIHand { objectName: "hand" }
    TutorialFakeButton { id: pointer; objectName: "pointer" }
    FTUEAdvisor { id: advisor; objectName: "FTUEAdvisor"; keepsMiddleFree: panel.pointsAtMap }
    Row {  // buttons that are always available
        objectName: "aside"
        visible: !panel.isCovered
        // The row stands away from the middle, where most targets are. It moves aside while the guide points at the
        // player's seal. In a low window it stands above the tabs of the build menu, or below the advisor.
        readonly property bool wouldCoverTarget: pointer.shown && pointer.x < 300 && pointer.y < 184 + height
        readonly property bool wouldCoverTabs: Style.isLow && panel.isBuildMenuOpen
        readonly property bool wouldCoverAdvisor: advisor.visible && advisor.corner === advisor.northWest
        x: wouldCoverTabs ? parent.width - width - 100
            : panel.isChoosing || wouldCoverTarget ? (parent.width - width) / 2
            : 30
        y: wouldCoverTabs ? 146
            : panel.isChoosing ? (parent.height + chooser.height * chooser.scale) / 2 - height
            : panel.inBattle ? 30
            : panel.onEmpireMap ? 240
            : wouldCoverTarget ? 112
            : wouldCoverAdvisor ? advisor.y + advisor.height + 12
            : 184
        spacing: 18
        Button { objectName: "btnSkip"; face: Style.stone }
        Medal {
            objectName: "btnSettings"
            size: Style.touch
            face: Style.dusk
            sprite: "IcnSettings"
        }
    }
}
