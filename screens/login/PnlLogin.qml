import QtQuick
import Rome

// The city at dusk, as on the update screen (UpdateOperator), and before it a slab with one page at a time. While a
// world loads there is no slab.
Fader {
    id: panel

    property string page: "form"  // "form", "create", "worlds" or empty
    property string shownPage: "form"  // the last page, which stays visible while the slab fades out
    onPageChanged: {
        if (page) shownPage = page
        takesLong = false
    }
    property bool takesLong  // to load a world: minutes on a slow connection
    property string status
    property bool isWaiting  // for the server's answer
    // Nobody has logged in by name on this machine yet, so the main button is the one for guests.
    property bool isFirstTime
    readonly property bool hasColumns: Style.isLow && shownPage === "create"  // on phones a new account's fields
    readonly property bool isWide: width > 1500 && !hasColumns

    component Link: Label {  // a link that can also be reached by keyboard
        id: link
        font.pixelSize: Style.small
        activeFocusOnTab: visible
        Keys.onReturnPressed: linkTapped()
        FocusRing { shown: link.activeFocus }
    }
    component Consent: Row {  // a switch, and a sentence that may contain links
        property alias toggleName: toggle.objectName
        property alias sentenceName: sentence.objectName
        spacing: 18
        Toggle { id: toggle }
        Paragraph {
            id: sentence
            width: create.column - toggle.width - parent.spacing
            height: Style.touch
            font.pixelSize: Style.small
        }
    }

    anchors.fill: parent
    // Fades as one picture, not each part by itself. Qt draws such a layer wrongly with software rendering.
    layer.enabled: opacity < 1 && GraphicsInfo.api !== GraphicsInfo.Software

    CityAtDusk { isZooming: true }

    Column {
        x: 76
        y: 52
        visible: panel.isWide
        GameName {}
        Label {
            objectName: "txtGreeting"
            x: 6
            width: slab.x - 110
            fontSizeMode: Text.HorizontalFit
            color: Style.ivory
            font { pixelSize: Style.heading; italic: true }
            style: Text.Raised
        }
    }

    Rectangle {
        objectName: "news"
        visible: panel.isWide && panel.page && news.markup
        x: 76
        y: 280
        width: 620
        height: Math.min(news.implicitHeight + 56, panel.height - y - 130)
        color: "#b0200e1c"
        border { color: Style.bronze; width: Style.hair }
        radius: 6
        Scroll {
            anchors { fill: parent; margins: 28 }
            Paragraph { id: news; objectName: "txtNews"; color: Style.ivory; lineHeight: 1.1 }
        }
    }

    Item {
        id: slab
        width: panel.hasColumns ? 1240
            : panel.shownPage === "worlds" ? 740
            : 680
        height: pages.height + 112
        // 150 in a window 1920 wide; more in a wider one, so that the slab keeps its distance from the middle
        readonly property real marginAtRight: Math.max(76, (panel.width - 1920) / 2 + 150)
        x: panel.isWide ? panel.width - width - marginAtRight : (panel.width - width) / 2
        y: (panel.height - height) / 2
        scale: Math.min(1, (panel.height - 120) / height, (panel.width - 40) / width)
        opacity: panel.page ? 1 : 0
        visible: opacity > 0
        Behavior on opacity { NumberAnimation { duration: Style.quick } }

        Frame { anchors.fill: parent }
        Heading {
            id: heading
            text: ({ form: "Salve", create: create.title, worlds: worlds.title })[panel.shownPage]
            anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.top }
        }
        Item {
            id: pages
            x: 64
            y: 66
            width: parent.width - 128
            height: ({ form: form.height, create: create.height, worlds: worlds.height })[panel.shownPage]
            enabled: !panel.isWaiting
            opacity: panel.isWaiting ? Style.pale : 1
            Behavior on opacity { NumberAnimation { duration: Style.quick } }

            Column {
                id: form
                objectName: "form"
                visible: panel.shownPage === "form"
                width: parent.width
                spacing: 18

                Input {
                    objectName: "inpName"
                    width: parent.width
                    sprite: "IcnRegister"
                }
                Input {
                    objectName: "inpPassword"
                    width: parent.width
                    rightPadding: 74
                    sprite: "icnLock"
                    echoMode: eye.checked ? TextInput.Normal : TextInput.Password
                    Eye { id: eye }
                }
                Label {
                    objectName: "txtInvalid"
                    visible: markup
                    color: Style.clay
                    font.pixelSize: Style.small
                }
                Toggle { objectName: "tglRemember" }
                Paragraph {
                    objectName: "txtNote"
                    visible: markup
                    color: Style.inkSoft
                    font.pixelSize: Style.small
                }
                Button {
                    objectName: "btnLogin"
                    width: parent.width
                    height: 84
                    face: panel.isFirstTime && !enabled ? Style.stone : Style.tyrian
                }
                Row {
                    spacing: 18
                    Button {
                        objectName: "btnCreate"
                        width: (form.width - parent.spacing) / 2
                        face: Style.stone
                    }
                    Button {
                        objectName: "btnGuest"
                        width: (form.width - parent.spacing) / 2
                        face: panel.isFirstTime ? Style.tyrian : Style.stone
                    }
                }
                Link {
                    objectName: "txtForgotPassword"
                    anchors.horizontalCenter: parent.horizontalCenter
                }
            }
            Flow {
                id: create
                objectName: "create"
                property string title
                visible: panel.shownPage === "create"
                width: parent.width
                spacing: 14
                readonly property real column: panel.hasColumns ? (width - spacing) / 2 : width

                Input {
                    objectName: "inpName"
                    width: parent.width
                    sprite: "IcnRegister"
                }
                Input {
                    objectName: "inpEmail"
                    width: create.column
                    sprite: "IcnMail"
                }
                Input {
                    objectName: "inpEmailConfirm"
                    width: create.column
                    sprite: "IcnMail"
                }
                Input {
                    objectName: "inpPassword"
                    width: create.column
                    sprite: "icnLock"
                    echoMode: TextInput.Password
                }
                Input {
                    objectName: "inpPasswordConfirm"
                    width: create.column
                    sprite: "icnLock"
                    echoMode: TextInput.Password
                }
                Paragraph {
                    objectName: "txtInvalid"
                    height: Math.max(implicitHeight, 30)
                    color: Style.clay
                    font.pixelSize: Style.small
                }
                Consent { toggleName: "tglAcceptTOS"; sentenceName: "txtAcceptTOS" }
                Consent { toggleName: "tglAcceptEmails"; sentenceName: "txtAcceptEmails" }
                Row {
                    spacing: 18
                    layoutDirection: Qt.RightToLeft  // the tab key reaches "Create" first
                    Button { objectName: "btnCreate"; width: create.column - back.width - parent.spacing }
                    Button { id: back; objectName: "btnBack"; face: Style.stone }
                }
                Centred {
                    objectName: "txtExistingAccountClickHere"
                    width: create.column
                    height: panel.hasColumns ? Style.touch : implicitHeight
                    font.pixelSize: Style.small
                }
            }
            Column {
                id: worlds
                objectName: "worlds"
                property string title
                visible: panel.shownPage === "worlds"
                width: parent.width
                spacing: 18

                Scroll {
                    width: parent.width + Style.rail  // the scroll bar stands beside the rows
                    height: Math.min(contentHeight, 620)
                    WorldGroup { objectName: "recommended"; width: worlds.width }
                    WorldGroup { objectName: "others"; width: worlds.width }
                }
                Centred { objectName: "txtMessageOverall"; visible: markup }
                Item {
                    width: parent.width
                    height: Style.touch
                    Button { objectName: "btnLogout"; sprite: "IcnLogout"; face: Style.stone }
                    Row {
                        objectName: "refreshing"
                        property string time  // until the list is loaded again
                        property real turn  // the part of the waiting time that has passed, 0 to 1
                        visible: time
                        anchors { right: parent.right; verticalCenter: parent.verticalCenter }
                        spacing: 14
                        Label {
                            markup: parent.time
                            color: Style.inkSoft
                            anchors.verticalCenter: parent.verticalCenter
                        }
                        Spinner { size: 54; running: false; rotation: -360 * parent.turn }
                    }
                }
            }
        }
    }

    Row {  // the loading message
        id: message
        visible: panel.status
        anchors {
            horizontalCenter: parent.horizontalCenter
            bottom: parent.bottom
            bottomMargin: panel.page ? 34 : panel.height / 3
        }
        spacing: 22
        Spinner { size: panel.page ? 48 : 96; anchors.verticalCenter: parent.verticalCenter }
        Label {
            markup: panel.status
            anchors.verticalCenter: parent.verticalCenter
            color: Style.ivory
            font.pixelSize: panel.page ? Style.body : 40
            style: Text.Outline
        }
    }
    Timer {
        running: !panel.page
        interval: 8000
        onTriggered: panel.takesLong = true
    }
    Button {
        objectName: "btnBack"
        visible: panel.takesLong && panel.blocksInput
        anchors {
            horizontalCenter: parent.horizontalCenter
            top: message.bottom
            topMargin: 40
        }
    }

    Row {
        visible: panel.page && !panel.status  // in small windows the loading message would lie on it
        anchors { left: parent.left; bottom: parent.bottom; leftMargin: 76; bottomMargin: 34 }
        spacing: 40
        Label { objectName: "txtVersion"; color: Style.ivory; font.pixelSize: Style.small }
        Link {
            objectName: "txtPatchNotes"
            visible: markup
            color: Style.ivory
        }
        Link { objectName: "txtFAQs"; color: Style.ivory }
        Link { objectName: "txtFeedback"; color: Style.ivory }
    }
    Medal {
        objectName: "btnSettings"
        visible: panel.page
        sprite: "IcnSettings"
        anchors { right: parent.right; top: parent.top; margins: 34 }
    }
}
