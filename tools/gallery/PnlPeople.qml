import QtQuick
import Rome

// Controls for players and houses.
PanelFrame {
    w: 1820
    h: 980
    title: "People"

    Row {
        spacing: 44
        Column {
            width: 780
            spacing: 22
            Row {
                spacing: 22
                UserSealAndSurround {
                    seal: "Eagle #72204f #f0cf86 3"
                    rank: 9
                    size: 150
                    progress: 0.6
                }
                UserSealAndSurround {
                    seal: "Helm #24506e #ecd39c 7"
                    rank: 214
                    size: 150
                    leader: "prefectus"
                    progress: 1
                    isRankUpDue: true
                }
                UserSealAndSurround {
                    seal: "RomulusAndRemus #5c7440 #fbf3e1 4"
                    rank: 382
                    size: 150
                    leader: "deputy"
                    name: "Livia"
                    god: 3
                }
                UserSealAndSurround { seal: "Sun2 #a5432a #fbf3e1 5"; rank: 522; size: 110 }
                UserSealAndSurround { empty: true; size: 110 }
            }
            Row {
                spacing: 22
                UserSealAndSurround { seal: "Wing #2b1722 #f0cf86 2"; rank: 34; size: 72 }
                UserSealAndSurround {
                    seal: "Sword #8a6a1f #fff 6"
                    rank: 108
                    size: 72
                    leader: "prefectus"
                }
                UserSealAndSurround {
                    seal: "Sun3 #24506e #f0cf86 8"
                    rank: 7
                    size: 72
                    leader: "deputy"
                }
                UserSealAndSurround { seal: "Lightning #72204f #fff 9"; size: 72 }
                UserSealAndSurround { seal: "Lightning #72204f #fff 9"; rank: 61; size: 56 }
                UserSealAndSurround { empty: true; size: 72 }
            }
            HouseBannersCont {
                pressable: true
                chosen: [true, true, false, true, true, false, true]
                amounts: ["1,240", "870", "0", "12,400", "310", "90", "2,015"]
            }
            Row {
                spacing: 24
                GodBanner { god: 4; bScale: 2; num: "12" }
                GodBanner { god: 0; bScale: 2 }
                GodBanner { god: 7; bScale: 2 }
                GodBanner { god: 5; bScale: 1 }
                GodBanner { god: 1; bScale: 0 }
                GodBanner { god: 6; bScale: 0; showFrill: false }
            }
            Row {
                spacing: 24
                GodProfileAndName { god: 6 }
                GodProfileAndName { god: 3 }
                GodProfileAndName { god: 5; active: false }
                GodProfileAndName { god: 7; name: "Random" }
            }
        }
        Column {
            width: 900
            spacing: 26
            Sheet {
                width: parent.width
                height: 422
                Column {
                    anchors { fill: parent; margins: 1 }
                    PersonRow {
                        width: parent.width
                        text: "Aurelia Prisca"
                        note: "Active 2 h ago"
                        seal: "Eagle #72204f #f0cf86 3"
                        rank: 34
                        god: 4
                        figure: "12,480"
                    }
                    PersonRow {
                        width: parent.width
                        text: "Gnaeus Cornelius"
                        note: "New in the alliance"
                        seal: "Helm #24506e #ecd39c 7"
                        rank: 21
                        god: 5
                        isNew: true
                        figure: "9,204"
                    }
                    PersonRow {
                        width: parent.width
                        text: "Livia Drusilla"
                        note: "Leads Ostia"
                        seal: "RomulusAndRemus #5c7440 #fbf3e1 4"
                        leader: "prefectus"
                        rank: 52
                        god: 3
                        chosen: true
                        figure: "8,115"
                    }
                    PersonRow {
                        width: parent.width
                        text: "Marcus Tullius"
                        note: "You"
                        seal: "Sun2 #a5432a #fbf3e1 5"
                        rank: 18
                        god: 0
                        isOwn: true
                        figure: "6,733"
                    }
                    PersonRow {
                        width: parent.width
                        text: "Quintus Fabius"
                        note: "His city is full"
                        seal: "Sword #8a6a1f #fff 6"
                        rank: 11
                        god: 7
                        reason: "His city has no free place"
                        figure: "1,020"
                    }
                }
            }
            CellTable {
                width: parent.width
                height: 380
                columns: [
                    { kind: "god", width: 76 },
                    { title: "Leader", kind: "person" },
                    { title: "Members", width: 140, right: true },
                    { title: "Glory", width: 140, right: true },
                    { title: "Voted", kind: "check", width: 110 }
                ]
                rows: [
                    [4, { seal: "Eagle #72204f #f0cf86 3", text: "Aurelia Prisca", rank: 34 }, "24", "12,480", true],
                    [
                        5,
                        { seal: "Helm #24506e #ecd39c 7", text: "Gnaeus Cornelius", leader: "prefectus", rank: 21 },
                        "18", "9,204", false
                    ],
                    [7, { seal: "Sun2 #a5432a #fbf3e1 5", text: "Marcus Tullius", rank: 18 }, "3", "733", true],
                    [
                        0,
                        { seal: "Wing #2b1722 #f0cf86 2", text: "Livia Drusilla", leader: "deputy", rank: 52 },
                        "2", "120", true
                    ]
                ]
                ownIndex: 2
            }
        }
    }
}
