import QtQuick

// A text on as many lines as it needs.
Label {
    width: parent.width
    wrapMode: Text.Wrap
}
