import QtQuick
import Rome

// The current research, or the one that was tapped in the queue, and beside it the queue.
Item {
    id: page

    property var shown: ({})  // a PlannedResearch; its `research` is 0 if there is none
    property bool isPreview  // `shown` is from the queue
    property string idleText  // text while there is no research
    property string backHint  // says that a second tap on the chosen entry returns to the current research
    // How the countdowns on this page are written
    readonly property var timeForm: ({ numSignificantvalues: 3, spaceAroundColons: true })

    Item {
        id: display
        objectName: "MainResearchDisplay"
        width: 560
        anchors { top: parent.top; bottom: buttons.top; bottomMargin: 24 }

        Papyrus {
            width: parent.width
            anchors { top: parent.top; bottom: texts.top; bottomMargin: 18 }
            sprite: page.shown.sprite ?? ""
        }
        Column {
            id: texts
            width: parent.width
            anchors.bottom: parent.bottom
            spacing: 14

            Item {
                width: parent.width
                height: 50
                Carved {
                    objectName: "txtCurrentResearch"
                    anchors { left: parent.left; right: level.left; rightMargin: 16 }
                    height: parent.height
                    markup: page.shown.name ?? ""
                    fontSizeMode: Text.HorizontalFit
                }
                Strong {
                    id: level
                    objectName: "txtCurrentResearchLevel"
                    anchors.right: parent.right
                    height: parent.height
                    markup: page.shown.note ?? ""
                    color: Style.tyrian
                }
            }
            Item {
                width: parent.width
                height: Style.touch

                Paragraph {
                    visible: !page.shown.research
                    markup: page.idleText
                    color: Style.inkSoft
                }
                TimeLeft {
                    visible: page.shown.research > 0 && !page.isPreview
                    anchors {
                        left: parent.left
                        right: queueButtons.left
                        rightMargin: 24
                        verticalCenter: parent.verticalCenter
                    }
                    until: page.shown.end ?? 0
                    span: page.shown.seconds ?? 0
                    textSize: Style.title
                    form: page.timeForm
                }
                Column {
                    visible: page.isPreview
                    anchors.verticalCenter: parent.verticalCenter
                    spacing: 2
                    TimeLeft {
                        objectName: "startsIn"
                        until: page.shown.start ?? 0
                        sprite: ""
                        textSize: Style.small
                        form: page.timeForm
                    }
                    TimeLeft {
                        objectName: "finishesIn"
                        until: page.shown.end ?? 0
                        sprite: ""
                        textSize: Style.small
                        form: page.timeForm
                    }
                }
                Row {
                    id: queueButtons
                    anchors.right: parent.right
                    spacing: Style.gap
                    Arrow {
                        objectName: "btnPreviewMoveUp"
                        visible: page.isPreview
                        size: Style.touch
                        sprite: "arrowOuterGlow"
                        iconAngle: 270
                    }
                    Arrow {
                        objectName: "btnPreviewMoveDown"
                        visible: page.isPreview
                        size: Style.touch
                        sprite: "arrowOuterGlow"
                        iconAngle: 90
                        enabled: !page.shown.isLast
                    }
                    Medal {
                        objectName: "btnBin"
                        visible: page.shown.research > 0
                        size: Style.touch
                        face: Style.dusk
                        sprite: "IcnBlock"
                    }
                }
            }
        }
    }

    Sheet {
        anchors {
            left: display.right
            leftMargin: 36
            right: parent.right
            top: parent.top
            bottom: buttons.top
            bottomMargin: 24
        }
        Item {
            id: head
            width: parent.width
            height: 64
            Strong { objectName: "txtQueue"; x: 24; height: parent.height; color: Style.tyrian }
            TimeLeft {
                objectName: "txtTotalResearchTime"
                anchors {
                    right: parent.right
                    rightMargin: 22
                    verticalCenter: parent.verticalCenter
                }
                sprite: ""
                form: page.timeForm
            }
            Hairline { anchors.bottom: parent.bottom }
        }
        Rows {
            id: queue
            objectName: "researchQueueList"
            anchors {
                left: parent.left
                right: parent.right
                top: head.bottom
                bottom: parent.bottom
                margins: 1
            }
            emptySprite: "IcnCards"
            delegate: ResearchQueueItem {
                required property var modelData
                required property int index
                entry: modelData
                chosen: queue.selectedIndex === index
                backHint: page.backHint
                width: queue.rowWidth
                height: queue.height / 5  // the queue has five places
                onClicked: queue.tap(index)
            }
        }
    }

    Item {
        id: buttons
        width: parent.width
        height: Style.touch + 8
        anchors.bottom: parent.bottom
        Row {
            spacing: 16
            Button {
                objectName: "btnCompletedResearches"
                face: Style.stone
                height: buttons.height
                sprite: "IcnAccept"
            }
            Button {
                objectName: "btnCards"
                face: Style.stone
                height: buttons.height
                sprite: "IcnCards"
            }
        }
        Row {
            anchors.right: parent.right
            spacing: 24
            ResearchPoints { height: buttons.height }
            Button { objectName: "btnClickToResearch"; width: 300; height: buttons.height }
        }
    }
}
