import QtQuick
import Rome

// Finds places, provinces and players, from four letters on. Dark like the other strips until it is used.
Fader {
    id: bar

    property string sleepingText

    anchors.fill: parent

    Tappable {
        id: sleeping
        objectName: "btnSearch"
        readonly property bool worksAfterWorldEnd: true
        anchors.fill: parent
        visible: !search.visible
        onClicked: search.wake()
        background: MapPlate { FocusRing { shown: sleeping.visualFocus } }
        contentItem: Item {
            Icon { x: 18; anchors.verticalCenter: parent.verticalCenter; size: 36; sprite: "magnifier"; tint: sleeping.hovered ? Style.gold : Style.ivory }
            Strong { x: 68; height: parent.height; markup: bar.sleepingText; color: sleeping.hovered ? Style.gold : Style.ivory }
        }
    }
    Search {
        id: search
        objectName: "InputSearchbox"
        readonly property bool worksAfterWorldEnd: true
        property bool awake
        function wake() { awake = true; children[0].forceActiveFocus() }
        anchors.fill: parent
        visible: awake || text
        waitsForReturn: true
        minLength: 4
        placeholder: bar.sleepingText
    }
    Connections {  // closes when it is left empty
        target: search.children[0]
        function onActiveFocusChanged() { if (!search.children[0].activeFocus) search.awake = false }
    }
}
