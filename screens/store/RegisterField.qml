import QtQuick
import Rome

// A text field of a form, which shows whether its value is valid.
Column {
    id: field
    property string wrong           // the reason why the value isn't valid
    property bool good              // valid, also for the server
    property bool secret
    property alias limit: input.maximumLength

    Input {
        id: input
        objectName: "InputF"
        width: parent.width
        rightPadding: field.secret ? 126 : 72
        valid: !field.wrong
        echoMode: field.secret && !eye.checked ? TextInput.Password : TextInput.Normal
        font.pixelSize: Style.body
        Eye { id: eye; visible: field.secret }
        Tappable {  // clears a wrong value
            objectName: "btnClear"
            anchors { right: parent.right; rightMargin: field.secret ? 62 : 0; top: parent.top; bottom: parent.bottom }
            width: height
            enabled: field.wrong
            focusPolicy: Qt.NoFocus
            contentItem: Item { Icon { anchors.centerIn: parent; sprite: field.good ? "IcnAccept" : field.wrong ? "IcnCancel" : ""; tint: field.good ? Style.laurel : Style.clay; size: 34 } }
            onClicked: { input.clear(); input.textEdited(); input.forceActiveFocus() }
        }
    }
    Label { objectName: "txtInvalid"; width: parent.width; height: 32; leftPadding: 8; markup: field.wrong; color: Style.clay; font.pixelSize: Style.small; fontSizeMode: Text.HorizontalFit; minimumPixelSize: 13 }
}
