import QtQuick
import Rome

// The description of an alliance or a god's house: banner, name, figures, leaders, and one button for
// what the player may do.
Item {
    id: box

    property var record: ({})  // an AllianceBox of AllianceRows.h
    signal bannerTapped
    signal leaderTapped(int index)
    signal ruleChosen(int rule)
    signal buttonTapped

    implicitHeight: Math.max(232, about.implicitHeight + 32)

    GodBanner {
        id: houseBanner
        objectName: "GodBanner"
        x: 32
        y: 30
        bScale: 2
        god: box.record.god ?? Gods.none
        enabled: !!box.record.isBannerLink
        hint: box.record.bannerHint ?? ""
        onClicked: box.bannerTapped()
    }
    Column {
        id: about
        anchors {
            left: houseBanner.right
            leftMargin: 32
            right: seals.left
            rightMargin: 24
            verticalCenter: parent.verticalCenter
        }
        spacing: 10
        Carved {
            objectName: "txtName"
            width: parent.width
            markup: box.record.name ?? ""
            fontSizeMode: Text.HorizontalFit
            color: Style.tyrian
            Hint { text: box.record.nameHint ?? "" }
        }
        NamedFigures {
            objectName: "txtInfo"
            width: Math.min(implicitWidth, parent.width)
            items: box.record.figures ?? []
        }
        Paragraph {
            objectName: "txtNote"
            visible: markup
            markup: box.record.note ?? ""
            color: Style.inkSoft
        }
        Row {
            visible: (box.record.rules ?? []).length
            spacing: 16
            Label {
                markup: box.record.rulesName ?? ""
                height: membershipTypeDropdown.height
                color: Style.inkSoft
            }
            Choice {
                id: membershipTypeDropdown
                objectName: "membershipTypeDropdown"
                width: 290
                height: 60
                options: box.record.rules ?? []
                enabled: options.length > 1
                readonly property int currentRule: box.record.rule ?? 0
                // Each new record sets the choice again, since the server may have refused what the player chose.
                readonly property var currentRecord: box.record
                onCurrentRecordChanged: selectedIndex = currentRule
                onChosen: box.ruleChosen(selectedIndex)
            }
        }
        Button {
            objectName: "btn"
            visible: text
            text: box.record.buttonText ?? ""
            sprite: box.record.buttonSprite ?? ""
            bubble: box.record.buttonBubble ?? ""
            enabled: !box.record.isButtonLocked
            sent: !!box.record.isButtonSent
            onClicked: box.buttonTapped()
        }
    }
    Row {
        id: seals
        objectName: "leaderSeals"
        anchors { right: parent.right; rightMargin: 28; verticalCenter: parent.verticalCenter }
        spacing: 10
        Repeater {
            model: (box.record.leaders ?? []).length
            OfficeSeal {
                required property int index
                worksAfterWorldEnd: true
                number: index
                person: (box.record.leaders ?? [])[index] ?? {}
                y: (seals.height - height) / 2
                size: index ? 112 : 150
                hint: person.note ? "<b>" + person.text + "</b>\n" + person.note : person.text ?? ""
                onClicked: box.leaderTapped(index)
            }
        }
    }
}
