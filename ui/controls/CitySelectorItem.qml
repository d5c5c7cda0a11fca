import QtQuick
import Rome

// One of the player's cities. ui/CitySelectorItem.h has the class.
Tappable {
    id: city

    property string sprite: "places/city_2"
    property int number  // shown as a Roman numeral; 0 hides it
    property string name
    property bool focused  // the city that is shown
    property bool isUnfounded  // the player may found a city here
    property bool isLost  // the city was razed or captured
    property string bubble

    implicitWidth: 140
    implicitHeight: 140 + (name ? 36 : 0)
    transform: ButtonScale { button: city }

    background: Item {
        Rectangle {  // a glow around the city that is shown
            visible: city.focused
            width: parent.width + 12
            height: 152
            x: -6
            y: -6
            radius: 14
            color: "#8fd04a"
            border { width: Style.hair; color: Style.laurel }
        }
        Plate {
            width: parent.width
            height: 140
            radius: 9
            rim: 4
            face: city.isUnfounded ? Style.paperLocked
                : city.isLost ? "#a39a94"
                : "#a9bd7a"
            FocusRing { shown: city.visualFocus; radius: 14 }
        }
    }
    contentItem: Item {
        Icon {
            anchors.horizontalCenter: parent.horizontalCenter
            y: 8
            size: 118
            sprite: city.isUnfounded ? "places/city_unfounded"
                : city.isLost ? "places/city_lost"
                : city.sprite
        }
        Icon {
            anchors { right: parent.right; rightMargin: 10 }
            y: 10
            sprite: city.isUnfounded ? "IcnCross" : ""  // a plus
            tint: Style.laurel
            size: 38
        }
        Tag {
            visible: city.number > 0
            anchors.horizontalCenter: parent.horizontalCenter
            y: 108
            face: city.focused ? Style.laurel : Style.dusk
            markup: Rich.roman(city.number)
        }
        Strong {
            visible: markup
            y: 148
            width: parent.width
            markup: city.name
            horizontalAlignment: Text.AlignHCenter
            elide: Text.ElideRight
            font.pixelSize: Style.small
        }
    }
    Bubble { text: city.bubble }
}
