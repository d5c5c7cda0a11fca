import QtQuick
import Rome

// The choice of a letter's recipients. A tap moves a name from the left list to the right one, and back.
CommsPage {
    id: page

    property string starHint  // beside a name that isn't a favourite
    property string unstarHint  // beside a favourite

    component RecipientRow: RowBase {
        id: row
        required property int index
        required property var modelData
        textMargin: 56
        implicitHeight: Style.touch
        opacity: modelData.isAlreadyChosen ? Style.pale : 1
        text: modelData.text
        readonly property bool isGroup: !modelData.name  // all members of an alliance or a god's house
        isOwn: isGroup  // makes the row stand out
        readonly property var look: modelData.isInRecipientsList ? { sprite: "IcnCancel", tint: Style.clay, size: 24 }
            : modelData.isAlreadyChosen ? { sprite: "IcnAccept", tint: Style.laurel, size: 32 }
            : isGroup ? { sprite: "IcnAlliance", tint: Style.tyrian, size: 40 }
            : { sprite: "IcnCross", tint: Style.laurel, size: 24 }  // a plus
        before: Icon {
            anchors.centerIn: parent
            sprite: row.look.sprite
            tint: row.look.tint
            size: row.look.size
        }
        IconButton {
            readonly property bool isOn: row.modelData.isFavourite
            objectName: "btnAddToFavourites"
            visible: !row.isGroup
            sprite: "IcnStar"
            tint: isOn ? "#c8921f"
                : hovered ? "#bda57c"
                : "#d9cbb0"
            size: 32
            hint: isOn ? page.unstarHint : page.starHint
            onClicked: row.list.act(row.index, "star")
        }
    }

    Item {
        objectName: "searchResultsSection"
        anchors {
            left: parent.left
            right: chosen.left
            rightMargin: 36
            top: parent.top
            bottom: parent.bottom
        }

        Search {
            id: search
            objectName: "inpSearch"
            width: parent.width
            unfolds: false
            delay: 1000
        }
        Segments {
            id: kinds
            objectName: "pnlCityAlliance"
            anchors { top: search.bottom; topMargin: 16 }
            width: Math.min(implicitWidth, parent.width)
        }
        Strong {
            id: heading
            objectName: "txtSearchResults"
            anchors { top: kinds.bottom; topMargin: 20 }
            color: Style.tyrian
            font.pixelSize: Style.body
        }
        Sheet {
            anchors {
                left: parent.left
                right: parent.right
                top: heading.bottom
                topMargin: 8
                bottom: parent.bottom
            }
            Rows {
                objectName: "SearchList"
                anchors { fill: parent; margins: 1 }
                delegate: RecipientRow {}
            }
        }
    }
    Item {
        id: chosen
        objectName: "recipientsSection"
        anchors { right: parent.right; top: parent.top; bottom: parent.bottom }
        width: 520

        Strong {
            id: count
            objectName: "txtRecipients"
            height: Style.touch
            color: Style.tyrian
            font.pixelSize: Style.body
        }
        Sheet {
            anchors {
                left: parent.left
                right: parent.right
                top: count.bottom
                bottom: btnOk.top
                bottomMargin: 20
            }
            Rows {
                objectName: "RecipientsList"
                anchors { fill: parent; margins: 1 }
                delegate: RecipientRow {}
            }
        }
        Button {
            id: btnOk
            objectName: "btnOk"
            anchors { right: parent.right; bottom: parent.bottom }
            sprite: "IcnAccept"
        }
    }
}
