import QtQuick
import Rome

// A field of a form that says whether it is right, and why not.
Column {
    id: field
    property string wrong           // why not
    property bool good              // checked, also by the server
    property bool secret
    property alias limit: input.maximumLength

    Input {
        id: input
        objectName: "InputF"
        width: parent.width
        rightPadding: 72
        valid: !field.wrong
        echoMode: field.secret ? TextInput.Password : TextInput.Normal
        font.pixelSize: Style.body
        Icon { anchors { right: parent.right; rightMargin: 20; verticalCenter: parent.verticalCenter } sprite: field.good ? "IcnAccept" : field.wrong ? "IcnCancel" : ""; tint: field.good ? Style.laurel : Style.clay; size: 34 }
    }
    Label { objectName: "txtInvalid"; width: parent.width; height: 32; leftPadding: 8; markup: field.wrong; color: Style.clay; font.pixelSize: Style.small; fontSizeMode: Text.HorizontalFit; minimumPixelSize: 13 }
}
