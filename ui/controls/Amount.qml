import QtQuick

// A picture and an amount, a price or a few words. With `layoutDirection: Qt.RightToLeft` the picture is behind them.
Row {
    property alias sprite: picture.sprite
    property alias tint: picture.tint
    property alias size: picture.size
    property alias pictureOpacity: picture.opacity
    property alias markup: words.markup
    property alias color: words.color
    property alias textSize: words.font.pixelSize

    spacing: 8
    Icon { id: picture; anchors.verticalCenter: parent.verticalCenter }
    Strong { id: words; visible: markup; anchors.verticalCenter: parent.verticalCenter }
}
