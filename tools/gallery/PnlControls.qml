import QtQuick
import Rome

// Every control in its states, on one page.
PanelFrame {
    w: 1820
    h: 980
    title: "Controls"

    Row {
        spacing: 40
        Column {
            width: 540
            spacing: 11
            Row { spacing: 16; Button { text: "March" } Button { text: "Move"; face: Style.stone } }
            Row {
                spacing: 16
                Button { text: "Build"; face: Style.laurel; sprite: "IcnBasic" }
                Button { text: "Raze"; face: Style.clay; sprite: "imgAxe" }
            }
            Row {
                spacing: 16
                Button { text: "Pressed"; down: true }
                Button { text: "Disabled"; enabled: false }
            }
            Row {
                spacing: 16
                Medal { sprite: "IcnMap" }
                Medal { sprite: "IcnSenate"; down: true }
                Medal { sprite: "IcnDefences_UI2"; enabled: false }
                Medal { sprite: "IcnSettings"; size: 75; face: Style.dusk }
            }
            Toggle { text: "Sound"; checked: true }
            Row { spacing: 16; Choice { options: ["English", "Deutsch", "Français"]; width: 280 } }
            Slider { value: 0.6; width: 500 }
            Slider { value: 0.3; width: 500; enabled: false }
            Progress { fill: 0.45; text: "45 %"; width: 500 }
            Progress { fill: 0.2; face: Style.clay; width: 500 }
            Row {
                spacing: 10
                Repeater {
                    model: [9, 140, 250, 330, 450, 520]
                    RankEmblem {
                        required property int modelData
                        width: 80
                        height: 104
                        rank: modelData
                    }
                }
            }
        }
        Column {
            width: 540
            spacing: 18
            Input { placeholderText: "Name of your city"; width: parent.width }
            Input { text: "Ostia"; focus: true; width: parent.width; sprite: "IcnCity" }
            Input { text: "not@an@address"; valid: false; width: parent.width; sprite: "IcnMail" }
            Sheet {
                width: parent.width
                height: 390
                Scroll {
                    anchors { fill: parent; margins: 8 }
                    Repeater {
                        model: [
                            "resource_icon_wheat", "resource_icon_wine", "resource_icon_oil", "resource_icon_fish",
                            "resource_icon_silk", "resource_icon_iron", "resource_icon_marble", "resource_icon_clay"
                        ]
                        ThingRow {
                            required property int index
                            required property string modelData
                            width: 500
                            striped: index % 2
                            text: modelData.slice(14, 15).toUpperCase() + modelData.slice(15)
                            note: "Stored in 3 granaries"
                            sprite: modelData
                            Strong { markup: 120 * (index + 1) }
                        }
                    }
                }
            }
            Item { width: 1; height: 44 }
            Row {
                spacing: 20
                Counter { sprite: "IcnCoin"; markup: "86.4K" }
                Counter { sprite: "resource_icon_wood"; markup: "955"; fill: 0.5 }
                Medal { sprite: "IcnInfo"; hint: "A road leads to it"; bubble: "!" }
            }
        }
        Column {
            width: 560
            spacing: 24
            CellTable {
                width: parent.width
                height: titleHeight + 3 * rowHeight
                rowHeight: 54
                columns: [{ title: "City" }, { title: "Glory", width: 200, right: true }]
                rows: [
                    ["Capua", "12,480"], ["<b>Ostia</b>", "<color=#72204fff><b>11,902</b></color>"],
                    ["Tarentum", "9,377"]
                ]
                ownIndex: 1
            }
            Paragraph {
                markup: "Text may be <b>bold</b>, <i>slanted</i>, <color=#a5432aff>coloured</color>, "
                    + "<size=130%>large</size>, <size=80%>small</size>, carry a <link=\"help\">link</link> or <sprite=\"Goods\" name=\"resource_icon_wine\"> a picture."
            }
            Sheet {
                width: parent.width
                height: 200
                Toast {
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: 18
                    markup: "Your farm is ready"
                }
                Toast {
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: 108
                    isBad: true
                    markup: "Too little stone"
                }
            }
            Row {
                spacing: 8
                Repeater {
                    model: [
                        "resource_icon_wheat", "resource_icon_wine", "resource_icon_oil", "resource_icon_stone",
                        "resource_icon_wood", "resource_icon_iron", "resource_icon_marble", "resource_icon_clay"
                    ]
                    Icon {
                        required property string modelData
                        sprite: modelData
                        size: 62
                    }
                }
            }
            Row {
                spacing: 8
                Repeater {
                    model: [
                        "resource_icon_fish", "resource_icon_silk", "resource_icon_coin", "UI_Top_Tools",
                        "resource_icon_gold", "resource_icon_pottery", "resource_icon_honey", "BannerIcon"
                    ]
                    Icon {
                        required property string modelData
                        sprite: modelData
                        size: 62
                        tint: Style.laurel
                    }
                }
            }
            Row {
                spacing: 8
                Repeater {
                    model: [
                        "IcnDefences_UI2", "IcnAlliance", "IcnSenate", "IcnCity", "IcnLeaderboards", "IcnMail",
                        "IcnEye", "imgAxe"
                    ]
                    Icon {
                        required property string modelData
                        sprite: modelData
                        size: 62
                        tint: Style.ink
                    }
                }
            }
        }
    }
}
