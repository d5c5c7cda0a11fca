import QtQuick
import Rome

// Lines with picture, name and value. `lines`: [{ sprite, name, note, value, next, god, link, isBad, isGood, hint }].
// `note` stands beside the name, `next` is the value after a change, `god` shows the house's banner before the value.
// Note and value are red if `isBad` is true, and the value green if `isGood` is. A line with `link` can be tapped. A
// line without name and picture continues the one above.
Column {
    id: facts

    property var lines: []
    property real lineHeight: 56
    property color color: Style.ink  // colour of the values
    // If one line is a link, all values leave room for its arrow.
    readonly property bool hasLinks: lines.some((line) => line.link)
    // The values before a change stand in one column, and those after it in another, also where one is missing.
    readonly property bool hasChanges: lines.some((line) => line.next)
    property real nextWidth  // of the widest value after a change
    signal tapped(int index)

    onHasChangesChanged: if (!hasChanges) nextWidth = 0

    function beginsEntry(record) { return !!(record.name || record.sprite) }

    Repeater {
        model: facts.lines.length
        Item {
            id: entry
            required property int index
            width: facts.width
            height: facts.lineHeight
            Tappable {
                id: line
                readonly property var record: facts.lines[entry.index] ?? {}
                readonly property bool beginsEntry: facts.beginsEntry(record)
                anchors.fill: parent
                enabled: !!record.link
                onClicked: facts.tapped(entry.index)
                background: RowGround { row: line; striped: line.striped; ruled: false }
                // Every second entry is darker, including its further lines.
                readonly property bool striped:
                    facts.lines.slice(0, entry.index + 1).filter(facts.beginsEntry).length % 2 === 1
                contentItem: Item {
                    Icon {
                        id: picture
                        x: 14
                        anchors.verticalCenter: parent.verticalCenter
                        sprite: line.record.sprite ?? ""
                        size: 36
                        tint: Style.tyrian
                    }
                    Label {
                        id: name
                        x: picture.visible || !line.beginsEntry ? 66 : 14
                        width: Math.min(implicitWidth, values.x - x - 12)
                        height: parent.height
                        elide: Text.ElideRight
                        fontSizeMode: Text.HorizontalFit
                        markup: line.record.name ?? ""
                        color: line.record.note ? Style.ink : Style.inkSoft
                        font.weight: line.record.note ? Font.DemiBold : Font.Normal
                    }
                    Label {
                        x: name.x + (name.markup ? name.width + 14 : 0)
                        width: values.x - x - 12
                        height: parent.height
                        elide: Text.ElideRight
                        fontSizeMode: Text.HorizontalFit
                        markup: line.record.note ?? ""
                        color: line.record.isBad ? Style.clay : Style.inkSoft
                    }
                    Row {
                        id: values
                        anchors {
                            right: parent.right
                            rightMargin: 16
                            verticalCenter: parent.verticalCenter
                        }
                        spacing: 10
                        Loader {
                            active: line.record.god !== undefined
                            visible: active
                            anchors.verticalCenter: parent.verticalCenter
                            sourceComponent: GodBanner {
                                god: line.record.god ?? Gods.none
                                bScale: 0  // the smallest
                                width: 28
                            }
                        }
                        Strong {
                            objectName: "txtValue"
                            // With the gap beside it
                            readonly property real bannerWidth: line.record.god !== undefined ? 38 : 0
                            readonly property real arrowWidth: facts.hasLinks ? 30 : 0
                            readonly property real availableWidth: line.width - name.x - name.implicitWidth - 28
                                - bannerWidth - arrowWidth
                            // A long value shrinks a little before the name does. Texts with tags can't shrink.
                            width: hasTags ? implicitWidth
                                : Math.min(implicitWidth, Math.max(availableWidth, 0.8 * implicitWidth))
                            fontSizeMode: Text.HorizontalFit
                            markup: line.record.value ?? ""
                            color: line.record.isBad ? Style.clay
                                : line.record.isGood ? Style.leaf
                                : line.record.link ? Style.tyrian
                                : facts.color
                            font.pixelSize: Style.body
                            anchors.verticalCenter: parent.verticalCenter
                            Behavior on color { ColorAnimation { duration: Style.quick } }
                        }
                        Item {
                            visible: facts.hasChanges
                            width: 24
                            height: 24
                            anchors.verticalCenter: parent.verticalCenter
                            Icon {
                                sprite: line.record.next ? "arrowOuterGlow" : ""
                                tint: Style.leaf
                                size: 24
                            }
                        }
                        Strong {
                            visible: facts.hasChanges
                            width: facts.nextWidth
                            onImplicitWidthChanged: facts.nextWidth = Math.max(facts.nextWidth, implicitWidth)
                            markup: line.record.next ?? ""
                            color: Style.leaf
                            font.pixelSize: Style.body
                            anchors.verticalCenter: parent.verticalCenter
                        }
                        Item {
                            visible: facts.hasLinks
                            width: 20
                            height: 20
                            anchors.verticalCenter: parent.verticalCenter
                            Icon {
                                sprite: line.record.link ? "IcnRightTriangle" : ""
                                tint: Style.tyrian
                                size: 20
                            }
                        }
                    }
                }
                hint: record.link ? record.hint ?? "" : ""
            }
            // Without a link the line is disabled, and fingers would see no hint of its own.
            Hint { text: line.record.link ? "" : line.record.hint ?? "" }
        }
    }
}
