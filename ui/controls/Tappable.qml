import QtQuick
import QtQuick.Templates as T

// The base of all buttons. It handles hover, focus and hints, and is pressed by Return. A tap doesn't take the keyboard
// focus, so that Return only presses buttons with a visible focus ring.
T.Button {
    id: button
    property string hint
    property string reasonInHint  // why it isn't available at the moment; shown below the hint
    property bool ignoresDoubleTap  // the second tap of a double tap isn't meant as another order
    property bool worksAfterWorldEnd  // Fader.cpp: can be tapped after the world's end
    hoverEnabled: enabled
    focusPolicy: Qt.TabFocus
    Keys.onReturnPressed: clicked()
    background: FocusRing { shown: button.visualFocus; gap: 0 }  // other backgrounds have their own focus ring
    Hint { z: 1; text: [button.hint, button.reasonInHint].filter(Boolean).join("\n") }
}
