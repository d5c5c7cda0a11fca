import QtQuick
import Rome

// The banner of a house in its god's colour, with the god's sign; white and without a sign for `Gods.none`.
// ui/GodBanner.h has the class.
Tappable {
    id: banner

    property int god: Gods.none  // 0 to 7: Ceres, Mercury, Vulcan, Venus, Mars, Neptune, Jupiter, none
    property int bScale: 1  // 0 to 2: extraSmall, small, medium
    property string num  // a number below the sign
    property bool showFrill: true  // the golden rod and hem
    property bool showGodImg: true

    readonly property string sign: Gods.sign(god)
    readonly property color colour: sign ? Gods.colour(god) : "#fff"

    implicitWidth: [36, 55, 88][bScale]
    implicitHeight: Math.round(width * 79 / 55)
    enabled: false  // most banners are only pictures
    transform: ButtonScale { button: banner }

    background: Item {
        Icon {  // the sprite is a square with margins; the cloth has to fill this item
            x: -0.05 * parent.width
            width: 1.1 * parent.width
            height: parent.height
            size: parent.height
            fillMode: Image.Stretch
            sprite: "GodBannerAndIcons-medium-bannerMedium"
            tint: banner.colour
        }
        Icon { anchors.fill: parent; size: height; sprite: "Ornaments/cloth" }
        Icon {
            objectName: "imgFrill"
            anchors.fill: parent
            size: height
            sprite: banner.showFrill ? "Ornaments/frill" : ""
        }
        FocusRing { shown: banner.visualFocus }
    }
    contentItem: Item {
        Icon {
            objectName: "imgGod"
            anchors {
                centerIn: parent
                verticalCenterOffset: banner.height * (banner.num ? -0.13 : -0.05)
            }
            visible: banner.showGodImg && sprite
            size: Math.round(banner.width * 1.16)
            sprite: banner.sign
            tint: Style.ink
        }
        Loader {
            anchors {
                horizontalCenter: parent.horizontalCenter
                bottom: parent.bottom
                bottomMargin: banner.height * 0.12
            }
            active: banner.num
            sourceComponent: Strong {
                objectName: "txtNum"
                markup: banner.num
                font.pixelSize: Math.max(18, banner.width * 0.32)
            }
        }
    }
}
