import QtQuick
import Rome

// A text field of a form, which shows whether its value is valid.
Column {
    id: field
    property string error  // why the value isn't valid
    property bool isValid  // there is a value, and neither the form nor the server has refused it
    property bool isUseless  // the server will never accept the value, so it may be lost
    property bool isSecret
    readonly property bool holdsInput: input.text && !isUseless  // keeps taps beside the panel from closing it

    Input {
        id: input
        objectName: "InputF"
        width: parent.width
        rightPadding: field.isSecret ? 126 : 72
        valid: !field.error
        echoMode: field.isSecret && !eye.checked ? TextInput.Password : TextInput.Normal
        font.pixelSize: Style.body
        Eye { id: eye; visible: field.isSecret }
        IconButton {  // clears a wrong value
            objectName: "btnClear"
            anchors {
                right: parent.right
                rightMargin: field.isSecret ? 62 : 0
                top: parent.top
                bottom: parent.bottom
            }
            width: height
            enabled: field.error
            focusPolicy: Qt.NoFocus
            sprite: field.isValid ? "IcnAccept"
                : field.error ? "IcnCancel"
                : ""
            tint: field.isValid ? Style.laurel : Style.clay
            onClicked: { input.clear(); input.textEdited(); input.forceActiveFocus() }
        }
    }
    Label {
        objectName: "txtInvalid"
        width: parent.width
        height: 32
        leftPadding: 8
        markup: field.error
        color: Style.clay
        font.pixelSize: Style.small
        fontSizeMode: Text.HorizontalFit
    }
}
