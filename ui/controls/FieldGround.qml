import QtQuick
import Rome

// The background of a field in a form.
Rectangle {
    property bool hasFocus
    property bool valid: true  // false: a red border

    radius: 4
    color: hasFocus ? Style.paperLit : Style.field
    border {
        width: hasFocus || !valid ? 3 : 2
        color: !valid ? Style.clay
            : hasFocus ? Style.tyrian
            : Style.bronze
    }
}
