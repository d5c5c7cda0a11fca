import QtQuick
import Rome

// The four advisors at the screen's left edge. Closed, they stand behind each other; open, the chosen one shows a list
// of quests.
Fader {
    id: panel

    property bool isOpen
    property int selectedIndex: -1  // 0 the priestess, 1 to 3 the advisors for building, battle and city
    property var advisors: []  // [{ sprite, hint, bubble, shown }]
    property string news  // number of completed quests, shown while the column is closed
    property string priestessNews  // the priestess has a reward; also shown while the column is closed
    property string title
    property bool isCovered  // another panel covers the quest beside the column
    property var nextQuest  // the quest beside the column, as a row of the list
    signal advisorTapped(int index)
    signal columnTapped
    signal nextQuestTapped

    readonly property color priestessFace: "#2f6fb0"  // of the bubbles with her news
    readonly property real middle: height / 2 + 16  // between the player's seal and the build button
    // The overlay calls this when Escape is pressed, or when another list or menu opens.
    function fold() { if (isOpen) columnTapped() }

    anchors.fill: parent
    onIsOpenChanged: isOpen ? Style.overlay.noteUnfolded(panel) : Style.overlay.noteFolded(panel)

    MouseArea {  // covers the whole screen, of which the panel is only a part
        objectName: "btnCloseMask"
        x: -panel.mapToItem(null, 0, 0).x
        y: -400
        width: panel.width
        height: panel.height + 900
        enabled: panel.isOpen
        visible: enabled
        onClicked: panel.fold()
    }
    Item {
        objectName: "QuestsList"
        readonly property real minY: 54  // leaves the city's name visible above the list's heading
        readonly property real neededHeight: Math.max(
            column.height + 20, 106 + (panel.selectedIndex > 0 ? lines.contentHeight : page.height)
        )
        x: 92
        // Centred beside the column if there is room
        y: Math.max(minY, Math.min(panel.middle - height / 2, panel.height - height))
        width: Math.min(700, panel.width - 340)
        height: Math.min(neededHeight, panel.height - minY)
        visible: panel.isOpen

        Frame { anchors.fill: parent }
        Rows {
            id: lines
            objectName: "ViewportAndScrollbar"
            visible: panel.selectedIndex > 0
            anchors { fill: parent; margins: 30; leftMargin: 62; topMargin: 58 }
            emptySprite: "IcnGlory"
            delegate: QuestLine { width: lines.rowWidth }
        }
        Scroll {
            visible: panel.selectedIndex === 0
            anchors {
                fill: parent
                leftMargin: 78
                rightMargin: 16
                topMargin: 58
                bottomMargin: 30
            }
            PriestessPage { id: page; objectName: "WomanAdvisorPanel"; width: parent.width }
        }
        Item {
            objectName: "headingParent"
            width: parent.width
            Heading {
                objectName: "txtHeading"
                anchors.centerIn: parent
                text: panel.title
                scale: Style.scaleToFit(implicitWidth, 480)
            }
            ExitButton { objectName: "btnExit" }
        }
    }
    Item {
        objectName: "contLeftAdvisors"
        x: 32
        y: panel.middle - height / 2
        width: 120
        height: column.height

        Column {
            id: column
            spacing: panel.isOpen ? 14 : -24
            Behavior on spacing { NumberAnimation { duration: 300; easing.type: Easing.InOutBack } }

            Repeater {
                model: panel.advisors.length
                Item {
                    id: slot
                    required property int index
                    readonly property var advisor: panel.advisors[index] ?? {}
                    visible: !!advisor.shown
                    width: 120
                    height: medal.size
                    AdvisorMedal {
                        id: medal
                        objectName: "advisor" + slot.index
                        anchors.centerIn: parent
                        size: !panel.isOpen ? 84
                            : checked ? 120
                            : 100
                        Behavior on size { NumberAnimation { duration: Style.quick } }
                        sprite: slot.advisor.sprite ?? ""
                        hint: slot.advisor.hint ?? ""
                        bubble: panel.isOpen ? slot.advisor.bubble ?? "" : ""
                        bubbleFace: slot.index ? Style.news : panel.priestessFace
                        checked: panel.isOpen && panel.selectedIndex === slot.index
                        // The closed column shows the news of all advisors at its first portrait. After a tap there,
                        // columnTapped() has already opened the advisor with news.
                        onClicked: {
                            const hasNews = panel.news || panel.priestessNews
                            const opensNews = !panel.isOpen && slot.index === 0 && hasNews
                            if (!panel.isOpen) panel.columnTapped()
                            if (!opensNews) panel.advisorTapped(slot.index)
                        }
                    }
                }
            }
        }
        Column {  // news of all advisors, while the column is closed
            visible: !panel.isOpen
            x: 92
            y: -6
            spacing: 4
            Item {
                width: 38
                height: panel.news ? 38 : 0
                Bubble { text: panel.news; anchors { rightMargin: 0; topMargin: 0 } }
            }
            Item {
                width: 38
                height: panel.priestessNews ? 38 : 0
                Bubble {
                    text: panel.priestessNews
                    face: panel.priestessFace
                    anchors { rightMargin: 0; topMargin: 0 }
                }
            }
        }
    }
    NextQuest {
        visible: !panel.isOpen && !panel.isCovered && !!panel.nextQuest
        anchors {
            left: parent.left
            leftMargin: 142
            verticalCenter: parent.top
            verticalCenterOffset: panel.middle
        }
        quest: panel.nextQuest
        onClicked: panel.nextQuestTapped()
    }
}
