import QtQuick
import Rome

// The army is chosen on the left, the enemy on the right.
PanelFrame {
    id: panel

    property bool isFreeform
    property int preset

    w: 1500
    h: 900

    Column {
        id: army
        width: 900
        height: parent.height
        spacing: 14
        Segments { id: modes; objectName: "mode" }
        Scroll {
            width: parent.width
            height: army.height - modes.height - army.spacing
            Column {
                objectName: "presets"
                visible: !panel.isFreeform
                width: army.width - 30
                property Component entry: ThingRow {
                    width: 500
                    height: 60
                    chosen: Positioner.index === panel.preset
                }
            }
            Row {
                visible: panel.isFreeform
                spacing: 40
                Column {
                    spacing: 6
                    Column {
                        objectName: "cohorts"
                        spacing: 6
                        property Component entry: NameStepper { wrapsAround: false; size: 190 }
                    }
                    Label { objectName: "txtCost" }
                    Button { objectName: "btnCopy"; text: "Copy"; face: Style.stone }
                    Button { objectName: "btnPasteAll"; text: "Paste All"; face: Style.stone }
                    Button { objectName: "btnPasteTroops"; text: "Paste Troops"; face: Style.stone }
                }
                Column {
                    objectName: "researches"
                    spacing: 6
                    property Component entry: Row {
                        property string name
                        spacing: 10
                        Label { markup: parent.name; width: 170; height: 60 }
                        LimitStepper { objectName: "level"; showsLimit: false }
                    }
                }
            }
        }
    }
    Column {
        anchors.right: parent.right
        width: 480
        spacing: 22
        Segments { objectName: "race" }
        NameStepper { objectName: "map"; size: 300 }
        Label { objectName: "txtLevel" }
        Slider { objectName: "sldrLevel"; width: parent.width; stepSize: 1 }
        Row {
            spacing: 14
            Label { markup: "Player Rank"; height: 66 }
            Input { objectName: "inpRank"; width: 160; inputMethodHints: Qt.ImhDigitsOnly }
        }
        Row {
            spacing: 14
            Button { objectName: "btnCap"; text: "Cap To Rank"; face: Style.stone }
            Button { objectName: "btnSet"; text: "Set To Rank"; face: Style.stone }
        }
        Item { width: 1; height: 30 }
        Button { objectName: "btnStart"; width: parent.width }
        Button {
            objectName: "btnContinue"
            width: parent.width
            text: "Continue Battle"
            face: Style.laurel
        }
    }
}
