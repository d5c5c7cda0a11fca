import QtQuick
import Rome

// The search for a player to forward a report to. A tap on a name sends the report.
SidePage {
    Column {
        width: parent.width
        spacing: 14
        Search { id: search; objectName: "usernameInputField"; width: parent.width; unfolds: false }
        Column {
            id: found
            objectName: "contBody"
            width: parent.width
            height: pages.pageSize * Style.touch  // a fixed height, so that the buttons below stay in place
            Repeater {
                model: search.answered ? pages.entriesOnPage : 0
                ThingRow {
                    required property int index
                    readonly property int hitIndex: pages.first + index
                    width: found.width
                    height: Style.touch
                    text: search.hits[hitIndex]?.text ?? ""
                    onClicked: search.chosen(hitIndex)
                    Icon {
                        sprite: "IcnExport"
                        tint: Style.bronze
                        size: 30
                        anchors.verticalCenter: parent.verticalCenter
                    }
                }
            }
            Paragraph {
                visible: search.answered && !search.hits.length
                topPadding: 20
                markup: search.noHitsText
                color: Style.inkSoft
            }
        }
        Pager {
            id: pages
            objectName: "contArrowButtons"
            anchors.horizontalCenter: parent.horizontalCenter
            opacity: pages.count > pageSize ? 1 : 0
            hasEndButtons: false
            fillsLastPage: false
            count: search.hits.length
            pageSize: 5
        }
    }
}
