import QtQuick
import QtQuick.Templates as T
import Rome

// The avatar in its frame, and below it a row of choices: numbered pictures, or names that lead to the next step.
PanelFrame {
    id: panel

    property string picture
    property var choices: []  // [{ text, picture, isChosen }]
    signal chosen(int index)

    function scrollToStart() { row.positionViewAtBeginning() }

    w: 1240
    h: 860

    Segments {
        id: categories
        objectName: "pnlMainCategories"
        anchors.horizontalCenter: parent.horizontalCenter
    }
    Rectangle {
        id: frame
        anchors {
            horizontalCenter: parent.horizontalCenter
            top: categories.bottom
            bottom: row.top
            margins: 20
        }
        width: height
        color: Style.dusk
        border { width: 6; color: Style.bronze }
        Image {
            objectName: "imgCameraRender"
            anchors { fill: parent; margins: 6 }
            sourceSize: Qt.size(512, 512)
            source: panel.picture
            asynchronous: true
        }
    }
    Toggle {
        objectName: "tglToggleBackground"
        anchors { left: parent.left; leftMargin: 12; verticalCenter: frame.verticalCenter }
    }
    Column {
        objectName: "pnlRevertSave"
        anchors { right: parent.right; rightMargin: 12; verticalCenter: frame.verticalCenter }
        spacing: 14
        Button { objectName: "btnSave"; width: 290 }
        Button { objectName: "btnRevert"; width: 290; face: Style.stone }
    }
    ListView {
        id: row
        objectName: "pnlSelectionScroll"
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        height: 216
        leftMargin: Math.max(0, (width - contentWidth) / 2)  // a short row is centred
        // Room for the ring around the chosen tile
        header: Item { width: 8 }
        footer: Item { width: 8 }
        orientation: ListView.Horizontal
        spacing: 14
        clip: true
        boundsBehavior: Flickable.StopAtBounds
        model: panel.choices.length
        delegate: Tappable {
            id: choice
            required property int index
            readonly property var record: panel.choices[index] ?? {}
            y: 8
            width: 184
            height: 184
            transform: ButtonScale { button: choice }
            onClicked: panel.chosen(index)
            background: TileGround {
                tile: choice
                chosen: !!choice.record.isChosen
                Image {
                    anchors { fill: parent; margins: parent.border.width }
                    sourceSize: Qt.size(184, 184)
                    source: choice.record.picture ?? ""
                    asynchronous: true
                }
            }
            contentItem: Item {
                Strong {
                    visible: !choice.record.picture
                    anchors { fill: parent; margins: 10 }
                    horizontalAlignment: Text.AlignHCenter
                    wrapMode: Text.Wrap
                    markup: choice.record.text ?? ""
                    font.pixelSize: Style.body
                }
                Tag {
                    x: 10
                    y: parent.height - height - 10
                    markup: choice.record.picture ? choice.record.text : ""
                    textColour: Style.gold
                }
            }
        }
        WheelScroll { list: row }
        T.ScrollBar.horizontal: ScrollRail {}
    }
}
