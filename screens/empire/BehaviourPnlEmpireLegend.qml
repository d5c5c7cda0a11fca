import QtQuick
import Rome

// The legend of the map, with the signs of the current zoom. A button among the map's tools opens and closes it.
Fader {
    id: legend

    property string name
    property string note  // explains the colours of the land
    property var signs: []  // [{ sprite, dot, land, name }]; dot and land are colours, used without a sprite

    x: -width  // to the left of the tools
    width: 28 + grid.columns * 191
    height: grid.y + grid.height + explanation.height + 26

    MapPlate {
        anchors.fill: parent
        MouseArea { anchors.fill: parent; onWheel: {} }  // keeps taps and the wheel from the map
    }
    Tappable {
        id: head
        objectName: "btnCloseOpen"
        worksAfterWorldEnd: true
        width: parent.width
        height: Style.touch
        background: FocusRing { shown: head.visualFocus; gap: -4 }
        contentItem: Item {
            Icon {
                x: 20
                anchors.verticalCenter: parent.verticalCenter
                sprite: "IcnMap"
                tint: Style.gold
                size: 34
            }
            Strong {
                x: 68
                height: parent.height
                markup: legend.name
                color: head.hovered ? Style.gold : Style.ivory
            }
            Icon {
                anchors {
                    right: parent.right
                    rightMargin: 24
                    verticalCenter: parent.verticalCenter
                }
                sprite: "IcnCancel"
                tint: Style.gold
                size: 24
            }
        }
    }
    Grid {
        id: grid
        anchors { top: head.bottom; left: parent.left; leftMargin: 14 }
        columns: Style.isLow ? 3 : 2  // in a low window the legend ends above the map's buttons
        Repeater {
            model: legend.signs.length
            Item {
                id: entry
                required property int index
                readonly property var record: legend.signs[index] ?? {}
                width: 191
                height: 75
                Item {
                    id: sign
                    anchors.verticalCenter: parent.verticalCenter
                    width: 66
                    height: 66
                    Icon { anchors.fill: parent; size: 66; sprite: entry.record.sprite ?? "" }
                    Rectangle {
                        visible: !entry.record.sprite
                        anchors.centerIn: parent
                        width: entry.record.dot ? 26 : 52
                        height: entry.record.dot ? 26 : 38
                        radius: entry.record.dot ? 13 : 4
                        color: entry.record.dot || entry.record.land || "#fff"
                        border {
                            width: entry.record.dot ? 3 : Style.hair
                            color: entry.record.dot ? "#4a2a1c" : Qt.darker(color, 1.6)
                        }
                    }
                }
                Label {
                    anchors {
                        left: sign.right
                        leftMargin: 10
                        right: parent.right
                        // The last entry gets the free place beside it, too.
                        rightMargin: entry.index < legend.signs.length - 1 || (entry.index + 1) % grid.columns === 0 ? 0
                            : -entry.width
                        verticalCenter: parent.verticalCenter
                    }
                    height: 66
                    wrapMode: Text.WordWrap
                    fontSizeMode: Text.Fit
                    lineHeight: 0.9
                    markup: entry.record.name ?? ""
                    color: Style.ivory
                    font.pixelSize: Style.small
                }
            }
        }
    }
    Paragraph {
        id: explanation
        anchors {
            top: grid.bottom
            left: parent.left
            leftMargin: 20
            right: parent.right
            rightMargin: 20
        }
        markup: legend.note
        color: Style.ivory
        font.pixelSize: Style.small
    }
}
