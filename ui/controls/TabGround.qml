import QtQuick
import Rome

// The background of a tab.
Rectangle {
    id: ground

    property Item tab  // an item with `hovered`
    property bool isOpen

    radius: 6
    border { width: Style.hair; color: isOpen ? Style.bronze : "#b49e7c" }
    gradient: Blend {
        from: ground.isOpen ? Style.paper
            : ground.tab.hovered ? "#e9ddc6"
            : "#dccfb6"
        to: ground.isOpen ? "#f8f0df" : "#c9b998"
    }
}
