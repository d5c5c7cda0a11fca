import QtQuick
import QtQuick.Templates as T
import Rome

// The side bar of a panel: its views as tabs, a search, and buttons at the foot, which open other screens or leave the
// alliance, for example. On a phone it scrolls.
Flickable {
    id: bar

    property var tabs: []  // [{ text, sprite, bubble }]
    property int selectedIndex: -1
    property var buttons: []  // at the foot: [{ text, isSent }]. `isSent`: the player's order is on its way.
    property bool hasSearch
    property string note  // a text about the current view
    signal tabTapped(int index)
    signal buttonTapped(int index)
    readonly property bool isCompact: height < 680

    contentHeight: foot.y + foot.height
    clip: contentHeight > height
    boundsBehavior: Flickable.StopAtBounds
    T.ScrollBar.vertical: ScrollRail {}

    Column {
        id: tabColumn
        width: parent.width
        spacing: bar.isCompact ? 3 : 8
        topPadding: bar.isCompact ? 4 : 14
        bottomPadding: bar.isCompact ? 4 : 16
        Repeater {
            model: bar.tabs.length
            Tappable {
                id: tab
                required property int index
                readonly property var record: bar.tabs[index] ?? {}
                readonly property bool isChosen: bar.selectedIndex === index
                worksAfterWorldEnd: true
                objectName: "tab" + index
                width: bar.width
                height: Style.touch - (bar.isCompact ? 10 : 0)
                onClicked: bar.tabTapped(index)
                background: Item {
                    TabGround {
                        anchors { fill: parent; leftMargin: tab.isChosen ? 0 : 8 }
                        tab: tab
                        isOpen: tab.isChosen
                    }
                    Rectangle {
                        visible: tab.isChosen
                        x: 1
                        y: 6
                        width: 5
                        height: parent.height - 12
                        radius: 2
                        color: Style.tyrian
                    }
                    FocusRing { shown: tab.visualFocus; gap: 0 }
                }
                contentItem: Item {
                    Icon {
                        id: picture
                        x: 22
                        anchors.verticalCenter: parent.verticalCenter
                        sprite: tab.record.sprite ?? ""
                        tint: tab.isChosen ? Style.tyrian : Style.inkSoft
                        size: 36
                    }
                    Strong {  // long translations need two lines
                        anchors {
                            left: picture.right
                            leftMargin: 14
                            right: parent.right
                            rightMargin: tab.record.bubble ? 60 : 12
                        }
                        height: parent.height
                        wrapMode: Text.WordWrap
                        fontSizeMode: Text.Fit
                        markup: tab.record.text ?? ""
                        color: tab.isChosen ? Style.tyrian : Style.inkSoft
                        font.pixelSize: Style.body
                    }
                }
                Bubble { text: tab.record.bubble ?? ""; anchors { rightMargin: 18; topMargin: 7 } }
            }
        }
        Item { visible: bar.hasSearch; width: 1; height: 8 }
        Late {
            id: field
            active: bar.hasSearch
            visible: bar.hasSearch
            x: 8
            width: parent.width - 28
            Search {
                objectName: "searchbox"
                readonly property bool worksAfterWorldEnd: true
                waitsForReturn: true
                unfolds: false
            }
        }
        Paragraph {
            visible: markup
            x: 12
            width: parent.width - 36
            // Leaves room for the button that appears below the search field.
            topPadding: (bar.isCompact ? 2 : 12) + (field.item?.heightBelow ?? 0)
            markup: bar.note
            color: Style.inkSoft
            font.pixelSize: Style.small
        }
    }
    Column {
        id: foot
        x: 8
        y: Math.max(tabColumn.height, bar.height - height)
        width: bar.width - 28
        spacing: bar.isCompact ? 6 : Style.gap
        Repeater {
            model: bar.buttons.length
            Button {
                required property int index
                objectName: "footButton" + index
                width: foot.width
                face: Style.stone
                readonly property var record: bar.buttons[index] ?? {}
                text: record.text ?? ""
                sent: !!record.isSent
                onClicked: bar.buttonTapped(index)
            }
        }
    }
}
