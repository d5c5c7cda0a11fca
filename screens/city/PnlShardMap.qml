import QtQuick
import QtQuick.Templates as T
import Rome

// What lies over the city's map: who plays, what he has, and the ways on.
Fader {
    id: hud

    property bool calm            // something is being built: only the counters stay
    property bool storeOpen
    readonly property bool free: !calm && !storeOpen

    anchors.fill: parent

    Shortcut { sequence: "Home"; enabled: hud.visible && hud.opacity > 0; onActivated: hud.home() }
    signal home

    Rectangle {  // so that the counters stand out on bright ground
        width: parent.width; height: 150
        gradient: Gradient {
            GradientStop { position: 0; color: "#a0251019" }
            GradientStop { position: 1; color: "#00251019" }
        }
    }

    // ---- The goods of the forum
    Rectangle {
        anchors.fill: parent
        color: "#1a0a10"
        opacity: hud.storeOpen ? 0.62 : 0
        visible: opacity > 0
        Behavior on opacity { NumberAnimation { duration: Style.quick } }
    }
    T.Button {
        objectName: "btnInfoMask"
        anchors.fill: parent
        visible: false
        focusPolicy: Qt.NoFocus
    }
    Flow {
        id: store
        objectName: "resources"
        property Component entry: GoodsTile {}
        visible: hud.storeOpen
        x: (parent.width - width) / 2; y: 170
        width: Math.floor((parent.width - 100) / 124) * 124
        spacing: 12
        // All of it is seen on a small screen, too.
        scale: Math.min(1, (parent.height - 200) / Math.max(1, childrenRect.height))
        transformOrigin: Item.Top
    }

    // ---- Who plays
    Item {
        id: person
        x: 24; y: 16
        width: card.x + card.width; height: 108

        Rectangle {
            id: card
            x: 64; y: 12
            width: Math.max(who.implicitWidth, rank.implicitWidth, 170) + 74; height: 80
            radius: 4
            gradient: Gradient {
                GradientStop { position: 0; color: "#f04a2a3c" }
                GradientStop { position: 1; color: "#f0251019" }
            }
            border { width: 2; color: Style.bronze }
            Strong { id: who; objectName: "txtName"; x: 54; y: 6; color: Style.ivory; font.pixelSize: 28 }
            Label { id: rank; objectName: "txtRank"; x: 54; y: 38; color: Style.gold; font.pixelSize: 23 }
            Rectangle {
                x: 54; y: 69; width: parent.width - 68; height: 4; radius: 2
                color: "#70ffffff"
                Rectangle { width: parent.width * seal.progress; height: 4; radius: 2; color: Style.gold }
            }
        }
        T.Button {
            id: seal
            objectName: "mySeal"
            property string hint
            property int rank
            property real progress
            width: 108; height: 108
            hoverEnabled: true
            background: Plate { radius: 54; rim: 6; face: seal.hovered && seal.enabled ? Qt.lighter(Style.tyrian, 1.18) : Style.tyrian; pressed: seal.down }
            RankEmblem { anchors.centerIn: parent; anchors.verticalCenterOffset: -7; width: 92; height: 92; rank: Math.max(1, seal.rank); seal: "Seals/Icons/Eagle" }
            Hint { text: seal.hint }
        }
    }
    T.Button {
        id: city
        objectName: "btnCityName"
        property string hint
        property bool leads
        visible: hud.free && text
        x: 88; y: 116
        implicitWidth: name.implicitWidth + 36; implicitHeight: 44
        hoverEnabled: true
        background: Rectangle {
            radius: 4
            color: "#d02b1722"
            border { width: 1; color: city.leads && city.hovered ? Style.bronzeLight : Style.bronze }
        }
        Strong { id: name; anchors.centerIn: parent; markup: city.text; color: Style.ivory; font { family: Style.carved; pixelSize: 23 } }
        Hint { text: city.hint }
    }

    // ---- What he has
    Row {
        id: bar
        anchors { right: parent.right; top: parent.top; rightMargin: 24; topMargin: 22 }
        spacing: 10
        transformOrigin: Item.TopRight
        scale: Math.min(1, (hud.width - person.x - person.width - 48) / Math.max(1, implicitWidth))
        Row {
            objectName: "topInfoBar"
            property Component entry: Counter {}
            spacing: 10
        }
        Medal { objectName: "btnResources"; size: 60; sprite: "IcnCargo"; face: hud.storeOpen ? Style.laurel : Style.dusk }
    }

    // ---- What he can do
    Row {
        objectName: "bottomLeftButtons"
        anchors { left: parent.left; bottom: parent.bottom; margins: 32 }
        spacing: 20
        visible: hud.free
        component Way: Medal { property bool shown: true; visible: shown; anchors.bottom: parent ? parent.bottom : undefined }
        Way { objectName: "btnBuild"; size: 124; face: Style.laurel; sprite: "IcnBuild" }
        Way { objectName: "btnResearch"; sprite: "IcnResearch" }
        Way { objectName: "btnCardsScreen"; sprite: "IcnCards" }
        Way { objectName: "btnShop"; sprite: "IcnShop" }
        Way { objectName: "btnCommunication"; sprite: "IcnMail" }
        Way { objectName: "btnRegisterNow"; sprite: "IcnRegister" }
    }

    // ---- How near he looks; between the counters and the ways to other screens
    Item {
        id: zoom
        visible: hud.free && height >= 150
        anchors { right: parent.right; top: parent.top; rightMargin: 38; topMargin: 116 }
        width: Style.touch
        height: Math.min(340, hud.height - 116 - 560)
        Repeater {
            model: Math.max(0, Math.round(slider.to) - Math.round(slider.from) + 1)
            Rectangle {
                x: -2; width: 14; height: 2
                y: 28 + index * (zoom.height - 58) / Math.max(1, Math.round(slider.to) - Math.round(slider.from))
                color: Style.ivory; opacity: 0.7
            }
        }
        Slider {
            id: slider
            objectName: "ZoomSlider"
            anchors.centerIn: parent
            width: zoom.height
            rotation: -90
        }
    }

    Rectangle {  // a city under attack
        objectName: "PvpTimer"
        visible: hud.free && left.markup
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 112 }
        width: left.implicitWidth + 48; height: left.implicitHeight + 20; radius: 4
        color: "#e0251019"
        border { width: 2; color: Style.clay }
        Strong { id: left; objectName: "txtTimeLeft"; anchors.centerIn: parent; color: Style.ivory; horizontalAlignment: Text.AlignHCenter; font.pixelSize: Style.small }
    }
    Rectangle {
        objectName: "pnlWorldEnd"
        property alias markup: ended.markup
        visible: markup
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 130 }
        width: ended.implicitWidth + 60; height: 70; radius: 4
        color: Style.tyrian
        border { width: 2; color: Style.gold }
        Strong { id: ended; anchors.centerIn: parent; color: Style.ivory }
    }

    // ---- The figures behind a counter
    Item {
        id: info
        objectName: "pnlInfo"
        property string title
        property var rows: []       // label, value, label, value …
        property var advice: []
        property Item anchor
        visible: false
        width: 430; height: words.height + 44

        function place() {
            if (!anchor) return
            const at = hud.mapFromItem(anchor, anchor.width / 2, anchor.height)
            const above = at.y + 18 + height > hud.height - 12
            x = Math.max(12, Math.min(hud.width - width - 12, at.x - width / 2))
            y = above ? hud.mapFromItem(anchor, 0, 0).y - height - 18 : at.y + 18
            tip.x = at.x - x - 11
            tip.y = above ? height - 12 : -11
        }
        onHeightChanged: place()
        Rectangle { id: tip; width: 22; height: 22; rotation: 45; color: Style.dusk; border { width: 2; color: Style.bronze } }
        Rectangle { anchors.fill: parent; radius: 5; color: Style.dusk; border { width: 2; color: Style.bronze } }
        Column {
            id: words
            x: 24; y: 20; width: parent.width - 48
            spacing: 8
            Strong { markup: info.title; color: Style.gold; font.pixelSize: 30 }
            Repeater {
                model: info.rows.length / 2
                Item {
                    width: words.width; height: Math.max(30, label.height)
                    Label { id: label; width: parent.width - value.implicitWidth - 16; wrapMode: Text.Wrap; markup: info.rows[2 * index]; color: Style.stone; font.pixelSize: 24 }
                    Strong { id: value; anchors.right: parent.right; markup: info.rows[2 * index + 1]; color: Style.ivory; font.pixelSize: 24 }
                }
            }
            Repeater {
                model: info.advice
                Label { width: words.width; topPadding: 6; wrapMode: Text.Wrap; markup: modelData; color: Style.stone; font.pixelSize: 23 }
            }
        }
    }

    // ---- What flies to its store or counter
    Item {
        objectName: "flights"
        anchors.fill: parent
        property Component entry: Icon {
            id: flight
            property point from
            property point to
            property real pause       // so that they don't fly in one clump
            signal landed
            signal gone               // it is over, either way

            size: 56
            x: from.x - size / 2; y: from.y - size / 2

            function fly() {
                const side = (Math.random() < 0.5 ? -1 : 1) * Math.random() * 90, high = 50 + Math.random() * 90
                leap.to = from.x - size / 2 + side
                up.to = from.y - size / 2 - high
                down.to = up.to + high * 0.6
                way.start()
            }
            function fall() {  // the server has said no
                way.stop()
                drop.start()
            }
            SequentialAnimation {
                id: way
                ParallelAnimation {
                    NumberAnimation { id: leap; target: flight; property: "x"; duration: 600 }
                    SequentialAnimation {
                        NumberAnimation { id: up; target: flight; property: "y"; duration: 300; easing.type: Easing.OutQuad }
                        NumberAnimation { id: down; target: flight; property: "y"; duration: 300; easing.type: Easing.InQuad }
                    }
                }
                PauseAnimation { duration: flight.pause * 1000 }
                ParallelAnimation {
                    NumberAnimation { target: flight; property: "x"; to: flight.to.x - flight.size / 2; duration: 650; easing.type: Easing.InCubic }
                    NumberAnimation { target: flight; property: "y"; to: flight.to.y - flight.size / 2; duration: 650; easing.type: Easing.InQuad }
                    NumberAnimation { target: flight; property: "scale"; to: 0.7; duration: 650 }
                }
                ScriptAction { script: flight.landed() }
                NumberAnimation { target: flight; property: "opacity"; to: 0; duration: 200 }
                ScriptAction { script: flight.gone() }
            }
            SequentialAnimation {
                id: drop
                ParallelAnimation {
                    NumberAnimation { target: flight; property: "rotation"; to: 60 + 120 * Math.random(); duration: 250 }
                    NumberAnimation { target: flight; property: "y"; to: flight.y + 100; duration: 700; easing.type: Easing.InQuad }
                    NumberAnimation { target: flight; property: "opacity"; to: 0; duration: 900 }
                }
                ScriptAction { script: flight.gone() }
            }
        }
    }
}
