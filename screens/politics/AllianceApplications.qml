import QtQuick
import Rome

// Players or alliances that apply, and below them the alliance's own application to a god's house.
Sheet {
    id: page

    property string heading
    property string note
    property var figure  // { value, name }: the number of members or alliances so far
    property alias columns: table.columns
    // { heading, god, name, status, buttonText, isSent }: the alliance's own application to a house
    property var houseApplication
    signal cancelTapped

    Item {
        id: head
        anchors { left: parent.left; right: parent.right; margins: 28 }
        height: page.heading ? 104 : 0
        visible: page.heading
        Column {
            anchors.verticalCenter: parent.verticalCenter
            Carved { objectName: "txtOverallHeading"; markup: page.heading; color: Style.tyrian }
            Label {
                visible: markup
                markup: page.note
                color: Style.inkSoft
                font.pixelSize: Style.small
            }
        }
        NamedFigures {
            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            items: page.figure ? [page.figure] : []
        }
    }
    CellTable {
        id: table
        objectName: "table"
        anchors {
            fill: parent
            margins: 1
            topMargin: head.height
            bottomMargin: foot.visible ? foot.height : 1
        }
        rowHeight: 84
        emptySprite: "IcnMail"
    }
    Rectangle {  // the alliance's own application to a house
        id: foot
        objectName: "table2"
        visible: !!page.houseApplication
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 1 }
        height: 150
        color: "#eee0c4"
        Hairline {}
        GodBanner {
            id: houseBanner
            x: 32
            anchors.verticalCenter: parent.verticalCenter
            god: page.houseApplication?.god ?? Gods.none
        }
        Column {
            anchors { left: houseBanner.right; leftMargin: 28; verticalCenter: parent.verticalCenter }
            Label {
                markup: page.houseApplication?.heading ?? ""
                color: Style.inkSoft
                font.pixelSize: Style.small
            }
            Strong { markup: page.houseApplication?.name ?? ""; color: Style.tyrian }
        }
        Row {
            anchors { right: parent.right; rightMargin: 28; verticalCenter: parent.verticalCenter }
            spacing: 28
            Label {
                markup: page.houseApplication?.status ?? ""
                height: Style.touch
                color: Style.inkSoft
            }
            Button {
                objectName: "btnCancelHouse"
                visible: text
                face: Style.stone
                text: page.houseApplication?.buttonText ?? ""
                sent: !!page.houseApplication?.isSent
                onClicked: page.cancelTapped()
            }
        }
    }
}
