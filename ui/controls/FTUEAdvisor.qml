import QtQuick
import Rome

// The tutorial's guide, who stands on the slab with the text. ui/FTUEAdvisor.h has the class.
Item {
    id: advisor

    property string sprite  // portrait; empty: only a text
    property alias text: speech.fullText
    property alias reveals: speech.reveals  // letter by letter, then the button; false: at once, and no button
    property string buttonText
    property bool atRight: corner === northEast || corner === southEast  // the portrait is at the right of the text
    // The places for `corner`, with the values of the enumeration Dircs.
    readonly property int south: 2
    readonly property int northEast: 4
    readonly property int southEast: 5
    readonly property int southWest: 6
    readonly property int northWest: 7
    property int corner: southWest
    property bool keepsMiddleFree  // when it stands at the top: leaves the middle free for a target on the map
    property bool isNarrow  // leaves more of the screen free
    signal buttonTapped
    signal finished  // the whole text is shown

    function restart() { speech.restart() }

    readonly property size availableSize: parent ? Qt.size(parent.width, parent.height) : Qt.size(840, 400)
    readonly property real margin: 20  // between the slab and the edges of the screen
    // In a low window the city's buttons stand side by side in both lower corners. The guide stands between them, if
    // necessary narrower or beside the middle, unless there is too little room.
    readonly property real leftButtonsWidth: 288
    readonly property real rightButtonsWidth: 502
    readonly property real widthBetweenButtons: availableSize.width - leftButtonsWidth - rightButtonsWidth
    readonly property real usualWidth: 840
    readonly property bool isBetweenButtons: Style.isLow && widthBetweenButtons > 600
    readonly property real southWidth: isBetweenButtons ? Math.min(usualWidth, widthBetweenButtons) : usualWidth
    readonly property real centredX: (availableSize.width - southWidth) / 2
    readonly property real southX: isBetweenButtons
        ? Math.min(centredX, availableSize.width - rightButtonsWidth - southWidth)
        : centredX
    readonly property real narrowWidth: 630
    x: corner === south ? southX + (southWidth - width) / 2
        : atRight ? availableSize.width - width - margin
        : margin
    readonly property bool atTop: corner === northEast || corner === northWest
    // Stands below the displays at a map's upper edge, but covers those at the lower edge.
    readonly property real topMargin: 125
    y: atTop ? topMargin : availableSize.height - height - margin
    readonly property real halfOfFreeMiddle: 90
    readonly property real maxWidth: keepsMiddleFree && atTop ? availableSize.width / 2 - margin - halfOfFreeMiddle
        : availableSize.width - 2 * margin
    width: Math.min(implicitWidth, isNarrow ? narrowWidth : maxWidth)
    implicitWidth: corner === southWest ? 750
        : corner === south ? southWidth
        : usualWidth
    implicitHeight: slab.y + slab.height + overhang
    // In the south-west the whole button lies on the slab. There the slab reaches further down, to cover a counter in
    // battle.
    readonly property bool isButtonOnSlab: corner === southWest
    readonly property real overhang: buttonText && !isButtonOnSlab ? 30 : 0  // of the button below the slab
    // Sizes within the slab
    readonly property real textMargin: 44
    readonly property real portraitWidth: 268  // including its margins
    readonly property real headHeight: 74  // of the portrait, above the slab
    readonly property real heightForButton: !buttonText ? 0
        : isButtonOnSlab ? 84
        : 28
    readonly property real marginsOfText: buttonText && isButtonOnSlab ? 60 : 72  // above and below together

    Frame {
        id: slab
        objectName: "txtSpeechAndButton"
        y: advisor.headHeight
        width: parent.width
        height: Math.max(160, speech.implicitHeight + advisor.marginsOfText + advisor.heightForButton)
        ground: "parchment"
        ornate: false

        Speech {
            id: speech
            objectName: "txtSpeech"
            x: advisor.sprite && !advisor.atRight ? advisor.portraitWidth : advisor.textMargin
            width: parent.width - advisor.textMargin - (advisor.sprite ? advisor.portraitWidth : advisor.textMargin)
            y: (parent.height - height - advisor.heightForButton) / 2
            font.pixelSize: Style.title
            onFinished: advisor.finished()
        }
        Button {
            objectName: "btn"
            anchors {
                right: parent.right
                rightMargin: advisor.atRight ? advisor.portraitWidth : advisor.textMargin
                verticalCenter: parent.bottom
                verticalCenterOffset: advisor.isButtonOnSlab ? -62 : -6
            }
            text: advisor.buttonText
            opacity: advisor.buttonText && advisor.reveals && speech.isFinished ? 1 : 0
            enabled: opacity > 0
            onEnabledChanged: if (enabled) forceActiveFocus(Qt.TabFocusReason)  // Enter presses the button
            visible: opacity > 0
            Behavior on opacity { NumberAnimation { duration: Style.quick } }
            onClicked: advisor.buttonTapped()
        }
    }
    Icon {
        objectName: "imgAdvisor"
        x: advisor.atRight ? parent.width - width - 22 : 22
        y: slab.y + slab.height - height - 5
        sprite: advisor.sprite
        size: 232
    }
}
