import QtQuick
import Rome

// Texts in the letters of headings.
Label {
    font { family: Style.carved; pixelSize: Style.heading }
}
