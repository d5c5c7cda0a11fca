import QtQuick
import Rome

// A centred text on as many lines as it needs.
Label {
    width: parent.width
    horizontalAlignment: Text.AlignHCenter
    wrapMode: Text.Wrap
}
