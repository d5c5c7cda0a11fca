import QtQuick
import Rome

PanelFrame {
    id: panel
    w: 680; h: (form.visible ? form.height : worlds.height) + 116
    aside: Qt.point(width > 1500 ? 430 : 0, 0)
    title: "Pomerium"
    shade: -1
    closable: false

    Column {
        id: form
        objectName: "form"
        anchors.horizontalCenter: parent.horizontalCenter
        width: 540
        spacing: 20

        Input { objectName: "inpName"; width: parent.width; sprite: "IcnRegister"; maximumLength: 254 }
        Input { objectName: "inpPassword"; width: parent.width; sprite: "icnLock"; echoMode: TextInput.Password; maximumLength: 254 }
        Toggle { objectName: "tglRemember" }
        Label { objectName: "txtNote"; width: parent.width; visible: markup; color: Style.clay; wrapMode: Text.Wrap }
        Button { objectName: "btnLogin"; width: parent.width; implicitHeight: 84 }
        Row {
            spacing: 20
            Button { id: register; objectName: "btnRegister"; width: 260; face: Style.stone }
            Button { objectName: "btnGuest"; width: register.visible ? 260 : 540; face: Style.stone }
        }
    }
    Column {
        id: worlds
        objectName: "worlds"
        property string note
        visible: false
        opacity: enabled ? 1 : 0.6
        anchors.horizontalCenter: parent.horizontalCenter
        width: 540
        spacing: 20

        Column {
            objectName: "rows"
            width: parent.width
            property Component entry: ListRow {
                id: world
                property bool recommended
                width: 540
                sprite: "IcnMap"
                Icon { sprite: world.recommended ? "IcnGlory" : "arrowOuterGlow"; tint: world.recommended ? Style.tyrian : Style.inkSoft; size: 34 }
            }
        }
        Label { markup: worlds.note; visible: markup; width: parent.width; wrapMode: Text.Wrap; horizontalAlignment: Text.AlignHCenter; color: Style.inkSoft }
    }
}
