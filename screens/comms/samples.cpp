/*
 * Registers samples that open the communication panels with invented reports, letters and chat
 * lines. The fill functions put their data into the client first, and the panel is opened after
 * that, so it finds the data in place. Samples get back to a single report by an ID computed from
 * its type, and to a letter by its place in the table. Some then press a button or switch a tab to
 * reach a view inside the panel.
 */
#include "client/Client.h"
#include "client/city/ShardHandling.h"
#include "client/comms/CityChat.h"
#include "client/comms/PlayerMail.h"
#include "client/comms/ReportsManager.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "model/records/BattleReport.h"
#include "model/rules/Contacts.h"
#include "model/rules/PlaceOfType.h"
#include "model/rules/Reports.h"
#include "model/shard/Shard.h"
#include "screens/comms/BehaviourPnlCommunications.h"
#include "screens/comms/BehaviourSubPnlReportView.h"
#include "screens/comms/PnlBottomMessage.h"
#include "screens/comms/PnlReports.h"
#include "screens/comms/pnlSmallChat.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"

namespace {

// Builds a battle on top of a finished header and returns it in the encoded form of a plain
// Report. The attackers lose 6 legionaries and 9 velites (30 to 24 and 20 to 11), while the legate
// and the archers come through whole. For the defenders only the starting numbers are set.
Report sampleBattle(Report header)
{
    Report_Battle battle;
    // Assigns just the Report part of the battle. The fields that Report_Battle adds are untouched
    // by this and are filled below.
    static_cast<Report&>(battle) = std::move(header);
    battle.attackingRace = eRace::Roman;
    battle.defendingRace = eRace::Germanic;
    battle.barbLevel = 4;
    battle.DenariiBattleCost = 120;
    using enum eTroopType;
    battle.startingAttackers = {
        {{}, romanLegate, 1}, {{}, romanlegionary, 30}, {{}, romanVelite, 20}, {{}, romanArcher, 20}};
    battle.endingAttackers = {
        {{}, romanLegate, 1}, {{}, romanlegionary, 24}, {{}, romanVelite, 11}, {{}, romanArcher, 20}};
    battle.startingDefenders = {{{}, germanicRabble, 45}, {{}, germanicArcher, 12}};
    return ReportsCommonFunctions::EncodeBattleData(battle);
}

/// The types with low numbers get the newest reports, and so the highest IDs.
int64_t reportIDOf(ReportTypes type) { return 10'000 - toInt(type); }

/// Gives the player one report of each type.
void fillReports(Client& client)
{
    const Shard* shard = client.shards.playingShard();
    const DateTime now = client.serverClock.getCurrentSystemTime();
    std::vector<ReportHeader> headers;
    std::vector<Report> reports;
    constexpr int kLastType = toInt(ReportTypes::TAX_COLLECTORS_END);
    // Counts down, so the oldest report with the lowest ID goes in first. Number 1 comes last and
    // has the ID 9,999.
    for (int number = kLastType; number > 0; --number) {
        const auto type = ReportTypes(number);
        const std::string_view name = nameOfReport(type);
        // Numbers that stand for no report, and types without a section, get no sample.
        // openReport() can therefore show only types that pass this test.
        if (!isReport(type) || getReportSection(type) == ReportSections::None) continue;
        Report report;
        report.reportType = type;
        report.reportID = reportIDOf(type);
        report.reportOwnerUserID = client.user.userID;
        report.reportOriginalUserID = client.user.userID;
        report.reportOriginalUsername = "Aurelia Prisca";
        report.otherUsername = "Gaius Marius";
        report.dataString = "Sons of the She-Wolf";
        // 977 seconds are 16 minutes and 17 seconds, so number 10 is about 2 hours 43 minutes old,
        // and number 100 a little over 27 hours. The list thus spreads over more than one day.
        report.reportGeneratedDate = now - number * 977 * 1s;  // a quarter of an hour older for each number
        if (shard) report.shardID = shard->ShardID;
        // Replaces the player's own place from the line above, so the order of the two matters. It
        // also applies when no shard is being played.
        if (name.starts_with("Village_")) report.shardID = placeOfType(ShardType::SETTLEMENT1_3);
        // The meaning of this number depends on the type: for finished research it has to be a
        // value of Researches, while the others make do with a plain 4.
        report.reportData1 = type == ReportTypes::Research_Complete ? toInt(Researches::Senate_Politics) : 4;
        report.reportData2 = 1250;
        // Has to follow the common fields, since the battle takes over the header as it stands at
        // this point.
        if (isBattleReport(type)) report = sampleBattle(report);
        report.read = false;
        // Keeps only what a ReportHeader holds. It happens for all types that got this far, also
        // for those whose full report is held back below.
        headers.push_back(report);
        // Numbers 11, 22, 33 and so on get a header without a full report.
        if (number % 11) reports.push_back(report);  // the others are still to be loaded
    }
    client.reports.importInitialReportHeaders(headers);
    for (const Report& report : reports) client.reports.importFullReport(report);
    // The number of a section is its index here. Sections not named in the loop stay false and
    // have no news.
    std::deque<bool> hasNews(kNumReportSections);
    for (const auto section : {ReportSections::Defences, ReportSections::Attacks, ReportSections::Alliances})
        hasNews[size_t(section)] = true;
    client.reports.importCategoryChanges(hasNews);
}

// Fills in the reports, opens the panel and shows the report of this type. The ID is computed and
// not looked up, so it must come from the same reportIDOf() that fillReports() used. The panel is
// returned for callers that press something in it.
PnlReports& openReport(ui::UICanvasManager& canvas, ReportTypes type)
{
    fillReports(canvas.client);
    auto& panel = canvas.open<PnlReports>();
    panel.ShowReport(reportIDOf(type));
    return panel;
}

// Gives the player the letters below and a new set of contacts. The table runs from the oldest
// letter to the newest, and the IDs, ages and read marks all follow from a letter's place in it.
void fillLetters(ui::UICanvasManager& canvas)
{
    Client& client = canvas.client;
    constexpr struct {
        const char* from;
        const char* title;
        const char* body;
    } kLetters[] = {{"Pomerium", "Your isle and what comes after",
                     "You have learnt all that the isle can teach. Italy is waiting."},
                    {"Marcus Tullius", "Welcome to the alliance",
                     "Good to have you with us. The rules are short: be kind, defend your neighbour, and never trade "
                     "with Carthage."},
                    {"Cornelia", "Re: Votes for the Praefectus",
                     "You have my vote. I only ask that the theatre comes first this time."},
                    {"Gaius Marius", "Legion on its way",
                     "My wolves march to the stronghold tonight. If yours come along, we take it before the Sons of "
                     "Remus wake up."},
                    {"Livia Drusilla", "The docks",
                     "Salve!\n\nThe docks lack 600 wood and 240 stone, no more. If each of us brings a cart this week, "
                     "they reach level 4 before the new year, and every suburb around can send its wine to the "
                     "capital.\n\nI begin with 200 wood today. Who takes the stone?\n\nVale,\nLivia"}};
    constexpr size_t kNumRead = 3;
    std::vector<MailItem> letters;
    for (const auto& sample : kLetters) {
        MailItem& letter = letters.emplace_back();
        // The new letter is already counted, so the IDs run from 1 to 5.
        letter.mailID = int64_t(letters.size());
        letter.senderUserID = 100 + letter.mailID;
        letter.senderUserName = sample.from;
        letter.title = sample.title;
        letter.body = sample.body;
        // Letters 1 to 3, the oldest, are marked as read. Letters 4 and 5 keep the default flags.
        letter.flags = toInt(letters.size() <= kNumRead ? MailFlags::Read : MailFlags::Default);
        // With five letters, the first is 2h * (5 + 1 - 1) = 10 hours old and the fifth 2 hours.
        // The added 1 keeps the newest from having an age of zero.
        const auto age = 2h * (int64_t(std::size(kLetters)) + 1 - letter.mailID);  // one letter every two hours
        letter.dateSent = client.serverClock.getCurrentSystemTime() - age;
    }
    // Only the last letter has further recipients. The sample that reads a letter to many depends
    // on this, so a letter added to the end of the table would need a new ID there.
    letters.back().ccUserNames.emplace(std::begin(ui::kSamplePeople), std::end(ui::kSamplePeople));
    client.mail.take(letters);
    // Emptied first, so that the contacts are just the blocked and recent ones added below.
    client.user.contacts.clear();
    for (const char* name : {"Appius Claudius", "Lucius Catilina", "Publius Clodius"})
        addContact(client.user, {.userName = name, .connectionType = UserConnections::Mail_Blocked});
    for (const char* name : {"Livia Drusilla", "Cornelia"})
        addContact(client.user, {.userName = name, .connectionType = UserConnections::Mail_Recent});
}

// Fills the chat with a talk in which two lines of the same player follow each other within a
// minute, which SubPnlChat joins under one name. The player's own lines are there to show the
// isOwn look.
void fillChat(ui::UICanvasManager& canvas)
{
    Client& client = canvas.client;
    constexpr struct {
        int64_t userID;  // 0 = the player
        const char* name;
        const char* message;
    } kLines[] = {{101, "Gaius Marius", "Who voted for another theatre? We have three."},
                  {102, "Cornelia", "I did. Three is hardly a festival."},
                  {103, "Livia Drusilla", "The docks need 600 wood and 240 stone. I begin with 200 wood."},
                  {103, "Livia Drusilla", "Who takes the stone?"},
                  {0, "Aurelia", "I do. The last cart leaves on Friday."},
                  {104, "Marcus Tullius",
                   "Barbarians at the north road, level 6. My legion is busy in Capua until noon, so whoever has fresh "
                   "cohorts may earn some glory."},
                  {0, "Aurelia", "Mine are on their way."}};
    std::vector<ChatEntry> lines;
    for (const auto& sample : kLines) {
        ChatEntry& line = lines.emplace_back();
        line.messageID = int64_t(lines.size());
        // The table is constant and can't know the player's ID, so 0 is replaced here. SubPnlChat
        // tells own lines by this ID and not by the name.
        line.userID = sample.userID ? sample.userID : client.user.userID;
        line.userName = sample.name;
        line.message = sample.message;
        // The first of the seven lines is 6 minutes 20 seconds old, the last 20 seconds. That is
        // below the minute after which pnlSmallChat hides itself, so its sample doesn't start out
        // hidden for its age.
        const auto age = 20s + 1min * (int64_t(std::size(kLines)) - line.messageID);  // one line a minute
        line.date = client.serverClock.getCurrentSystemTime() - age;
    }
    client.chat.take(lines);
}

// Letters and chat are both filled, whatever the page, so that a sample can move between the
// views. The returned panel lets callers go on to a letter or a tab.
BehaviourPnlCommunications& openComms(ui::UICanvasManager& canvas, ui::Panels page)
{
    fillLetters(canvas);
    fillChat(canvas);
    return canvas.open<BehaviourPnlCommunications>(page);
}

}

void samples_comms(ui::Samples& samples)
{
    samples.add("PnlReports", [](ui::UICanvasManager& canvas) {
        fillReports(canvas.client);
        canvas.open<PnlReports>();
    });
    samples.add("PnlReports, options", [](ui::UICanvasManager& canvas) {
        fillReports(canvas.client);
        canvas.open<PnlReports>().toggleOptions();
    });
    samples.add("Comms, chat", [](ui::UICanvasManager& canvas) {
        ui::makeHome(canvas);  // only a city's residents can open its chat
        openComms(canvas, ui::Panels::chat);
    });
    samples.add("Comms, letters", [](ui::UICanvasManager& canvas) { openComms(canvas, ui::Panels::mail); });
    samples.add("Comms, a letter", [](ui::UICanvasManager& canvas) {
        // The ID of the last letter in fillLetters(), the one with ccUserNames.
        constexpr int64_t kLetterToMany = 5;
        openComms(canvas, ui::Panels::mail).read(kLetterToMany);
    });
    samples.add("Comms, writing", [](ui::UICanvasManager& canvas) {
        openComms(canvas, ui::Panels::mail)
            .write({.recipients = {"Livia Drusilla", "Gaius Marius"},
                    .title = "Re: The docks",
                    .body = "I take the stone.\n\nMy quarry gives 80 a day, so the last cart leaves on Friday."});
    });
    samples.add("Comms, recipients", [](ui::UICanvasManager& canvas) {
        auto& panel = openComms(canvas, ui::Panels::mail);
        // The draft gets its names before chooseRecipients() is called, so the choice starts with
        // two recipients already in the letter.
        panel.draft.recipients = {"Marcus Tullius", "Gaius Marius"};
        panel.chooseRecipients();
    });
    samples.add("Comms, blocked", [](ui::UICanvasManager& canvas) {
        const ui::Toggle blockedTab = openComms(canvas, ui::Panels::mail).GetToggleButtonFromSide("Block");
        // The state is set before the signal is sent, so that whatever handles the signal finds
        // the tab switched on.
        blockedTab.setOn(true);
        blockedTab.call("toggled");  // only a tap emits this signal by itself
    });
    samples.add("Comms, alerts", [](ui::UICanvasManager& canvas) { openComms(canvas, ui::Panels::settings); });
    samples.add("pnlSmallChat", [](ui::UICanvasManager& canvas) {
        fillChat(canvas);
        canvas.open<pnlSmallChat>();
    });
    samples.add("PnlBottomMessage", [](ui::UICanvasManager& canvas) {
        canvas.open<PnlBottomMessage>().ShowMessage("The servers close for maintenance in 10 minutes", 5s);
    });
    using enum ReportTypes;
    // The remaining samples start from openReport(), which fills in all the reports anew and picks
    // one by its type.
    samples.add("PnlReports, battle",
                [](ui::UICanvasManager& canvas) { openReport(canvas, Battle_Win_Attack_Vs_BarbarianHut); });
    samples.add("PnlReports, goods", [](ui::UICanvasManager& canvas) { openReport(canvas, Tax_Collecter_Returned); });
    samples.add("PnlReports, a place lost",
                [](ui::UICanvasManager& canvas) { openReport(canvas, Village_Claim_Defend_Fail); });
    samples.add("PnlReports, card", [](ui::UICanvasManager& canvas) { openReport(canvas, Cards_Card_Expired); });
    samples.add("PnlReports, research", [](ui::UICanvasManager& canvas) { openReport(canvas, Research_Complete); });
    samples.add("PnlReports, text", [](ui::UICanvasManager& canvas) { openReport(canvas, Senate_Attacked); });
    samples.add("PnlReports, forward", [](ui::UICanvasManager& canvas) {
        openReport(canvas, Battle_Win_Attack_Vs_Legion);
        // openReport() has to come first, because the button is looked up in the view of a report
        // that is being shown.
        ui::Button(&canvas.find<BehaviourSubPnlReportView>()->fader(), "btnSend").press();
    });
    samples.add("PnlReports, section", [](ui::UICanvasManager& canvas) {
        // Takes the way through a report: it opens one and presses the back button, which leaves
        // the panel at the view behind that report.
        ui::Button(&openReport(canvas, Battle_Win_Attack_Vs_Legion).fader(), "mainPanel/Content/btnBack").press();
    });
}
