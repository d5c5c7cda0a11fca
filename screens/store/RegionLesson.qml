import QtQuick
import Rome

// An explanation about a region: a picture with a text below.
Sheet {
    id: sheet
    property var lesson: ({ pictures: [], text: "" })

    readonly property real neededHeight: text.y + text.implicitHeight + 28
    width: 562
    // All lessons in a row are as high as the highest.
    height: Math.max(...Array.from(parent?.children ?? []).map((sibling) => sibling.neededHeight ?? 0))

    Rectangle {
        id: scene
        x: 1
        y: 1
        width: parent.width - 2
        height: 190
        readonly property bool isOutside: showsFigure(sheet.lesson.pictures[0] ?? "")
        // Returns whether the picture is a drawn building or person, which stands on a meadow. Others are signs, which
        // get a round plate.
        function showsFigure(picture) { return picture.startsWith("building/") || picture.startsWith("Figures/") }
        gradient: Gradient {
            GradientStop { position: 0; color: "#f3d9a8" }
            GradientStop { position: 0.55; color: "#f8ecd0" }
            GradientStop { position: 1; color: "#e3cfa4" }
        }
        Landscape { anchors.fill: parent; visible: scene.isOutside }
        Row {
            anchors.centerIn: parent
            spacing: 36
            Repeater {
                model: sheet.lesson.pictures
                Item {
                    id: subject
                    required property string modelData
                    readonly property bool isFigure: scene.showsFigure(modelData)
                    width: isFigure ? 178 : 120
                    height: 178
                    Icon {
                        anchors.centerIn: parent
                        visible: subject.isFigure
                        size: 178
                        sprite: subject.modelData
                    }
                    Disc {
                        anchors.centerIn: parent
                        visible: !subject.isFigure
                        size: 120
                        sprite: subject.modelData
                    }
                }
            }
        }
        Hairline { anchors.bottom: parent.bottom; height: 2; opacity: 1 }
    }
    Paragraph {
        id: text
        x: 28
        width: parent.width - 56
        anchors { top: scene.bottom; topMargin: 20 }
        markup: sheet.lesson.text
    }
}
