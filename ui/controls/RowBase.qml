import QtQuick
import Rome

// What PersonRow and ThingRow share: the ground in all its states, two lines, one figure, and what is put at the end. In Rows
// or Tiles a tap on it is a tap on the list's row.
Tappable {
    id: row

    property string note            // the second line
    property bool wraps: reason !== ""  // the note may take two lines; why he can't be chosen is read without a tap
    property string figure          // what matters, at the right
    property color figureColour: Style.ink
    property bool striped
    property bool chosen
    property bool fresh             // not seen yet
    property bool own               // the player's; pulse() shows him where it is
    property string reason          // not for him, and why: takes the place of the note
    property real lead: 84          // what stands before the words
    property alias before: before.data
    default property alias ending: end.data
    readonly property Item list: ListView.view ?? GridView.view

    function pulse() { ground.pulse() }

    implicitWidth: 600
    implicitHeight: 84
    focusPolicy: list ? Qt.ClickFocus : Qt.StrongFocus  // Tab goes to the list, arrows go on from there
    onClicked: reason ? Refusal.say(row, reason) : list?.tap?.(list.indexAt(x + 1, y + 1))

    background: RowGround { id: ground; row: row; striped: row.striped; chosen: row.chosen; own: row.own }
    contentItem: Item {
        Item { id: before; x: 16; width: row.lead - 16; height: parent.height; opacity: row.reason ? 0.4 : 1 }
        Rectangle {
            visible: row.fresh
            x: row.lead - 14; y: parent.height / 2 - 34
            width: 20; height: 20; radius: 10
            color: "#009100"
            border { width: 2; color: Style.ivory }
        }
        Column {
            x: row.lead + 16
            width: end.x - x - 16
            anchors.verticalCenter: parent.verticalCenter
            Strong {
                objectName: "txtName"
                width: parent.width
                elide: Text.ElideRight
                fontSizeMode: Text.HorizontalFit; minimumPixelSize: 22
                markup: row.text
                color: row.reason ? Style.inkSoft : row.own ? Style.tyrian : Style.ink
                font.pixelSize: Style.body
            }
            Label {
                objectName: "txtNote"
                width: parent.width
                elide: Text.ElideRight
                fontSizeMode: Text.HorizontalFit; minimumPixelSize: 19
                wrapMode: row.wraps ? Text.Wrap : Text.NoWrap
                maximumLineCount: 2; lineHeight: 0.85
                markup: row.reason || row.note
                visible: markup
                color: row.reason ? Style.clay : Style.inkSoft
                font.pixelSize: Style.small
            }
        }
        Row {
            id: end
            anchors { right: parent.right; rightMargin: 20; verticalCenter: parent.verticalCenter }
            spacing: 16
            layoutDirection: Qt.RightToLeft
            Strong {  // as wide as most figures, so that what stands before them forms a column
                objectName: "txtFigure"
                markup: row.figure
                visible: markup
                width: Math.max(92, implicitWidth)
                horizontalAlignment: Text.AlignRight
                color: row.reason ? Style.inkSoft : row.figureColour
                anchors.verticalCenter: parent.verticalCenter
                font.pixelSize: Style.body
            }
        }
    }
}
