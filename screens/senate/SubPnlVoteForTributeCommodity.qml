import QtQuick
import Rome

// The vote for the next goods on one shelf of the tribute hall. A tap on goods votes for them; bars show how many votes
// they have.
Item {
    id: vote

    property bool mayVote
    property string votesText  // "Votes:"
    property string ruleText  // says that a vote can't be changed

    Label {
        id: rule
        anchors.bottom: parent.bottom
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        fontSizeMode: Text.HorizontalFit
        markup: vote.ruleText
        color: Style.inkSoft
    }
    Tiles {
        objectName: "goods"
        anchors { fill: parent; bottomMargin: rule.height + 12 }
        tileWidth: 250
        tileHeight: 78
        gap: Style.gap
        delegate: Tappable {
            id: ware
            required property int index
            required property var modelData  // a TributeVoteTile
            width: GridView.view.cellWidth - GridView.view.gap
            height: GridView.view.tileHeight
            enabled: vote.mayVote
            transform: ButtonScale { button: ware }
            onClicked: GridView.view.tap(index)
            background: TileGround {
                tile: ware
                border {
                    width: ware.modelData.isOwn ? 3 : Style.hair
                    color: ware.modelData.isOwn ? Style.tyrian : Style.bronze
                }
                ThinBar {
                    anchors {
                        left: parent.left
                        right: parent.right
                        bottom: parent.bottom
                        margins: 14
                        bottomMargin: 9
                    }
                    fill: ware.modelData.fill
                    face: ware.modelData.isOwn ? Style.tyrian : Style.bronze
                }
            }
            hint: vote.votesText + " " + ware.modelData.votes
            contentItem: Item {
                Icon {
                    id: picture
                    x: 14
                    y: 8
                    size: 48
                    sprite: ware.modelData.sprite
                }
                Strong {
                    anchors {
                        left: picture.right
                        leftMargin: 14
                        right: votes.left
                        rightMargin: 8
                    }
                    height: 62
                    fontSizeMode: Text.HorizontalFit
                    markup: ware.modelData.name
                    font.pixelSize: Style.body
                }
                Strong {
                    id: votes
                    anchors { right: parent.right; rightMargin: 16 }
                    height: 62
                    markup: ware.modelData.votes
                    color: ware.modelData.isOwn ? Style.tyrian : Style.inkSoft
                    font.pixelSize: Style.body
                }
            }
        }
    }
}
