import QtQuick
import Rome

// The registration of a guest: an invitation, then the form. Other players see a field to redeem codes.
BayPanel {
    id: register

    // "RegisterBonusPack", "SetUsernameAndEmail" or "CodeRedemption"; "" hides the form that was just accepted
    property string page
    property string title
    property string bonusTitle

    ShopNote {
        visible: register.page === "CodeRedemption"
        heading: register.title
        goods: ["cardPackAnglePurple", "vevovo_small_pile", "IcnCardPoints"]
        Row {
            width: parent.width
            spacing: 16
            RegisterField {
                objectName: "offerCode"
                width: parent.width - btnEnter.width - parent.spacing
            }
            Button { id: btnEnter; objectName: "btnEnter" }
        }
    }
    ShopNote {
        visible: register.page === "RegisterBonusPack"
        heading: register.bonusTitle
        goods: ["vevovo_chest", "cardPackAnglePurple", "cardPackAngleBlue"]
        Paragraph { objectName: "txtMessage" }
        Paragraph { objectName: "txtBonus"; color: Style.clay }
        Button {
            objectName: "btnRegister"
            anchors.right: parent.right
            width: Math.max(280, implicitWidth)
            face: Style.laurel
        }
    }
    Item {  // the form
        visible: register.page === "SetUsernameAndEmail"
        anchors {
            horizontalCenter: parent.horizontalCenter
            bottom: parent.bottom
            bottomMargin: 16
        }
        width: 1240
        height: form.height + 56
        // Fits below the awning, also on phones.
        scale: Math.min(1, (register.height - 92) / height, (register.width - 40) / width)
        transformOrigin: Item.Bottom
        Frame { anchors.fill: parent; ornate: false; ground: "parchment" }
        Column {
            id: form
            x: 44
            y: 28
            width: parent.width - 88
            spacing: 10
            Row {
                spacing: 24
                Carved {
                    id: head
                    objectName: "txtHeading"
                    color: Style.tyrian
                }
                Label { objectName: "txtSubheading"; height: head.height; color: Style.inkSoft }
            }
            Grid {
                columns: 2
                columnSpacing: 28
                rowSpacing: 2
                RegisterField { objectName: "username"; width: (form.width - 28) / 2 }
                RegisterField { objectName: "password"; width: (form.width - 28) / 2; isSecret: true }
                RegisterField { objectName: "email1"; width: (form.width - 28) / 2 }
                RegisterField { objectName: "email2"; width: (form.width - 28) / 2 }
            }
            Toggle { objectName: "tglSendNewsAndGiveaways" }
            Item {
                width: parent.width
                height: Style.touch
                Toggle { id: tos; objectName: "tglAcceptTOS" }
                Paragraph {
                    objectName: "txtAcceptTOS"
                    anchors {
                        left: tos.right
                        leftMargin: 12
                        right: btnConfirm.left
                        rightMargin: 16
                        verticalCenter: tos.verticalCenter
                    }
                }
                Button {
                    id: btnConfirm
                    objectName: "btnConfirm"
                    anchors.right: parent.right
                    width: Math.max(260, implicitWidth)
                }
            }
        }
    }
}
