import QtQuick
import Rome

// A heading on a Roman tablet with dovetail handles.
Item {
    id: tablet

    property alias text: letters.markup

    implicitWidth: letters.implicitWidth + 100
    implicitHeight: 74

    Repeater {  // the handles
        model: 2
        Image {
            required property int index
            x: index ? tablet.width - 6 : 6 - width
            y: (tablet.height - height) / 2
            width: 40
            height: 62
            sourceSize: Qt.size(80, 124)
            source: "qrc:/ornaments/ansa.svg"
            mirror: index
            mipmap: true
        }
    }
    Plate {
        anchors.fill: parent
        radius: 2
        rim: 4
        GoldLine { anchors.margins: 9 }
    }
    Carved {
        id: letters
        objectName: "txtHeader"
        anchors.centerIn: parent
        capitals: true
        font.letterSpacing: 3
        color: Style.gold
        style: Text.Raised
    }
}
