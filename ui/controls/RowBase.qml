import QtQuick
import Rome

// The base of PersonRow and ThingRow: background, two lines of text, a figure, and room for more at the end. In Rows
// and Tiles, a tap makes the list report that the row was tapped.
Tappable {
    id: row

    property string note  // the second line
    // The text below the name may take two lines. By default only a `reason` may, to be readable without a tap.
    property bool wraps: reason
    property string figure  // the main value, at the right
    property bool striped
    property bool chosen
    property bool isNew  // the player hasn't seen it yet
    property bool isOwn  // belongs to the player; pulse() highlights it
    property string reason  // why it can't be chosen; shown instead of the note
    property real textMargin: 84  // room before the texts
    property alias before: before.data  // items before the texts: a picture or a seal
    default property alias ending: end.data  // items beside the figure
    readonly property Item list: ListView.view ?? GridView.view

    function pulse() { ground.pulse() }

    implicitWidth: list?.rowWidth ?? 600
    implicitHeight: 84
    z: activeFocus ? 2 : 1  // above rows that the list is still creating: until then they lie invisibly at its top
    focusPolicy: list ? Qt.ClickFocus : Qt.TabFocus  // Tab moves to the list, arrow keys to its rows
    // The list finds the index by the position, since a RowBase, which is also used outside lists, has no `index`.
    onClicked: reason ? Refusal.show(row, reason) : list?.tap?.(list.indexAt(x + 1, y + 1))

    background: RowGround {
        id: ground
        row: row
        striped: row.striped
        chosen: row.chosen
        isOwn: row.isOwn
    }
    contentItem: Item {
        Item {
            id: before
            x: 16
            width: row.textMargin - 16
            height: parent.height
            opacity: row.reason ? Style.pale : 1
        }
        Rectangle {  // a green dot
            visible: row.isNew
            x: row.textMargin - 14
            y: Math.max(1, parent.height / 2 - 34)
            width: 20
            height: 20
            radius: 10
            color: Style.news
            border { width: 2; color: Style.ivory }
        }
        Column {
            x: row.textMargin + 16
            width: end.x - x - 16
            anchors.verticalCenter: parent.verticalCenter
            Strong {
                objectName: "txtName"
                width: parent.width
                elide: Text.ElideRight
                fontSizeMode: Text.HorizontalFit
                markup: row.text
                color: row.reason ? Style.inkSoft
                    : row.isOwn ? Style.tyrian
                    : Style.ink
                font.pixelSize: Style.body
            }
            Label {
                objectName: "txtNote"
                width: parent.width
                elide: Text.ElideRight
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 19  // a longer note wraps
                wrapMode: row.wraps ? Text.Wrap : Text.NoWrap
                maximumLineCount: 2
                lineHeight: 0.85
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
            Strong {  // as wide as most figures need, so that the items beside it align in all rows
                objectName: "txtFigure"
                markup: row.figure
                visible: markup
                width: Math.max(92, implicitWidth)
                horizontalAlignment: Text.AlignRight
                color: row.reason ? Style.inkSoft : Style.ink
                anchors.verticalCenter: parent.verticalCenter
                font.pixelSize: Style.body
            }
        }
    }
}
