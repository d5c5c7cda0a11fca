import QtQuick
import Rome

// Finds places, provinces and players, from four letters on. Until it is used, a dark button stands in its place.
Fader {
    id: bar

    property string closedText

    anchors.fill: parent

    Tappable {
        id: closedButton
        objectName: "btnSearch"
        worksAfterWorldEnd: true
        anchors.fill: parent
        visible: !search.visible
        onClicked: search.open()
        background: MapPlate { FocusRing { shown: closedButton.visualFocus } }
        contentItem: Item {
            Icon {
                x: 18
                anchors.verticalCenter: parent.verticalCenter
                size: 36
                sprite: "magnifier"
                tint: closedButton.hovered ? Style.gold : Style.ivory
            }
            Strong {
                x: 68
                height: parent.height
                markup: bar.closedText
                color: closedButton.hovered ? Style.gold : Style.ivory
            }
        }
    }
    Search {
        id: search
        objectName: "InputSearchbox"
        readonly property bool worksAfterWorldEnd: true
        readonly property Item field: children[0]  // the text field
        property bool isOpen
        function open() { isOpen = true; field.forceActiveFocus() }
        anchors.fill: parent
        visible: isOpen || text
        waitsForReturn: true
        minLength: 4
        placeholderText: bar.closedText
    }
    Connections {  // closes when it is left empty
        target: search.field
        function onActiveFocusChanged() { if (!search.field.activeFocus) search.isOpen = false }
    }
}
