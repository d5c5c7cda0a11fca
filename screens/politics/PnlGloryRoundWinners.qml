import QtQuick
import Rome

// The house that won the last glory round, between two of its banners, and its leaders.
PanelFrame {
    id: panel

    // For a vacant office there is only `name`, with a text that says so.
    property var officers: []  // [{ seal, rank, name, alliance }], the Dux first
    signal officerTapped(int index)

    w: 1240
    h: Style.isLow ? 730 : 920

    Item {
        anchors { fill: parent; margins: -24; topMargin: -48 }
        clip: true
        Rays {
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: -420 }
            spin: 0
            size: 1500
            opacity: 0.85
        }
    }
    GodBanner { objectName: "gBannerLeft"; x: 44; y: 32; width: 236 }
    GodBanner {
        objectName: "gBannerRight"
        anchors { right: parent.right; rightMargin: 44 }
        y: 32
        width: 236
    }
    Column {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 8
        spacing: 4
        Carved {
            objectName: "txtHouse"
            anchors.horizontalCenter: parent.horizontalCenter
            color: Style.tyrian
            font.pixelSize: 52
        }
        Strong {
            objectName: "txtNumGlory"
            anchors.horizontalCenter: parent.horizontalCenter
            color: Style.inkSoft
        }
        Item { width: 1; height: 12 }
        Officer { anchors.horizontalCenter: parent.horizontalCenter; number: 0; size: Style.isLow ? 150 : 224 }
    }
    Row {
        anchors {
            horizontalCenter: parent.horizontalCenter
            bottom: parent.bottom
            bottomMargin: 8
        }
        spacing: 40
        Repeater {
            model: 3
            Officer {
                required property int index
                number: index + 1
                size: Style.isLow ? 120 : 200
            }
        }
    }

    component Officer: Column {
        id: officer
        property int number  // index in `officers`
        readonly property var person: panel.officers[number] ?? {}
        property alias size: seal.size
        visible: panel.officers.length
        width: 330
        spacing: 8  // below the tip of the shield
        OfficeSeal {
            id: seal
            anchors.horizontalCenter: parent.horizontalCenter
            number: officer.number
            person: officer.person
            onClicked: panel.officerTapped(officer.number)
        }
        Strong {
            width: parent.width
            height: 40
            horizontalAlignment: Text.AlignHCenter
            fontSizeMode: Text.HorizontalFit
            markup: officer.person.name ?? ""
        }
        Label {
            width: parent.width
            height: 32
            horizontalAlignment: Text.AlignHCenter
            fontSizeMode: Text.HorizontalFit
            markup: officer.person.alliance ?? ""
            color: Style.inkSoft
            font.pixelSize: Style.small
        }
    }
}
