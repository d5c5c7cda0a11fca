import QtQuick
import Rome

// The world's alliances, the player's own alliance, and the houses. A side bar at the left chooses the view.
PanelFrame {
    id: panel

    property string view  // name of an AlliancePanelTypes
    property var texts: ({})  // the titles of all tables
    property var info: ({})  // of the alliance or house that is shown
    property bool showsVotes  // shows the columns of votes and of `lastColumn`: for the player's own alliance
    property string lastColumn  // title of the column with the player's actions on members
    property string lastHouseColumn  // the same for the alliances of a house
    property bool isDux  // the player leads this house
    property var houseApplication  // of the player's alliance: { heading, god, name, status, buttonText, isSent }
    property bool hasApplied  // the player has applied to an alliance
    property var figure  // { value, name }: the number of members or alliances so far
    readonly property bool isJoining: view === "joinHouse"  // this view has no side bar
    signal bannerTapped
    signal leaderTapped(int index)
    signal ruleChosen(int rule)
    signal buttonTapped
    signal cancelTapped

    w: 1640
    h: Math.min(880, maxHeight)

    component ShownInformation: AllianceInformation {
        record: panel.info
        onBannerTapped: panel.bannerTapped()
        onLeaderTapped: (index) => panel.leaderTapped(index)
        onRuleChosen: (rule) => panel.ruleChosen(rule)
        onButtonTapped: panel.buttonTapped()
    }

    component Page: Late {  // created when it is first shown, and kept
        property bool shown
        active: shown
        visible: shown
        anchors { fill: parent; leftMargin: panel.isJoining ? 0 : sideBar.width - 1 }
    }

    SideBar {
        id: sideBar
        objectName: "sideBar"
        visible: !panel.isJoining
        width: 300
        height: parent.height
        z: 1
        hasSearch: panel.view === "showAllAlliances"
        note: hasSearch ? panel.texts.purpose ?? ""
            : panel.view === "yourAlliance" ? panel.texts.howOthersJoin ?? ""
            : ""
    }

    Page {  // all alliances of the world
        shown: panel.view === "showAllAlliances"
        Sheet {
            CellTable {
                objectName: "alliances"
                anchors { fill: parent; margins: 1; bottomMargin: 96 }
                columns: [
                    { kind: "god", cell: "god", width: 120 },
                    { title: panel.texts.allianceName, cell: "name", strong: true },
                    { title: panel.texts.members, cell: "members", width: 170, right: true },
                    { title: panel.texts.allianceRank, cell: "rank", width: 200, right: true },
                    { title: panel.texts.membership, cell: "membership", width: 250 }
                ]
                rowHeight: Math.max(Style.touch, (height - titleHeight) / pager.pageSize)
            }
            Pager {
                id: pager
                objectName: "pager"
                anchors {
                    horizontalCenter: parent.horizontalCenter
                    bottom: parent.bottom
                    bottomMargin: 16
                }
                pageSize: 6
                numAboveOwn: 2
                fillsLastPage: false  // each page has the same alliances, whichever way the player turns to it
            }
        }
    }
    Page {  // one alliance, the player's own or another
        shown: panel.view === "yourAlliance" || panel.view === "notYourAlliance"
        Sheet {
            CellTable {
                objectName: "members"
                anchors { fill: parent; margins: 1 }
                topComponent: ShownInformation {}
                columns: [
                    { title: panel.texts.player, kind: "person", cell: "person" },
                    { title: panel.texts.rank, cell: "rank", width: 150, right: true }
                ].concat(panel.showsVotes ? [
                    { title: panel.texts.votes, cell: "votes", width: 150, right: true },
                    { title: panel.lastColumn, kind: "box", cell: "checkBox", width: 240 }
                ] : [])
            }
        }
    }
    Page {  // one house
        shown: panel.view === "houseDetails" || panel.view === "houseManagement"
        Sheet {
            CellTable {
                objectName: "house"
                emptySprite: "IcnAllianceHouses64"
                anchors { fill: parent; margins: 1 }
                topComponent: ShownInformation {}
                columns: [
                    { kind: "sprite", cell: "badge", width: 90 },
                    { title: panel.texts.allianceName, cell: "name", strong: true },
                    { title: panel.texts.allianceRank, cell: "rank", width: 200, right: true },
                    { title: panel.texts.members, cell: "members", width: 150, right: true },
                    { title: panel.texts.votes, cell: "votes", width: 120, right: true }
                ].concat(panel.lastHouseColumn ? [
                    {
                        title: panel.lastHouseColumn,
                        kind: panel.isDux ? "segments" : "box",
                        cell: panel.isDux ? "buttons" : "checkBox",
                        width: 240
                    }
                ] : [])
            }
        }
    }

    Page {  // players who apply to the player's alliance, and its own application to a house
        shown: panel.view === "officialsApplications"
        AllianceApplications {
            objectName: "applicants"
            heading: panel.texts.applicants ?? ""
            figure: panel.figure
            houseApplication: panel.houseApplication
            columns: [
                { title: panel.texts.player, kind: "person", cell: "person" },
                { title: panel.texts.rank, cell: "rank", width: 150, right: true },
                { title: panel.texts.administration, kind: "segments", cell: "buttons", width: 340 }
            ]
            onCancelTapped: panel.cancelTapped()
        }
    }
    Page {  // the player's own application to an alliance
        shown: panel.view === "normalPlayerApplications"
        AllianceApplications {
            objectName: "ownApplication"
            heading: panel.hasApplied ? panel.texts.pendingApplications ?? "" : ""
            note: panel.texts.whoAnswers ?? ""
            columns: [
                { kind: "god", cell: "god", width: 110 },
                { title: panel.texts.allianceName, cell: "name", strong: true },
                { title: panel.texts.status, cell: "membership", width: 240 },
                { kind: "segments", cell: "buttons", width: 240 }
            ]
        }
    }
    Page {  // alliances that apply to the player's house
        shown: panel.view === "housePendingApplications"
        AllianceApplications {
            objectName: "houseApplicants"
            heading: panel.texts.pendingApplications ?? ""
            note: panel.texts.houseApplicantsNote ?? ""
            figure: panel.figure
            columns: [
                { kind: "god", cell: "god", width: 110 },
                { title: panel.texts.allianceName, cell: "name", strong: true },
                { title: panel.texts.allianceRank, cell: "rank", width: 200, right: true },
                { title: panel.texts.administration, kind: "segments", cell: "buttons", width: 320 },
                { title: panel.texts.remaining, kind: "time", cell: "until", width: 220 }
            ]
        }
    }

    Page {
        shown: panel.view === "createAlliance"
        CreateAlliancePanel { objectName: "CreateAlliance" }
    }
    Page {
        shown: panel.view === "houses" || panel.isJoining
        Sheet { HousesPanel { objectName: "houses"; anchors { fill: parent; margins: 1 } isJoining: panel.isJoining } }
    }

    SmallOptionsPanel { objectName: "options" }
    PopupPanel { objectName: "PopupPanel" }
}
