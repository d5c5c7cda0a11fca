import QtQuick
import QtQuick.Templates as T
import Rome

// A table with different kinds of cells. `columns`: [{ title, width, kind, cell, right, strong }]. One column may have
// no width and takes the remaining room. Texts are large and bold in a `strong` column, and end at the right in a
// `right` one.
//
// ui/Rows.h fills the table with records, under the name "table/rows"; a column's `cell` is then the name of a member.
// Without records, set `rows` to a list with the cells of each row.
//
// Values of the cells, by the column's kind:
//   text      markup
//   person    { seal, text, note, rank, leader }
//   seal      the same, without texts
//   god       0 to 7, as in GodBanner; negative: no banner
//   check     true or false
//   box       true or false, as a check box; null: no box; { isOn, reason, hint, isSent }: disabled if there is a
//             reason; with `isSent` it waits for the server's answer
//   time      a moment of the server's clock
//   sprite    of an Icon
//   place     in a ranking; the first three are golden medals
//   segments  options of Segments, each an action
// Instead of a kind, a column may have a `drawing`: a component that draws its cells. The component's parent has `cell`
// and `rowIndex`.
Item {
    id: table

    property var columns: []
    property alias rows: list.model
    property alias selectedIndex: list.selectedIndex
    property int ownIndex: -1  // index of the player's row; for records, their member `isOwn` tells it instead
    property real rowHeight: 76
    readonly property alias titleHeight: head.height  // of the column titles
    property alias emptyText: list.emptyText
    property alias emptySprite: list.emptySprite
    property alias loading: list.loading
    property Component topComponent  // stands above the column titles and scrolls away with the rows
    signal tapped(int index)

    readonly property real flexibleWidth: list.rowWidth - columns.reduce((sum, column) => sum + (column.width ?? 0), 0)
    readonly property var kinds: ({
        text: text,
        person: person,
        seal: seal,
        god: god,
        check: check,
        box: box,
        time: time,
        sprite: sprite,
        place: place,
        segments: segments
    })

    function pulse() { list.pulse(ownIndex) }
    function act(index, option) { list.act(index, option.toString()) }

    Band {  // the column titles, which stay at the top while the rows scroll
        id: head
        y: Math.max(0, list.topHeight - (list.contentY - list.originY))
        z: 1
        width: table.topComponent ? list.rowWidth : parent.width
        height: 50
        Row {
            Repeater {
                model: table.columns
                Strong {
                    required property var modelData
                    width: modelData.width ?? table.flexibleWidth
                    height: 50
                    leftPadding: 16
                    rightPadding: 16
                    markup: modelData.title ?? ""
                    color: Style.gold
                    elide: Text.ElideRight
                    fontSizeMode: Text.HorizontalFit
                    font.pixelSize: Style.body
                    horizontalAlignment: modelData.right ? Text.AlignRight
                        : ["text", "person"].includes(modelData.kind ?? "text") ? Text.AlignLeft
                        : Text.AlignHCenter
                }
            }
        }
    }
    Rows {
        id: list
        objectName: "rows"
        readonly property real topHeight: headerItem?.topHeight ?? 0
        // Otherwise the top of a header that grows would be out of sight.
        onTopHeightChanged: Qt.callLater(positionViewAtBeginning)
        anchors { fill: parent; topMargin: table.topComponent ? 0 : head.height }
        header: table.topComponent ? topAndTitles : null
        coveredHeight: table.topComponent ? head.height : 0
        onTapped: (index) => table.tapped(index)
        delegate: Tappable {
            id: line
            required property int index
            required property var modelData
            function pulse() { ground.pulse() }
            width: list.rowWidth
            height: table.rowHeight
            focusPolicy: Qt.ClickFocus
            onClicked: list.tap(index)
            background: RowGround {
                id: ground
                row: line
                striped: line.index % 2
                isOwn: line.modelData.isOwn ?? line.index === table.ownIndex
                chosen: line.index === list.selectedIndex
            }
            contentItem: Row {
                Repeater {
                    model: table.columns
                    Loader {
                        required property int index
                        required property var modelData
                        readonly property var cell: line.modelData[modelData.cell ?? index]
                        readonly property int rowIndex: line.index
                        width: modelData.width ?? table.flexibleWidth
                        height: line.height
                        sourceComponent: modelData.drawing ?? table.kinds[modelData.kind ?? "text"]
                    }
                }
            }
        }
    }

    Component {
        id: topAndTitles
        Item {
            readonly property real topHeight: topLoader.height
            width: list.width
            height: topLoader.height + head.height
            Loader { id: topLoader; width: parent.width; sourceComponent: table.topComponent }
        }
    }
    Component {
        id: text
        Label {
            leftPadding: 16
            rightPadding: 16
            elide: Text.ElideRight
            markup: parent.cell
            font {
                pixelSize: parent.modelData.strong ? Style.title : Style.body
                weight: parent.modelData.strong ? Font.DemiBold : Font.Normal
            }
            horizontalAlignment: parent.modelData.right ? Text.AlignRight : Text.AlignLeft
        }
    }
    Component {
        id: person
        Item {
            id: personCell
            readonly property var record: parent.cell
            UserSealAndSurround {
                id: round
                x: 16
                anchors { verticalCenter: parent.verticalCenter; verticalCenterOffset: -2 }
                size: 54
                seal: parent.record.seal
                rank: parent.record.rank ?? 0
                leader: parent.record.leader ?? ""
            }
            Column {
                anchors {
                    left: round.right
                    leftMargin: 16
                    right: parent.right
                    rightMargin: 8
                    verticalCenter: parent.verticalCenter
                }
                Strong {
                    width: parent.width
                    elide: Text.ElideRight
                    markup: personCell.record.text
                    font.pixelSize: Style.body
                }
                Label {
                    width: parent.width
                    elide: Text.ElideRight
                    markup: personCell.record.note ?? ""
                    visible: markup
                    color: Style.inkSoft
                    font.pixelSize: Style.small
                }
            }
        }
    }
    Component {
        id: seal
        Item {
            UserSealAndSurround {
                anchors.centerIn: parent
                size: 54
                seal: parent.parent.cell.seal
                rank: parent.parent.cell.rank ?? 0
                leader: parent.parent.cell.leader ?? ""
            }
        }
    }
    Component {
        id: god
        Item {
            GodBanner {
                visible: god >= 0
                anchors.centerIn: parent
                bScale: table.rowHeight < 92 ? 0 : 1  // extra small or small
                god: parent.parent.cell
            }
        }
    }
    Component {
        id: check
        Item {
            Icon {
                anchors.centerIn: parent
                sprite: parent.parent.cell ? "IcnAccept" : ""
                tint: Style.laurel
            }
        }
    }
    Component {
        id: box
        Item {
            id: boxCell
            readonly property var mark: parent.cell && typeof parent.cell === "object" ? parent.cell
                : { isOn: parent.cell }
            T.CheckBox {
                anchors.centerIn: parent
                visible: (boxCell.parent.cell ?? null) !== null  // neither null nor undefined, which mean no box
                width: Style.touch
                height: Math.min(Style.touch, boxCell.height)
                checkState: boxCell.mark.isOn ? Qt.Checked : Qt.Unchecked
                nextCheckState: () => checkState  // unchanged by the tap: the record is updated if the server agrees
                hoverEnabled: true
                readonly property bool sent: !!boxCell.mark.isSent  // takes no taps, see ui/InputGuard.h
                onClicked: {
                    if (boxCell.mark.reason) Refusal.show(boxCell, boxCell.mark.reason)
                    else table.act(boxCell.parent.rowIndex, boxCell.mark.isOn ? 0 : 1)  // 0 = switch off, 1 = on
                }
                Hint { text: [boxCell.mark.hint, boxCell.mark.reason].filter(Boolean).join("\n") }
                indicator: Tick {
                    anchors.centerIn: parent
                    opacity: boxCell.mark.reason ? Style.pale : 1
                    isOn: parent.checked
                    hovered: parent.hovered
                    Spinner { anchors.centerIn: parent; size: 36; visible: parent.parent.sent }
                    FocusRing { shown: parent.parent.visualFocus }
                }
            }
        }
    }
    Component {
        id: time
        Item { TimeLeft { anchors.centerIn: parent; until: parent.parent.cell } }
    }
    Component {
        id: sprite
        Item { Icon { anchors.centerIn: parent; sprite: parent.parent.cell; tint: Style.tyrian; size: 48 } }
    }
    Component {
        id: place
        Item {
            readonly property int position: parent.cell
            readonly property bool hasMedal: position <= 3
            Icon {
                anchors.centerIn: parent
                sprite: parent.hasMedal ? "Icons/" + parent.position + "Gold" : ""
                size: 44
            }
            Label { anchors.centerIn: parent; visible: !parent.hasMedal; markup: parent.position }
        }
    }
    Component {
        id: segments
        Item {
            Segments {
                anchors.centerIn: parent
                width: Math.min(implicitWidth, parent.width - 16)
                areActions: true
                size: Style.isLow ? table.rowHeight - 14 : 56  // larger for fingers
                options: parent.parent.cell
                onTapped: (option) => table.act(parent.parent.rowIndex, option)
            }
        }
    }
}
