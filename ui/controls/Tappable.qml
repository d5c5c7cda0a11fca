import QtQuick
import QtQuick.Templates as T

// What all buttons share, whatever they look like: they feel the pointer, Return presses them once, and they explain themselves.
T.Button {
    id: button
    property string hint
    property string whyNot  // why it can't be had just now: whoever rests on it reads that below the hint
    hoverEnabled: enabled
    Keys.onReturnPressed: (event) => { if (!event.isAutoRepeat) clicked() }
    Hint { z: 1; text: [button.hint, button.whyNot].filter(Boolean).join("\n") }
}
