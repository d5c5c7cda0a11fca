import QtQuick
import QtQuick.Templates as T
import Rome

PanelFrame {
    w: 1560
    h: 528
    offset: Qt.point(0, (height - h) / 2 - 24)
    shade: -1  // the city can still be seen and tapped
    delaysNews: false  // the middle of the screen is free
    punches: false  // it slides in instead

    transform: Translate {
        NumberAnimation on y {
            from: 375
            to: 0
            duration: 500
            easing { type: Easing.OutBack; overshoot: 1.2 }
        }
    }

    CountedTabs {
        id: tabs
        objectName: "tabs"
        width: parent.width - 28
        reopens: true  // a tap on the open tab leads back to its first page
    }
    Paragraph {  // for towns, which have no tabs
        objectName: "txtAbove"
        x: 14
        width: parent.width - 28
        height: 60
        font.pixelSize: Style.small
    }
    Sheet {
        anchors { fill: parent; topMargin: tabs.height }

        Flickable {
            id: strip
            objectName: "strip"
            anchors { fill: parent; margins: 12 }
            contentWidth: row.width
            flickableDirection: Flickable.HorizontalFlick
            boundsBehavior: Flickable.StopAtBounds
            clip: true

            WheelScroll { list: strip }
            T.ScrollBar.horizontal: ScrollRail {}

            Row {
                id: row
                objectName: "cards"
                x: 8
                y: 8
                spacing: 22
                rightPadding: 16

                property Component entry: Card {
                    id: card
                    property string badge  // level or multiplier
                    Tag { x: 16; y: 16; z: 1; markup: card.badge }  // over the picture
                    Medal {
                        objectName: "btnInfo"
                        z: 1
                        anchors { right: parent.right; top: parent.top; margins: 10 }
                        size: 54
                        sprite: "IcnInfo"
                        visible: false
                    }
                    Medal {
                        objectName: "btn2"  // deletes a captured building
                        z: 1
                        anchors { right: parent.right; top: parent.top; margins: 10; topMargin: 72 }  // below the "i"
                        size: 54
                        sprite: "IcnCancel"
                        face: Style.clay
                        visible: false
                    }
                }
            }
        }
        Centred {
            objectName: "txtExtra"
            anchors.centerIn: parent
            width: parent.width - 120
            visible: markup
            color: Style.inkSoft
        }
    }
}
