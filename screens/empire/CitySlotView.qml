import QtQuick
import Rome

// A city as on the map: its centre and the players' plots around it, clockwise from the north. There are 4 on each
// side, and 2 in Rome.
Item {
    id: view

    property bool isRome
    property var plots: []  // [{ rank, seal, name }]: the residents; rank 0 = free
    property string emptyText
    readonly property string usualForum: "building/65/10"  // building/TYPE/RANK
    property string forum: usualForum  // picture for the chosen plot
    property bool interactable: true
    property int selectedIndex: -1  // index of the chosen plot
    signal chosen(int plot)

    readonly property int plotsPerSide: isRome ? 2 : 4
    readonly property real plotWidth: width / (plotsPerSide + 1)  // the height is half of it

    implicitWidth: 860
    implicitHeight: width / 2 + plotWidth * 0.3  // the northern buildings rise above the ground

    // Returns column and row of a plot. The sides are north-east, south-east, south-west, north-west.
    function cellOf(plot) {
        const side = Math.floor(plot / plotsPerSide)
        const step = plot % plotsPerSide
        if (side === 0) return Qt.point(step, 0)
        if (side === 1) return Qt.point(plotsPerSide, step)
        if (side === 2) return Qt.point(plotsPerSide - step, plotsPerSide)
        return Qt.point(0, plotsPerSide - step)
    }

    component Ground: Rectangle {  // a square on the ground
        id: ground
        property real span: 100  // width of the diamond that it appears as
        anchors.centerIn: parent
        width: span / Math.SQRT2
        height: width
        antialiasing: true
        transform: [
            Rotation { angle: 45; origin { x: ground.width / 2; y: ground.width / 2 } },
            Scale { yScale: 0.5; origin { x: ground.width / 2; y: ground.width / 2 } }
        ]
    }
    component Cell: Item {  // a square of the ground, which appears as a diamond
        property point cell
        width: view.plotWidth
        height: width / 2
        x: (view.width - width) / 2 + (cell.x - cell.y) * width / 2
        y: view.height - view.width / 2 + (cell.x + cell.y) * height / 2
        z: cell.x + cell.y
    }
    component Plot: Cell {
        required property int index
        readonly property var resident: view.plots[index]?.rank ? view.plots[index] : null
        cell: view.cellOf(index)
    }

    Repeater {  // the centre: the pictures' building types, row by row
        model: view.isRome ? [145]
            : [
                147, 151, 149,
                145, 344, 146,
                150, 342, 144
            ]
        Cell {
            required property int index
            required property int modelData
            readonly property int numColumns: view.plotsPerSide - 1
            cell: Qt.point(1 + index % numColumns, 1 + Math.floor(index / numColumns))
            Ground { span: parent.width; color: "#d8c9a4" }
            Icon {
                width: parent.width
                height: width
                size: width
                anchors { bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
                sprite: "building/" + parent.modelData + "/30"
                verticalAlignment: Image.AlignBottom
            }
        }
    }
    Repeater {  // the plots
        model: 4 * view.plotsPerSide
        Plot {
            id: plot
            readonly property bool isChosen: view.selectedIndex === index
            Ground {
                span: plot.width * 0.95
                color: plot.resident ? "#cdbb92"
                    : tapArea.item?.hovered ? "#d9ec9d"
                    : "#a9cf5e"
                border { width: 3; color: plot.resident ? "#a9926a" : "#f4ffd0" }
                Loader {
                    id: tapArea
                    anchors.fill: parent
                    active: view.interactable && !plot.resident
                    sourceComponent: Tappable {
                        onClicked: { view.selectedIndex = plot.index; view.chosen(plot.index) }
                    }
                }
            }
            Icon {  // a forum, or the player's own on the chosen plot
                size: plot.width
                anchors.bottom: parent.bottom
                sprite: plot.isChosen ? view.forum
                    : plot.resident ? view.usualForum
                    : ""
                verticalAlignment: Image.AlignBottom
                opacity: plot.isChosen ? 1 : 0.75
            }
            Loader {  // a ring around the chosen plot
                anchors.fill: parent
                active: plot.isChosen
                sourceComponent: Item {
                    Ground {
                        span: plot.width * 1.04
                        color: "transparent"
                        border { width: 9; color: Style.tyrian }
                    }
                    Ground {
                        span: plot.width
                        color: "transparent"
                        border { width: 3; color: Style.gold }
                    }
                }
            }
        }
    }
    Repeater {  // above all buildings: residents and free plots
        model: 4 * view.plotsPerSide
        Plot {
            id: mark
            z: 20
            Loader {
                anchors.centerIn: parent
                scale: Style.scaleToFit(110, mark.width)
                active: !mark.resident && view.selectedIndex !== mark.index
                sourceComponent: Strong {
                    markup: view.emptyText
                    font.pixelSize: Style.small
                    color: "#2b3d14"
                }
            }
            Loader {
                active: mark.resident
                anchors {
                    horizontalCenter: parent.horizontalCenter
                    bottom: parent.verticalCenter
                    bottomMargin: -0.4 * (item?.size ?? 0)
                }
                sourceComponent: UserSealAndSurround {
                    size: Math.max(48, Math.min(64, Math.round(mark.width * 0.33)))
                    seal: mark.resident?.seal ?? ""
                    rank: mark.resident?.rank ?? 0
                }
                Hint { text: mark.resident?.name ?? "" }
            }
            Icon {
                sprite: view.selectedIndex === mark.index ? "IcnForum" : ""
                tint: Style.tyrian
                size: Math.min(90, mark.width * 0.5)
                anchors {
                    horizontalCenter: parent.horizontalCenter
                    bottom: parent.verticalCenter
                    bottomMargin: -6
                }
            }
        }
    }
}
