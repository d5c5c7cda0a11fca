import QtQuick
import QtQuick.Templates as T

// What all buttons share, whatever they look like: they feel the pointer, Return presses them, and they explain themselves. A tap
// leaves the keyboard where it is: Return presses nothing that doesn't show its ring.
T.Button {
    id: button
    property string hint
    property string whyNot  // why it can't be had just now: whoever rests on it reads that below the hint
    hoverEnabled: enabled
    focusPolicy: Qt.TabFocus
    Keys.onReturnPressed: clicked()
    background: FocusRing { shown: button.visualFocus; gap: 0 }  // another background draws it itself
    Hint { z: 1; text: [button.hint, button.whyNot].filter(Boolean).join("\n") }
}
