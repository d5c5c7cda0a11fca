import QtQuick
import Rome

// The popup for all rewards of the game: prizes in front of rays, an advisor's text, one button. Parts that a reward
// doesn't need take no room.
PanelFrame {
    id: panel

    property var prizes: []  // the `record` of each Prize
    property string advisor
    property string message  // the advisor's text above the prizes
    property string closing  // the text below the prizes; the advisor says it if there is no `message`
    readonly property bool isClosingSpoken: advisor && !message
    property var lessons: []  // explanations about a new region: [{ pictures, text }]
    property real openingProgress: 1  // progress until the region opens; below 1 the button is a progress bar
    property string enteringText

    // At most seven prizes in a row, in rows of equal length
    readonly property int rows: Math.max(1, Math.ceil(prizes.length / 7))
    readonly property int columns: Math.ceil(prizes.length / rows)

    // A lesson takes 590 with its spacing; the advisor and the margins take 330.
    w: Math.max(960, grid.width + 150, lessons.length * 590 + 330)
    h: content.height + 104
    closable: false

    Column {
        id: content
        width: parent.width
        spacing: 24

        Speaker { text: panel.message }
        Row {
            objectName: "RegionWelcomeContainer"
            visible: panel.lessons.length
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: 28
            Advisor {
                width: 204
                anchors.verticalCenter: parent.verticalCenter
                sprite: panel.advisor
            }
            Repeater {
                model: panel.lessons
                RegionLesson { required property var modelData; lesson: modelData }
            }
        }
        Item {
            width: parent.width
            height: grid.height + 34
            visible: panel.prizes.length

            Rays {
                objectName: "imgStarburst"
                anchors.centerIn: parent
                size: 1500
                opacity: 0.85
            }
            Grid {
                id: grid
                objectName: "prizes"
                anchors.centerIn: parent
                columns: panel.columns
                spacing: 30
                verticalItemAlignment: Grid.AlignVCenter
                horizontalItemAlignment: Grid.AlignHCenter
                Repeater {
                    model: panel.prizes
                    Prize {
                        id: prize
                        required property int index
                        required property var modelData
                        record: modelData
                        scale: 0
                        opacity: 0
                        SequentialAnimation {  // prizes appear one after the other
                            running: true
                            PauseAnimation { duration: 120 + 80 * prize.index }
                            ParallelAnimation {
                                NumberAnimation {
                                    target: prize
                                    property: "opacity"
                                    to: 1
                                    duration: 150
                                }
                                NumberAnimation {
                                    target: prize
                                    property: "scale"
                                    to: 1
                                    duration: 300
                                    easing { type: Easing.OutBack; overshoot: 2.2 }
                                }
                            }
                        }
                    }
                }
            }
        }
        Speaker { text: panel.isClosingSpoken ? panel.closing : "" }
        Centred {
            objectName: "bottomTxt"
            visible: markup
            markup: panel.isClosingSpoken ? "" : panel.closing
            color: Style.inkSoft
        }
        Item {
            anchors.horizontalCenter: parent.horizontalCenter
            width: Math.max(340, claim.implicitWidth)
            height: Style.touch
            Button {
                id: claim
                objectName: "btnClaimReward"
                anchors.fill: parent
                visible: panel.openingProgress >= 1
            }
            Progress {
                objectName: "ProgressBar"
                anchors.verticalCenter: parent.verticalCenter
                width: parent.width
                height: 48
                visible: panel.openingProgress < 1
                fill: panel.openingProgress
                text: panel.enteringText
            }
        }
    }

    component Speaker: Loader {  // the advisor with a speech bubble; hidden without a text or an advisor
        id: speaker
        property string text
        anchors.horizontalCenter: parent.horizontalCenter
        active: text && panel.advisor
        visible: active
        z: 1  // in front of the rays
        sourceComponent: Component {  // Qt 6.4 needs this word in the root of an inline component
            Advisor {
                readonly property bool isLong: speaker.text.length > 120
                width: Math.min(content.width, isLong ? 1120 : 820)
                sprite: panel.advisor
                text: speaker.text
            }
        }
    }
}
