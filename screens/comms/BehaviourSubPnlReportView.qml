import QtQuick
import Rome

// One report: place and time, then its main content in large (goods, houses, text, an army's losses), then further
// facts.
CommsPage {
    id: view

    property var report: ({})  // a ReportPage; its `outcome` is 0 if there was no battle
    readonly property color face: Style.colourOf(report.outcome)

    neededHeight: head.height + body.contentHeight + (buttons.visible ? Style.touch + 32 : 12)
    hasParchment: !!report.text

    Rectangle {
        id: head  // coloured by the battle's outcome
        width: parent.width
        height: scene.height + Math.max(116, about.height + 28)
        radius: 3
        color: Qt.alpha(view.face, 0.16)
        border { width: Style.hair; color: view.face }
        Item {
            id: scene
            visible: !!view.report.scene
            x: 2
            y: 2
            width: parent.width - 4
            height: visible ? 96 : 0  // the lower part of the picture fades out behind the text
            Item {
                width: parent.width
                height: width * 220 / 960  // the picture's proportions
                Icon { anchors.fill: parent; size: width; sprite: view.report.scene ?? "" }
            }
        }
        Disc {
            id: sign
            x: 18
            anchors.verticalCenter: about.verticalCenter
            size: 84
            face: view.face
            sprite: view.report.sprite ?? ""
        }
        Column {
            id: about
            anchors {
                left: sign.right
                leftMargin: 20
                right: parent.right
                rightMargin: 16
                bottom: parent.bottom
                bottomMargin: Math.max(14, (116 - height) / 2)
            }
            spacing: 2
            Strong {
                objectName: "txtHeading"
                width: parent.width
                markup: view.report.title ?? ""
                wrapMode: Text.Wrap
                lineHeight: 0.95
            }
            Paragraph {
                visible: markup
                markup: view.report.about ?? ""
                color: Style.inkSoft
                font.pixelSize: Style.small
            }
            Label {
                width: parent.width
                markup: view.report.time ?? ""
                color: Style.inkSoft
                font.pixelSize: Style.small
            }
        }
    }
    Scroll {
        id: body
        objectName: "txtBody"
        // The scroll bar stands in the margin.
        anchors {
            top: head.bottom
            left: parent.left
            right: parent.right
            rightMargin: -Style.rail
            bottom: buttons.visible ? buttons.top : parent.bottom
            bottomMargin: buttons.visible ? 12 : 0
        }

        Repeater {
            model: view.report.armies ?? []
            ReportArmy {
                required property var modelData
                width: parent?.width ?? 0
                army: modelData
            }
        }
        Item {  // goods received or lost
            visible: !!view.report.highlight
            width: parent.width
            height: 236
            Rays {
                anchors { centerIn: parent; verticalCenterOffset: -8 }
                spin: 0
                size: 300
                opacity: 0.8
            }
            Icon {
                anchors.horizontalCenter: parent.horizontalCenter
                y: 34
                sprite: view.report.highlight?.sprite ?? ""
                size: 124
            }
            Strong {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                y: 172
                markup: view.report.highlight?.text ?? ""
                fontSizeMode: Text.HorizontalFit
                font.pixelSize: Style.heading
            }
        }
        Item {  // glory of each house
            visible: !!view.report.houses
            width: parent.width
            height: 216
            HouseBannersCont {
                objectName: "houseBannersCont"
                anchors { centerIn: parent; verticalCenterOffset: 8 }
                amounts: (view.report.houses ?? []).map((amount) => amount || null)  // null hides a house
                bScale: amounts.filter((amount) => amount).length > 5 ? 1 : 2  // up to five can be large
            }
        }
        Paragraph {
            visible: markup
            topPadding: 28
            bottomPadding: 24
            leftPadding: 8
            rightPadding: 8
            lineHeight: 1.12
            markup: view.report.text ?? ""
            font.pixelSize: Style.title
        }
        Item { width: 1; height: 14 }
        Facts { objectName: "facts"; width: parent.width }
    }
    Row {
        id: buttons
        visible: !view.report.isLog  // an entry of a log can't be deleted or forwarded
        anchors { left: parent.left; bottom: parent.bottom }
        spacing: Style.gap
        component SmallButton: Button { face: Style.stone; implicitWidth: 80 }
        SmallButton { objectName: "btnDelete"; sprite: "IcnDelete" }
        SmallButton { objectName: "btnSend"; sprite: "IcnExport" }
        SmallButton { objectName: "btnEye"; sprite: "IcnEye" }
    }
    Button {
        objectName: "btnGeneral"
        visible: !!view.report.canReplay
        anchors { right: parent.right; bottom: parent.bottom }
        sprite: "IcnRightTriangle"
    }
}
