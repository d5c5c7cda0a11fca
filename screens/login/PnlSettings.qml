import QtQuick
import Rome

// Settings for this machine, and in a world the buttons to leave it.
PanelFrame {
    w: 1240
    h: Math.max(gameColumn.height, soundColumn.height) + foot.height + 130

    component Setting: Item {  // a name, and a control beside it; after a slider stands its value in percent
        id: row
        property string name
        default property alias control: slot.data  // of a slider `shownValue` is shown or, without one, its `value`
        width: parent.width
        height: Style.touch
        Label {
            markup: row.name
            width: 200
            anchors.verticalCenter: parent.verticalCenter
            fontSizeMode: Text.HorizontalFit
            elide: Text.ElideRight
        }
        Item { id: slot; x: 206; width: parent.width - (percentage.visible ? 290 : 206); height: parent.height }
        Strong {
            id: percentage
            readonly property var value: slot.children[0].shownValue ?? slot.children[0].value
            visible: value !== undefined
            markup: visible ? Rich.percent(100 * value) : ""
            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
        }
    }

    Row {
        spacing: 56
        Column {
            id: gameColumn
            width: 552
            spacing: 14
            Caption { objectName: "txtWindow" }
            Setting {
                objectName: "rowLanguage"
                Choice { objectName: "languageDropdown"; width: parent.width }
            }
            Setting {
                objectName: "rowScreenMode"
                Choice { objectName: "fullscreenDropdown"; width: parent.width }
            }
            Setting {
                objectName: "rowResolution"
                Choice { objectName: "resolutionDropdown"; width: parent.width }
            }
            Setting {
                objectName: "rowScale"
                Slider {
                    objectName: "sldrUIScale"
                    width: parent.width
                    stepSize: 0.05
                }
            }
            Setting {
                objectName: "rowZoom"
                Slider {
                    objectName: "ZoomSldr"
                    property real shownValue: (value + 25) / 100  // the usual speed is 75, shown as 100 %
                    width: parent.width
                    from: 70
                    to: 100
                    stepSize: 1
                }
            }
        }
        Column {
            id: soundColumn
            width: 552
            spacing: 14
            Caption { objectName: "txtAudio" }
            Setting {
                objectName: "rowMaster"
                Slider { objectName: "MasterSldr"; width: parent.width }
            }
            Setting {
                objectName: "rowMusic"
                Slider { objectName: "MusicSldr"; width: parent.width }
            }
            Toggle { objectName: "tglSoundEffects" }
            Setting {
                objectName: "rowEffects"
                Slider { objectName: "SoundEffectsSldr"; width: parent.width }
            }
            // Separates the other settings from those for sounds.
            Hairline {}
            Toggle { objectName: "tglTooltips" }
            Toggle { objectName: "tglQuality" }
            Row {
                objectName: "links"
                spacing: 18
                Button {
                    objectName: "btnFAQs"
                    width: Math.min(implicitWidth, soundColumn.width / 2 - 9)
                    sprite: "LoginPanelLinkButtons/KnowledgeBaseIcon"
                    face: Style.stone
                }
                Button {
                    objectName: "btnFeedback"
                    width: Math.min(implicitWidth, soundColumn.width / 2 - 9)
                    sprite: "LoginPanelLinkButtons/FeedbackIcon"
                    face: Style.stone
                }
            }
        }
    }
    Column {
        id: foot
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        spacing: 18
        Hairline {}
        Item {
            width: parent.width
            height: 30
            Strong { objectName: "txtWorld"; visible: markup; font.pixelSize: Style.small }
            Label {
                objectName: "txtServerTime"
                anchors.right: parent.right
                color: Style.inkSoft
                font.pixelSize: Style.small
            }
        }
        Flow {
            width: parent.width
            spacing: 18
            Button { objectName: "btnSwitchWorld"; sprite: "IcnMap"; face: Style.stone }
            Button { objectName: "btnAccountDetails"; sprite: "IcnRegister"; face: Style.stone }
            Button { objectName: "btnLogout"; sprite: "IcnLogout"; face: Style.stone }
            Button { objectName: "btnAccoutDeletion"; sprite: "IcnDelete"; face: Style.stone }
            Button { objectName: "btnExitGame"; face: Style.stone }
        }
    }
}
