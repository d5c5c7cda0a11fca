import QtQuick
import Rome

// A page that opens beside the reports.
Fader {
    id: page

    property string title
    default property alias content: contentArea.data

    width: 480
    height: contentArea.y + contentArea.childrenRect.height + 30
    scale: parent ? Style.scaleToFit(height, parent.height) : 1  // shrinks on phones
    transformOrigin: Item.TopLeft

    Frame { anchors.fill: parent; ornate: false; ground: "parchment" }
    Band {
        x: 6
        y: 6
        width: parent.width - 12
        height: 68
        Strong {
            x: 26
            width: parent.width - 100
            height: parent.height
            elide: Text.ElideRight
            markup: page.title
            color: Style.gold
        }
    }
    ExitButton { objectName: "btnClose" }
    Item { id: contentArea; x: 36; y: 100; width: parent.width - 72 }
}
