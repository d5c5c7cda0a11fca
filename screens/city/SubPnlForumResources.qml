import QtQuick
import Rome

// All goods that a forum stores.
Fader {
    anchors.fill: parent

    component Goods: Column {
        property string name
        property string gridName
        width: parent?.width ?? 0
        spacing: 10
        Strong { markup: parent.name; color: Style.tyrian; font.pixelSize: Style.body }
        Grid {
            objectName: parent.gridName
            property Component entry: GoodsTile { pressable: false }
            columns: 8
            rowSpacing: 7
            columnSpacing: 5  // eight fit beside the scroll bar
        }
    }
    Scroll {
        anchors.fill: parent
        spacing: 20
        Goods { objectName: "pnlExtractor"; gridName: "pnlScrollItemsExtractor" }
        Goods { objectName: "pnlResources"; gridName: "pnlScrollItemsResources" }
        Goods { objectName: "pnlExotic"; gridName: "pnlScrollItemsExotic" }
    }
}
