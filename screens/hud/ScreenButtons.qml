import QtQuick
import Rome

// Buttons in the lower right corner, available on every map. Those that are on most maps are closest to the corner, so
// that they stay in place when others are missing.
Row {
    id: buttons

    property bool isBuildMenuShown  // the build menu is open
    property bool isMenuOpen
    property var news: ({})  // texts of the signs on the buttons: { menu, cards, chat, mail, reports }
    property string loudest  // the entry of `news` whose sign attracts attention, or empty

    spacing: 20
    layoutDirection: Qt.RightToLeft

    component ScreenButton: Medal {
        property bool shown: true
        visible: shown
        size: 88
        anchors.bottom: parent?.bottom
    }

    ScreenButton { objectName: "btnEmpireScene"; size: 128; sprite: "IcnMap"; enabled: waitProgress >= 1 }
    ScreenButton {
        objectName: "btnShardScene"
        size: 128
        sprite: "IcnCityview"
        enabled: waitProgress >= 1
    }
    ScreenButton {
        objectName: "btnMenu"
        visible: shown && !buttons.isBuildMenuShown
        sprite: buttons.isMenuOpen ? "IcnCancel" : "menu"
        Pip {
            text: buttons.isMenuOpen ? "" : buttons.news.menu ?? ""
            face: Style.urgent
            isLoud: buttons.loudest === "menu"
        }
    }
    ScreenButton {
        objectName: "btnCardsScreen"
        visible: shown && !buttons.isBuildMenuShown
        sprite: "IcnCards"
        Pip { text: buttons.news.cards ?? ""; isLoud: buttons.loudest === "cards" }
    }
    ScreenButton {
        objectName: "btnCommunication"
        visible: shown && !buttons.isBuildMenuShown
        sprite: "IcnMail"
        Row {  // a sign for each kind of news: chat, letters, reports
            anchors {
                horizontalCenter: parent.horizontalCenter
                verticalCenter: parent.top
                verticalCenterOffset: 4
            }
            spacing: 2
            Repeater {
                model: [
                    { news: "chat", sprite: "IcnChat" },
                    { news: "mail", sprite: "IcnMail" },
                    { news: "reports", sprite: "IcnReports" }
                ]
                Item {
                    id: kind
                    required property var modelData
                    visible: !!buttons.news[modelData.news]
                    width: 30
                    height: 30
                    Pip { anchors { rightMargin: 0; topMargin: 0 } sprite: kind.modelData.sprite }
                }
            }
        }
    }
}
