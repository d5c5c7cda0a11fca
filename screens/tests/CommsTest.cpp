/*
 * Drives the mail, chat, report and profile panels of a simulated player and checks what reaches
 * the client's state, the panels and the simulated world behind them. A test finds a panel on the
 * desk's canvas, presses or types in items that it looks up by name, and then lets the calls be
 * answered by updating the player. Until that update a call is still on its way, and many tests
 * act in just this gap: they close a panel, type on or send a second line. Calls can also be
 * refused, which shows what becomes of a draft or an unsent line. The later tests need no taps for
 * the most part: they fill in a report by hand and read the page that is made from it.
 */
#include "base/Find.h"
#include "base/tests/Speed.h"
#include "client/comms/PlayerMail.h"
#include "client/politics/PlayerAlliance.h"
#include "loc/BuildingTexts.h"
#include "loc/texts/Comms.h"
#include "loc/texts/General.h"
#include "loc/texts/Reports.h"
#include "model/records/BattleReport.h"
#include "model/rules/PlaceOfType.h"
#include "model/rules/Reports.h"
#include "screens/comms/BehaviourPnlCommunications.h"
#include "screens/comms/BehaviourSubPnlReportView.h"
#include "screens/comms/PnlReports.h"
#include "screens/comms/ReportPage.h"
#include "screens/comms/pnlSmallChat.h"
#include "screens/profile/OtherPlayerInfoPanel.h"
#include "screens/tests/PlayerAtDesk.h"
#include "ui/Descriptions.h"
#include "ui/Dialogs.h"
#include "ui/RichText.h"
#include "ui/RowsModel.h"
#include "ui/panels/BehaviourTooltipFloat.h"
#include "ui/tests/Messages.h"
#include "ui/ways/City.h"
#include "ui/ways/Comms.h"
#include "ui/ways/Profile.h"
#include "world/players/Progress.h"
#include "world/tests/Empire.h"

#include <gmock/gmock.h>

#include <chrono>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

// The helpers that look up a panel use the result of `find()` at once, so the panel in question
// must be open before they are called. Items they return belong to the panel that was open at that
// time; once it has been destroyed, a test has to look them up again.
struct CommsTest : PlayerAtDesk {
    /// Delivers the answer to a call, then the answer to the call that the client makes next.
    void finishCalls()
    {
        player.update();
        player.update();
    }
    /// Adds a player to whom this one has written lately.
    void addCorrespondent(const char* name)
    {
        // The world must know the name first, since marking a contact is a call that has to be
        // answered by it.
        world.addPlayer(name);
        client.mail.setContact(name, UserConnections::Mail_Recent, true);
        finishCalls();
    }
    // Presses the button but doesn't deliver the answer, so that a test can act while the letter
    // is on its way. Looks up the form each time, as it may have been reopened since.
    void sendLetter() { ui::Button(&desk->canvas.find("PnlComposeMail")->fader(), "btnSend").press(); }
    /// Opens the home city, and tells the chat that the player is there.
    void enterHome()
    {
        openHome();
        tick();
    }
    /// Opens the chat anew. Returns the field for the next line, with its button.
    ui::Item openChat()
    {
        // Without this, the chat might still show the old field. A new panel has to fetch its text
        // from what was kept, which is what the tests of unsent lines rely on.
        if (auto* panel = desk->canvas.find<BehaviourPnlCommunications>()) panel->DestroyPanel();
        EXPECT_TRUE(waitUntilOpen(desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::chat)));
        return {&desk->canvas.find("SubPnlChat")->fader(), "InputFieldAndSendButton"};
    }
    /// Opens the list of reports, which loads those that the client doesn't know yet.
    PnlReports& openNewReports()
    {
        // The flag has to be set before the panel opens, because the panel asks for new headers as
        // it opens. The answers are then delivered before a test counts rows.
        client.reports.NewReportsAvailable = true;
        auto& panel = desk->canvas.open<PnlReports>();
        finishCalls();
        return panel;
    }
    /// Taps a row in one of the lists of the reports' panel.
    void tapRow(const char* list, int row)
    {
        // Rows count from 0. The call goes straight to the list's own function, so neither the
        // position on the screen nor an animation matters here.
        const ui::Item content(&desk->canvas.find<PnlReports>()->fader(), "mainPanel/Content");
        ui::Item(content, list).call("tap", row);
    }
    // Rows of the menu, which lists all sections but `None`
    static constexpr int kAttacksRow = toInt(ReportSections::Attacks) - 1;
    static constexpr int kResearchRow = toInt(ReportSections::Research) - 1;

    static constexpr int64_t kNewReport = -1;  // gets its ID from the server
    // Makes a report in which each text that may stem from another player contains markup. A page
    // that shows one of them without escaping it can then be recognised by `<b>Evil`.
    static Report reportOf(ReportTypes type, int64_t id)
    {
        Report report;
        report.reportType = type;
        report.reportID = id;
        // The loop runs over pointers, because a list of the strings themselves would hold copies
        // and leave the report unchanged.
        for (std::string* text : {&report.otherUsername, &report.dataString, &report.reportOriginalUsername})
            *text = "<b>Evil";
        report.reportData1 = 4;
        return report;
    }
    /// Writes a report about research to the player. The client doesn't know it yet.
    void writeReport()
    {
        // Only the world's store changes here. A test that needs the report in the client has to
        // load it, for example with `openNewReports()`.
        world.reports.write(citizen(), reportOf(ReportTypes::Research_Complete, kNewReport), world.now());
    }
};

TEST_F(CommsTest, theReportOfANewGodShowsThisGod)
{
    constexpr int kMars = toInt(SenateGods::Mars);
    // For this research the level stands for the god, so the level is set to the number of Mars,
    // and the page is expected to show his picture.
    citizen().researches = {{.researchItem = Researches::Senate_Politics, .level = kMars}};
    citizen().currentResearch = Researches::Senate_Politics;
    // The research ends right now, so that it is due when `finishResearches()` looks for finished
    // ones. The report is thus written by the rules of the world and not by the test.
    citizen().researchEndTime = world.now();
    finishResearches(world, citizen());
    const int64_t reportID = world.reports.listAfter(citizen().userID, 0).front().reportID;
    const ReportPage page = pageOf(client, *world.reports.find(citizen().userID, reportID));
    EXPECT_THAT(page.highlight->sprite, testing::EndsWith("Mars"));
}

/// Each type of report has readable texts, in which markup of other players is escaped.
TEST_F(CommsTest, eachTypeOfReportHasReadableTexts)
{
    int numTypes = 0;
    for (const ReportTypes type : allBetween(ReportTypes(1), ReportTypes::TAX_COLLECTORS_END)) {
        // The range of the enum also has values that are no reports. They are skipped before the
        // count, so that `numTypes` counts just the real ones.
        if (!isReport(type)) continue;
        SCOPED_TRACE(nameOfReport(type));
        ++numTypes;
        const ReportPage page = pageOf(client, reportOf(type, 1));
        const bool isBattle = isBattleReport(type);  // reportOf() gives it no valid data, but the title can be read
        // A page has to tell something: a highlight, a fact or a text. Battles are excused, as
        // their details come from data that isn't there.
        EXPECT_TRUE(isBattle || page.highlight || !page.facts.empty() || !page.text.empty());
        EXPECT_EQ(page.outcome != 0, isBattle);
        EXPECT_FALSE(page.canReplay);
        for (const std::string& text : {page.title, page.text, page.about}) {
            // A readable text contains neither the bare key of a text nor a placeholder that
            // nobody has filled in.
            EXPECT_THAT(text, Not(HasSubstr("/key_")));
            EXPECT_THAT(text, Not(HasSubstr("{0}")));
            EXPECT_THAT(text, Not(HasSubstr("<b>Evil")));
        }
        for (const ReportFact& fact : page.facts) { EXPECT_THAT(fact.value, Not(HasSubstr("<b>Evil"))); }
    }
    // Whoever adds or removes a type of report has to change this number too. That is the moment
    // to check that the new type has its texts.
    EXPECT_EQ(numTypes, 134) << "no type may be left out by mistake";
}

TEST_F(CommsTest, aReportIsOpenedReadAndDeleted)
{
    writeReport();
    PnlReports& panel = openNewReports();
    ASSERT_EQ(client.reports.countReports(ReportSections::Research), 1);
    EXPECT_TRUE(client.reports.reportSectionHasNewReports(ReportSections::Research));
    // Opening the section is enough to make its reports count as seen. The mark of the section
    // goes, although no report has been read yet.
    tapRow("MenuScrollView", kResearchRow);
    finishCalls();
    EXPECT_EQ(panel.fader().property("view").toString(), "list");
    EXPECT_FALSE(client.reports.reportSectionHasNewReports(ReportSections::Research));
    const int64_t reportID = client.reports.getReports(ReportSections::Research).front()->reportID;
    // No answer is delivered between this request and the tap, so the row is tapped while the same
    // report is already being fetched. It must still open and be marked as read.
    client.reports.getFullReport(reportID, Lifetime::forever(), {});  // as the map does to announce it
    tapRow("ItemsScrollView", 0);
    finishCalls();
    EXPECT_EQ(panel.fader().property("view").toString(), "report");
    EXPECT_TRUE(client.reports.getReports(ReportSections::Research).front()->read);

    // The button first asks a question. The report is deleted when `pressAnswer()` has confirmed
    // it and the call has been answered.
    ui::Button(&desk->canvas.find<BehaviourSubPnlReportView>()->fader(), "btnDelete").press();
    pressAnswer(desk->canvas);
    finishCalls();
    // After the deletion the panel goes back one step, to the list, even though that is empty now.
    // Escape then leads one step further, to the menu.
    EXPECT_EQ(panel.fader().property("view").toString(), "list");
    EXPECT_TRUE(world.reports.listAfter(citizen().userID, 0).empty());
    desk->press(Qt::Key_Escape);
    EXPECT_EQ(panel.fader().property("view").toString(), "menu");
}

TEST_F(CommsTest, theTabOfReportsIsMarkedUnlessTheirAlertsAreOff)
{
    writeReport();
    // Opening the panel once makes the header known to the client. The section itself isn't
    // opened, so the report still counts as new.
    openNewReports().DestroyPanel();
    client.reports.NewReportsAvailable = true;
    auto& panel = desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::settings);
    const ui::Toggle tab = panel.GetToggleButtonFromSide("Reports");
    EXPECT_EQ(tab.value("bubble").toString(), "!");
    // The two lists belong together by position: the alerts of the first section get the first
    // value. The report stays new, so the mark can vanish only because of this setting.
    client.user.SetReportSectionsNotificationFlags({ReportSections::Research}, {false});
    finishCalls();
    EXPECT_EQ(tab.value("bubble").toString(), "");
}

TEST_F(CommsTest, chosenReportsAreDeletedAfterAQuestion)
{
    writeReport();
    PnlReports& panel = openNewReports();
    // The options are a panel of their own, which is why the button is looked up in
    // `PnlReportOptions` and not in the list of reports.
    panel.toggleOptions();
    panel.setAllSelected(true);
    ui::Button(&desk->canvas.find("PnlReportOptions")->fader(), "btnAllSelectedDelete").press();
    // Gives a deletion that was sent too early the chance to arrive. The report that is still
    // there afterwards shows that the button alone does nothing but ask.
    finishCalls();
    EXPECT_EQ(world.reports.listAfter(citizen().userID, 0).size(), 1u);
    pressAnswer(desk->canvas);
    finishCalls();
    EXPECT_TRUE(world.reports.listAfter(citizen().userID, 0).empty());
    // There is nothing left to choose from, so the options close together with the deletion.
    EXPECT_FALSE(desk->canvas.find("PnlReportOptions"));
}

/// The login loads only the newest reports of all sections together. All of them may be about battles.
TEST_F(CommsTest, aSectionLoadsItsNewestReports)
{
    writeReport();
    // Stands for a login whose newest reports include none about research. The totals on the next
    // line still tell the client that there is one, which makes the section load it when it is
    // opened.
    client.reports.importInitialReportHeaders({});
    client.reports.ImportSectionTotals(world.reports.totals(citizen().userID));
    auto& panel = desk->canvas.open<PnlReports>();
    tapRow("MenuScrollView", kResearchRow);
    finishCalls();
    EXPECT_EQ(panel.fader().property("view").toString(), "list");
    EXPECT_EQ(client.reports.countReports(ReportSections::Research), 1);
}

TEST_F(CommsTest, aReportIsForwardedWhileOthersArrive)
{
    // A second client in the same world, so that there is an account to receive the report.
    LocalPlayer bruno(world, clock, "Bruno");
    writeReport();
    client.reports.NewReportsAvailable = true;
    // Starts a call and leaves it unanswered. The forwarding below must neither wait for it nor be
    // dropped because of it.
    client.reports.refreshHeaders();
    // The new headers are still on their way here.
    constexpr int64_t kUnknownID = -1;  // the name is enough
    // The ID is taken from the world, since the client hasn't received the header yet.
    client.reports.forwardReport(world.reports.listAfter(citizen().userID, 0).front().reportID, kUnknownID, "Bruno");
    finishCalls();
    EXPECT_EQ(world.reports.listAfter(bruno.client.user.userID, 0).size(), 1u);
}

TEST_F(CommsTest, aLongPasteIsCutToWhatFitsInTheLetter)
{
    auto& panel = desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::mail);
    panel.write({.recipients = {"Bruno"}, .title = "Salve", .body = "Come."});
    const ui::Input letter(&desk->canvas.find("PnlComposeMail")->fader(), "inpMessage");
    // Moves the cursor to the start of the letter, so that the paste lands before "Come." and the
    // old text has to survive at the end.
    desk->press(Qt::Key_Home, Qt::ControlModifier);
    // A letter has room for 1,000 characters. After 994 and "Come." one more fits, but the sign of a temple counts as
    // two.
    const QString fits(994, 'a');
    // 994 and 5 characters make 999, which leaves room for one. The temple takes two units in
    // UTF-16, so it is left out as a whole instead of being cut in half, and the letter ends up
    // with 999. What follows the sign in the paste is dropped too.
    desk->paste(fits + u8"\U0001F3DB and more");
    EXPECT_EQ(letter.text(), fits + "Come.");
}

TEST_F(CommsTest, writingGoesOnAfterTheRecipientsAreChosen)
{
    // Looks like the quotation beneath an answer: a blank line, a line of dashes, then the quoted
    // text.
    const std::string quotation = "\n\n" + std::string(45, '-') + "\nBruno: Come.";
    auto& panel = desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::mail);
    // The three cases are a text alone, a text above a quotation and a quotation alone. The cursor
    // belongs at the end of the player's own words, so with the quotation alone the "!" has to
    // appear at the very start.
    for (const auto& [body, result] : {std::pair<std::string, std::string>{"Gladly", "Gladly!"},
                                       {"Gladly" + quotation, "Gladly!" + quotation},
                                       {quotation, "!" + quotation}}) {
        panel.write({.recipients = {"Bruno"}, .title = "Salve", .body = body});
        panel.chooseRecipients();
        panel.onRecipientsChosen();
        // The keys go to whatever has the focus. The check below thus covers both that the letter
        // has the focus again and where its cursor is.
        desk->type("!");
        EXPECT_EQ(panel.draft.body, result);
    }
}

TEST_F(CommsTest, aLetterIsSentAndCanBeAnswered)
{
    LocalPlayer bruno(world, clock, "Bruno");
    auto& panel = desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::mail);
    panel.write({.recipients = {"Bruno"}, .title = "Salve", .body = "Come."});
    // Goes through the choice without changing it. The recipient given to `write()` must survive
    // this, or the button to send would not be enabled.
    panel.chooseRecipients();
    panel.onRecipientsChosen();
    const ui::Button send(&desk->canvas.find("PnlComposeMail")->fader(), "btnSend");
    ASSERT_TRUE(send.get()->isEnabled());
    send.press();
    player.update();
    EXPECT_EQ(client.mail.sent().size(), 1u);
    EXPECT_EQ(world.letters.listAfter(bruno.client.user.userID, 0).size(), 1u);
    // Once the letter has been accepted, its form makes way for the list.
    EXPECT_TRUE(desk->canvas.find("PnlMailList"));

    // An answer to one's own letter has the same recipients.
    panel.read(client.mail.sent().front()->mailID);
    // The sender of this letter is the player, so an answer that simply went to the sender would
    // come back to its writer.
    ui::Button(&desk->canvas.find("PnlReadMail")->fader(), "btnReply").press();
    EXPECT_THAT(panel.draft.recipients, ElementsAre("Bruno"));
}

/// Members of the alliance's new house must not read what was written to the former one.
TEST_F(CommsTest, anAnswerToALetterToTheFormerHouseHasNoRecipients)
{
    Alliance& alliance = world.alliances.create("Friends of Vesta");
    // The player joined nine days ago and the house changed five days ago. Both letters below, of
    // four and six days ago, were thus written as a member, and only the move lies between them.
    world.alliances.join(alliance.AllianceID, client.user.userID, /*rank=*/1, world.now() - 9 * 24h);
    alliance.lastHouseMove = world.now() - 5 * 24h;
    client.alliance.setUserAlliance(alliance);
    auto& panel = desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::mail);
    const auto kindOfAnswer = [&](MailType kind, int daysAgo) {
        // Each letter has the same ID, so it takes the place of the one before. The flag makes it
        // a letter that the player has sent.
        const MailItem letter{.mailID = 1,
                              .messageType = kind,
                              .flags = toInt(MailFlags::SentMail),
                              .dateSent = world.now() - daysAgo * 24h};
        client.mail.take({letter});
        panel.read(letter.mailID);
        ui::Button(&desk->canvas.find("PnlReadMail")->fader(), "btnReply").press();
        return panel.draft.kind;
    };
    // Four days ago is after the move, so the answer still goes to the whole house. Six days ago
    // is before it, so the answer becomes a normal letter. A letter to the alliance keeps its
    // kind, because the alliance itself is the same.
    EXPECT_EQ(kindOfAnswer(MailType::HouseAll, 4), MailType::HouseAll);
    EXPECT_EQ(kindOfAnswer(MailType::HouseAll, 6), MailType::Normal);
    EXPECT_EQ(kindOfAnswer(MailType::Alliance, 6), MailType::Alliance);
}

TEST_F(CommsTest, theWayBackFromAnAnswerToADeletedLetterLeadsToTheList)
{
    const MailItem letter{.mailID = 1, .senderUserID = client.user.userID + 1};
    client.mail.take({letter});
    auto& panel = desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::mail);
    panel.read(letter.mailID);
    // The page is kept in a variable because two of its buttons are pressed in a row, the second
    // while the deletion is still on its way.
    const ui::Item page(&desk->canvas.find("PnlReadMail")->fader());
    ui::Button(page, "bottomButtons/btnDelete").press();
    pressAnswer(desk->canvas);
    // The answer is begun before the server has confirmed the deletion. The update then removes
    // the letter beneath the open draft.
    ui::Button(page, "btnReply").press();
    player.update();
    ASSERT_FALSE(client.mail.find(letter.mailID));
    // Escape would normally lead from the answer back to the letter it answers. As that no longer
    // exists, the list has to appear instead.
    desk->press(Qt::Key_Escape);
    EXPECT_TRUE(desk->canvas.find("PnlMailList"));
}

TEST_F(CommsTest, theMailButtonLeadsFromALetterToTheList)
{
    const MailItem letter{.mailID = 1};
    client.mail.take({letter});
    auto& panel = desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::mail);
    panel.read(letter.mailID);
    ASSERT_TRUE(desk->canvas.find("PnlReadMail"));
    // A real tap needs the button at its final place, so the panel must have finished opening.
    ASSERT_TRUE(waitUntilOpen(panel));
    // The letter lies on the page of this very button. Tapping it must lead back to the list,
    // although the page is already the chosen one.
    desk->tap(panel.GetToggleButtonFromSide("Mail"));
    EXPECT_TRUE(desk->canvas.find("PnlMailList"));
}

TEST_F(CommsTest, draftsAreKept)
{
    LocalPlayer bruno(world, clock, "Bruno");
    const LetterDraft answer{.recipients = {"Bruno"}, .title = "RE: Salve", .body = "> Come."};
    const auto open = [&]() -> BehaviourPnlCommunications& {
        return desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::compose);
    };
    const auto text = [&] {
        return ui::Input(&desk->canvas.find("PnlComposeMail")->fader(), "inpMessage").text().toStdString();
    };
    const auto write = [&](const char* newText) {
        const ui::Input field(&desk->canvas.find("PnlComposeMail")->fader(), "inpMessage");
        field.setText(newText);
        // Setting the text from code doesn't count as typing. The signal is called by hand, so
        // that the panel takes over the text as it would after a key press.
        field.call("textEdited");
    };
    open();
    write("Dear all");
    desk->canvas.find<BehaviourPnlCommunications>()->DestroyPanel();
    // The panel is a new one, so its text can come only from the draft that was kept when the
    // first one was destroyed.
    auto& panel = open();
    EXPECT_EQ(text(), "Dear all");
    // An answer has a draft of its own, separate from the letter "Dear all". There is none yet, so
    // the form shows the text that the answer starts with.
    panel.write(answer);
    EXPECT_EQ(text(), "> Come.");
    write("I come.");
    panel.leaveLetter();
    // Starting the same answer again finds what was written in it. The start of a letter serves as
    // the key to its draft.
    panel.write(answer);
    EXPECT_EQ(text(), "I come.");
    // A sent letter no longer needs its draft, so the same answer begins with its original text
    // again.
    panel.onLetterSent();
    panel.write(answer);
    EXPECT_EQ(text(), "> Come.");
}

TEST_F(CommsTest, anAnswersDraftIsFoundUnderTheReadersNewName)
{
    MailDrafts drafts;
    const LetterDraft start{.recipients = {"Guest 3"}, .title = "RE: Salve", .parentMailID = 7};
    LetterDraft written = start;
    written.body = "I come.";
    drafts.keep("writer", start, written);
    // The same letter is answered, since the parent is 7 in both cases, but the reader has been
    // renamed and the title now has another prefix. Neither may hide the draft.
    const LetterDraft newStart{.recipients = {"Clodia"}, .title = "AW: Salve", .parentMailID = 7};
    // The draft comes back with the new name as its recipient, since the old one would lead
    // nowhere. Body and title stay as they were written.
    written.recipients = newStart.recipients;
    EXPECT_EQ(drafts.find("writer", newStart), written);
    // Forwarding the same letter is something else than answering it, although the parent is the
    // same. No draft is found for it, and `find()` returns the start unchanged.
    const LetterDraft forwarded{.title = "FW: Salve", .parentMailID = 7};
    EXPECT_EQ(drafts.find("writer", forwarded), forwarded);
}

/// The player may close the panel before the answer arrives.
TEST_F(CommsTest, aLetterStaysADraftOnlyIfItIsRefused)
{
    const LocalPlayer bruno(world, clock, "Bruno");
    const auto open = [&] {
        desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::compose);
        return ui::Item(&desk->canvas.find("PnlComposeMail")->fader());
    };
    const auto close = [&] { desk->canvas.find<BehaviourPnlCommunications>()->DestroyPanel(); };
    const auto textAfterAnswer = [&] {
        const ui::Item page = open();
        // Sets the recipient directly in the draft, as the search for names doesn't matter here.
        desk->canvas.find<BehaviourPnlCommunications>()->draft.recipients = {"Bruno"};
        ui::Input(page, "middleSection/inpSubject").setText("Salve");
        const ui::Input message(page, "inpMessage");
        message.setText("Come.");
        message.call("textEdited");
        sendLetter();
        // The panel is gone before the answer arrives. What happens to the draft must therefore
        // not depend on the form.
        close();
        finishCalls();
        const std::string text = ui::Input(open(), "inpMessage").text().toStdString();
        close();
        return text;
    };
    EXPECT_EQ(textAfterAnswer(), "");
    EXPECT_EQ(client.mail.sent().size(), 1u);
    // From here on the calls fail, so the second round has to find its text again, while the first
    // found an empty form.
    player.http.refuseCalls();
    EXPECT_EQ(textAfterAnswer(), "Come.");
}

/// A draft may be older than the player's present alliance, whose members must not read it.
TEST_F(CommsTest, aLetterToAnAllianceGoesToNoOther)
{
    const LocalPlayer bruno(world, clock, "Bruno");
    const auto joinNewAlliance = [&](const std::string& name) {
        // Both players are in each alliance, so that a letter to all members has someone to go to
        // besides its writer.
        client.alliance.setUserAlliance(foundAlliance(world, name, {client.user.userID, bruno.client.user.userID}));
    };
    joinNewAlliance("Friends of Vesta");
    auto& panel = desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::compose);
    panel.draft.title = panel.draft.body = "Salvete";
    // Returns how many letters have been sent in all, not how many this call has added.
    const auto countSent = [&] {
        sendLetter();
        finishCalls();
        return client.mail.sent().size();
    };
    panel.chooseRecipients();
    panel.addressToAll(MailType::Alliance);
    // The alliance changes after the letter was addressed but before it is sent. The kind of the
    // letter would still fit, but the members are others.
    joinNewAlliance("Friends of Ceres");
    EXPECT_EQ(countSent(), 0u);
    // Addressing the letter anew ties it to the present alliance, and the same text can now be
    // sent.
    panel.chooseRecipients();
    panel.addressToAll(MailType::Alliance);
    EXPECT_EQ(countSent(), 1u);
}

/// The alliance may have changed its house since the draft was addressed.
TEST_F(CommsTest, aDraftForTheFormerHouseGoesToNoOther)
{
    const LocalPlayer bruno(world, clock, "Bruno");
    Alliance& alliance = foundAlliance(world, "Friends of Vesta", {client.user.userID, bruno.client.user.userID});
    const auto moveTo = [&](SenateGods house) {
        // The world moves first, then the client gets the alliance in its new state. Without the
        // last step the client would still believe in the former house.
        world.alliances.joinHouse(alliance, house, world.now());
        alliance.alliancePositionWithinHouse = AlliancePositions::HouseDux;
        client.alliance.setUserAlliance(alliance);
    };
    moveTo(SenateGods::Mars);
    // Each call makes a new panel, so that the draft has to come from what was kept and not from
    // the panel that wrote it.
    const auto open = [&]() -> BehaviourPnlCommunications& {
        return desk->canvas.openAnew<BehaviourPnlCommunications>(ui::Panels::compose);
    };
    const auto address = [](BehaviourPnlCommunications& panel) {
        panel.draft.title = panel.draft.body = "Salvete";
        panel.chooseRecipients();
        panel.addressToAll(MailType::HouseAll);
    };
    const auto countSent = [&] {
        sendLetter();
        finishCalls();
        return client.mail.sent().size();
    };
    address(open());
    moveTo(SenateGods::Venus);
    BehaviourPnlCommunications& panel = open();
    // The draft itself survives the move and is still meant for a whole house. This makes sure
    // that the letter isn't held back merely because it has lost its address.
    ASSERT_EQ(panel.draft.kind, MailType::HouseAll);
    EXPECT_EQ(countSent(), 0u);
    address(panel);
    EXPECT_EQ(countSent(), 1u);
}

TEST_F(CommsTest, aLetterThatIsReopenedOnItsWayIsStillSent)
{
    const LocalPlayer bruno(world, clock, "Bruno");
    auto& panel = desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::compose);
    panel.draft = {.recipients = {"Bruno"}, .title = "Salve", .body = "Come."};
    // The draft was set past the form, so it has to be kept by hand. The form shows it when it is
    // opened the next time.
    panel.keepDraft();
    ASSERT_TRUE(waitUntilOpen(panel));
    const auto reopen = [&] {
        // An assertion that fails in here ends just this lambda, not the test. Waiting is needed
        // because the taps go to places on the screen.
        ASSERT_TRUE(waitUntilOpen(*desk->canvas.find("PnlComposeMail")));
        desk->tap(panel.GetToggleButtonFromSide("Mail"));
        EXPECT_FALSE(desk->canvas.find("PnlComposeMail"));
        desk->tap(panel.GetToggleButtonFromSide("Compose"));
    };
    reopen();  // the form now shows the draft
    sendLetter();
    reopen();
    EXPECT_EQ(panel.draft.body, "Come.");  // it may still be refused
    // With the answer the draft is emptied and the form closes, even though it isn't the form from
    // which the letter was sent.
    finishCalls();
    EXPECT_EQ(client.mail.sent().size(), 1u);
    EXPECT_EQ(panel.draft.body, "");
    EXPECT_FALSE(desk->canvas.find("PnlComposeMail"));
}

TEST_F(CommsTest, whatIsTypedAfterSendingIsKept)
{
    const LocalPlayer bruno(world, clock, "Bruno");
    auto& panel = desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::mail);
    panel.write({.recipients = {"Bruno"}, .title = "Salve", .body = "Come."});
    sendLetter();
    // The form stays open until the server has answered, and what is typed now isn't part of the
    // letter any more.
    desk->type(" Soon");
    finishCalls();
    ASSERT_EQ(client.mail.sent().size(), 1u);
    EXPECT_EQ(client.mail.sent().front()->body, "Come.");
    // If the text has changed since it was sent, the form must not close and the draft must not be
    // emptied. The letter that was sent keeps its own text.
    EXPECT_TRUE(desk->canvas.find("PnlComposeMail"));
    EXPECT_EQ(panel.draft.body, "Come. Soon");
}

TEST_F(CommsTest, draftsOutliveTheProgram)
{
    auto& panel = desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::mail);
    panel.write({.recipients = {"Bruno"}, .title = "Salve"});
    desk->type("Come");
    // Drafts aren't written to the settings at once, so the test waits until the value exists.
    ASSERT_TRUE(waitFor([&] { return desk->settings.read(kMailDrafts).has_value(); }));
    // A second store that reads the same settings stands for the next start of the program.
    MailDrafts nextStart;
    nextStart.storeIn(desk->settings);  // reads what is stored there
    EXPECT_EQ(nextStart.find(client.user.settingsKey(), panel.originalDraft()), panel.draft);
    // Makes sure that the comparison above wasn't one of two empty drafts.
    EXPECT_EQ(panel.draft.title + panel.draft.body, "SalveCome");
    panel.onLetterSent();
    // When the last draft is gone, the entry in the settings is removed altogether instead of
    // being left empty.
    EXPECT_TRUE(waitFor([&] { return !desk->settings.read(kMailDrafts); }));
}

TEST_F(CommsTest, aSecondTapDoesNotChooseTheNextRecipient)
{
    for (const char* name : {"Bruno", "Clara"}) addCorrespondent(name);
    auto& panel = desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::mail);
    panel.write({});
    panel.chooseRecipients();
    const ui::Item page(&desk->canvas.find("SearchPanel")->fader());
    const ui::Item names(page, "searchResultsSection/SearchList");
    ASSERT_EQ(client.mail.contacts(UserConnections::Mail_Recent).size(), 2u);
    const std::string first = client.mail.contacts(UserConnections::Mail_Recent).front();
    // Both taps hit row 0 with nothing in between, like a double tap. If the chosen name left the
    // list at once, the second tap would choose the name that moved up.
    for (int taps = 0; taps < 2; ++taps) names.call("tap", 0);
    ui::Button(page, "recipientsSection/btnOk").press();
    EXPECT_THAT(panel.draft.recipients, ElementsAre(first)) << "the chosen name stays beneath the pointer";
}

TEST_F(CommsTest, theStarBesideARecipientMarksAFavourite)
{
    for (const char* name : {"Bruno", "Clara"}) addCorrespondent(name);
    auto& panel = desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::compose);
    panel.chooseRecipients();
    const ui::Item page(&desk->canvas.find("SearchPanel")->fader());
    const ui::Item names(page, "searchResultsSection/SearchList");
    QQuickItem* secondRow = nullptr;
    // The list creates its rows with some delay and returns null for a row that doesn't exist yet,
    // so the test asks until it gets one.
    ASSERT_TRUE(waitFor([&] {
        QMetaObject::invokeMethod(names.get(), "itemAtIndex", Q_RETURN_ARG(QQuickItem*, secondRow), Q_ARG(int, 1));
        return secondRow != nullptr;
    }));
    // Read before the star is pressed, so that a change in the contacts can't alter what is
    // expected.
    const std::string second = client.mail.contacts(UserConnections::Mail_Recent)[1];
    ui::Button(secondRow, "btnAddToFavourites").press();
    EXPECT_THAT(client.mail.contacts(UserConnections::Mail_Favourite), ElementsAre(second));
}

TEST_F(CommsTest, chosenRecipientsAreKept)
{
    addCorrespondent("Bruno");
    auto& panel = desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::compose);
    panel.chooseRecipients();
    ASSERT_TRUE(waitUntilOpen(panel));
    const ui::Item page(&desk->canvas.find("SearchPanel")->fader());
    ui::Item(page, "searchResultsSection/SearchList").call("tap", 0);
    // A point near the left edge of the window, outside the panel. A tap there normally closes it,
    // but not while names are being chosen.
    const QPointF besidePanel(4, 540);
    desk->tap(besidePanel);
    ASSERT_FALSE(panel.isPanelClosing());
    desk->tap(panel.GetToggleButtonFromSide("Mail"));  // to look something up before the choice is confirmed
    EXPECT_THAT(panel.draft.recipients, ElementsAre("Bruno"));
    desk->tap(panel.GetToggleButtonFromSide("Compose"));
    panel.chooseRecipients();
    // Confirming after the detour must not add the name a second time.
    ui::Button(&desk->canvas.find("SearchPanel")->fader(), "recipientsSection/btnOk").press();
    panel.DestroyPanel();
    const auto& reopened = desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::compose);
    EXPECT_THAT(reopened.draft.recipients, ElementsAre("Bruno"));
}

TEST_F(CommsTest, tappingTheOpenPageKeepsTheFocus)
{
    auto& panel = desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::mail);
    ASSERT_TRUE(waitUntilOpen(panel));
    // The first tap opens the page and the second hits the button of the page that is already
    // open. After both, the cursor has to be in the subject.
    for (int taps = 1; taps <= 2; ++taps) {
        desk->tap(panel.GetToggleButtonFromSide("Compose"));
        const auto* page = desk->canvas.find("PnlComposeMail");
        ASSERT_TRUE(page);
        EXPECT_TRUE(ui::Item(&page->fader(), "middleSection/inpSubject").get()->hasActiveFocus()) << taps;
    }
}

TEST_F(CommsTest, mailIsNewUntilTheListIsShown)
{
    // The flag is the world's, not the client's. It may be cleared only when the player has really
    // seen the list, and not when just some page of the panel is open.
    citizen().hasNewMail = true;
    auto& panel = desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::settings);
    player.update();
    EXPECT_TRUE(citizen().hasNewMail);  // the list of letters hasn't been shown yet
    panel.leaveLetter();                // shows the list
    player.update();
    EXPECT_FALSE(citizen().hasNewMail);
}

TEST_F(CommsTest, aProfileReplacesTheReportsAndLiesAboveTheChat)
{
    const LocalPlayer bruno(world, clock, "Bruno");
    const auto openProfile = [&]() -> const ui::Fader& {
        desk->canvas.to<ui::ways::Profile>().OpenPlayer(bruno.client.user.userID);
        return desk->canvas.find("OtherPlayerInfoPanel")->fader();
    };
    desk->canvas.to<ui::ways::Comms>().OpenReportsPanel();
    openProfile();
    // The reports need a moment to close, so the test waits for it.
    EXPECT_TRUE(waitFor([&] { return !desk->canvas.find<PnlReports>(); }));
    desk->canvas.to<ui::ways::Comms>().OpenReportsPanel();
    ui::CreateInformationPanel(desk->canvas, "Ave", "Salve");
    EXPECT_TRUE(desk->canvas.findOpen<PnlReports>()) << "a message lies above them";
    // Opening the chat closes the reports at once, unlike the message above, which merely lies on
    // top of them.
    const auto& chat = desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::chat);
    EXPECT_FALSE(desk->canvas.findOpen<PnlReports>()) << "reports would cover every page";
    EXPECT_GE(openProfile().z(), chat.fader().z());  // the panel that opened later lies above
}

TEST_F(CommsTest, aProfileOfADeletedAccountSaysSo)
{
    // No account has this ID, so the answer can't contain a player.
    desk->canvas.to<ui::ways::Profile>().OpenPlayer(client.user.userID + 1000);
    const ui::Item root(&desk->canvas.find("OtherPlayerInfoPanel")->fader());
    const auto listText = [&] {
        return ui::Item(root, "mainPanel/Content/suburbsInlayScroll").value("emptyText").toString().toStdString();
    };
    EXPECT_TRUE(waitFor(player, [&] { return listText() == Loc::Comms::key_WriterIsGone(); })) << listText();
}

/// The client's list only has the strongest players in the antechamber.
TEST_F(CommsTest, aProfileShowsWhoWaitsInTheAntechamber)
{
    auto& profile = desk->canvas.open<OtherPlayerInfoPanel>(client.user.userID + 1);
    // Shows a player's data without asking the server. The position alone has to be enough to name
    // the antechamber.
    profile.show({.senatePosition = Senate::kInAntechamber});
    const QVariantList facts = ui::Item(&profile.fader(), "mainPanel/Content/StatsLayoutG").value("lines").toList();
    EXPECT_TRUE(contains(facts, ui::Text(ui::getSenatePositionName(ClientSenateLocation::antechamber)),
                         [](const QVariant& fact) { return fact.toMap()["value"].toString(); }));
}

TEST_F(CommsTest, reportsCloseForTheBuildMenuWhileTheirOptionsAreOpen)
{
    enterHome();
    // The options lie above the reports as a second panel. They must not keep the reports from
    // closing.
    desk->canvas.open<PnlReports>().toggleOptions();
    desk->canvas.to<ui::ways::City>().OpenBuildMenu();
    EXPECT_FALSE(desk->canvas.findOpen<PnlReports>());
}

/// The map opens by itself when the last suburb has fallen.
TEST_F(CommsTest, reportsDontCoverTheEmpireMap)
{
    enterHome();
    desk->canvas.to<ui::ways::Comms>().OpenReportsPanel();
    // Opens the map directly through the scenes, not through a button of some panel that might
    // close the reports itself.
    client.scenes.OpenEmpireMap();
    EXPECT_FALSE(desk->canvas.findOpen<PnlReports>());
}

TEST_F(CommsTest, newChatLinesAreShownOnTheEmpireMap)
{
    enterHome();
    desk->canvas.open<pnlSmallChat>();
    client.scenes.OpenEmpireMap();
    const auto isTold = [&] {
        player.update();
        return isMessageShown(desk->canvas);
    };
    ChatEntry line{.messageID = 1,
                   .userID = 1,
                   .userName = "Livia",
                   .message = "Where are you?",
                   .date = world.now() - 1h};  // before the player left the city
    client.chat.take({line});
    // That something doesn't happen can only be checked by waiting for a while. The line is older
    // than the moment at which the player left the city, so it isn't announced.
    EXPECT_FALSE(QTest::qWaitFor(isTold, 300));
    // A new ID makes it another line, and the later date makes it news to a player on the map.
    line.messageID = 2;
    line.date = world.now() + 1min;
    client.chat.take({line});
    EXPECT_TRUE(waitFor(isTold));

    // Hides the message, so that the check below can't mistake it for a new one.
    desk->canvas.find<ui::BehaviourTooltipFloat>()->DeactivateToolTip();
    desk->canvas.open<pnlSmallChat>();  // a new panel, as after a battle
    EXPECT_FALSE(QTest::qWaitFor([&] { return isMessageShown(desk->canvas); }, 300))
        << "the line has been shown already";
}

/// The chat scrolls to the newest line when it opens, and to the player's own line after sending.
TEST_F(CommsTest, theChatScrollsToNewLines)
{
    enterHome();
    std::vector<ChatEntry> lines(14);
    for (size_t i = 0; i < lines.size(); ++i) {
        lines[i].messageID = int64_t(i) - 13;        // lower than the ID of the player's line
        // Gives the writers 0, 0, 1, 1, 1, 0, 0, 0 and so on: runs of up to three lines by the
        // same player.
        lines[i].userID = int64_t((i + 1) / 3 % 2);  // some players write several lines in a row
        lines[i].userName = "Livia";
        lines[i].date = world.now();
        // Gives 4, 10, 16 and so on up to 40 words, then starts again. A list that guesses the
        // height of its rows would miss the end with these.
        const size_t numWords = 4 + i % 7 * 6;  // lines of different heights
        for (size_t word = 0; word < numWords; ++word) lines[i].message += "timber ";
    }
    client.chat.take(lines);
    const ui::Item input = openChat();
    const ui::Item list(&desk->canvas.find("SubPnlChat")->fader(), "ChatListRect");
    const auto isAtEnd = [&] { return list.value("atYEnd").toBool(); };
    EXPECT_TRUE(waitFor(isAtEnd));

    // Scrolls to the top. The content of a list needn't begin at 0, so the position is taken from
    // `originY`.
    list.set("contentY", list.value("originY"));
    // If all lines fitted into the view, it would be at its end all the time, and the test would
    // prove nothing.
    ASSERT_FALSE(isAtEnd());
    ui::Input(input, "inputField").setText("Salvete!");
    ui::Button(input, "btnSend").press();
    EXPECT_TRUE(waitFor([&] {
        tick();
        // The count must have grown as well. Otherwise being at the end might still refer to the
        // list without the new line.
        return list.value("count").toInt() > int(lines.size()) && isAtEnd();
    }));
}

/// A tap beside the panel closes it, which must not lose the line.
TEST_F(CommsTest, anUnsentLineOfTheChatIsKept)
{
    enterHome();
    openChat();
    desk->type("Salvete");
    // Opening the chat again destroys the panel in which the line was typed, just as a tap beside
    // it would.
    const ui::Item input = openChat();
    const auto text = [&] { return ui::Input(input, "inputField").text().toStdString(); };
    EXPECT_EQ(text(), "Salvete");
    ui::Button(input, "btnSend").press();
    player.update();
    EXPECT_EQ(text(), "");
    EXPECT_EQ(ui::Input(openChat(), "inputField").text(), "");

    player.http.refuseCalls();
    desk->type("Valete");
    // Looks up the button anew, because `input` belongs to a panel that has been replaced since.
    ui::Button(&desk->canvas.find("SubPnlChat")->fader(), "InputFieldAndSendButton/btnSend").press();
    desk->canvas.find<BehaviourPnlCommunications>()->DestroyPanel();
    player.update();
    // The refusal arrived when no panel was open. The line has to be kept outside of it and shown
    // in the next one.
    EXPECT_EQ(ui::Input(openChat(), "inputField").text(), "Valete");
}

/// A quick writer begins the next line before the server has answered.
TEST_F(CommsTest, theNextLineOfTheChatCanBeTypedAtOnce)
{
    enterHome();
    const ui::Input input(openChat(), "inputField");
    desk->type("Salve");
    desk->press(Qt::Key_Return);
    desk->type("Quid");
    // Return empties the field at once, without waiting for the answer. The answer must then leave
    // the new text alone.
    EXPECT_EQ(input.text(), "Quid");
    player.update();
    desk->type(" agis?");
    EXPECT_EQ(input.text(), "Quid agis?");
    EXPECT_EQ(client.chat.messages().size(), 1u);

    player.http.refuseCalls();
    desk->press(Qt::Key_Return);
    desk->type("Audi!");
    // Two lines are waiting now, and a third is being typed. All three are joined in their order,
    // with a space between them.
    desk->press(Qt::Key_Return);
    desk->type("Vale");
    player.update();
    EXPECT_EQ(input.text(), "Quid agis? Audi! Vale") << "the refused lines come back";

    player.http.keepAnswers();
    desk->press(Qt::Key_Return);  // sends the lines that came back
    desk->type("Salvete");
    desk->press(Qt::Key_Return);
    tick();
    tick();  // the second line is only sent when the first has been answered
    EXPECT_THAT(partOfEach(client.chat.messages(), &ChatEntry::message),
                ElementsAre("Salve", "Quid agis? Audi! Vale", "Salvete"));
}

/// Together, a refused line and the next one may be longer than a line can be.
TEST_F(CommsTest, aRefusedLineOfTheChatLeavesTheNextOneWhole)
{
    enterHome();
    openChat();
    const std::string first(240, 'a');
    const std::string second(100, 'b');
    player.http.refuseCalls();
    desk->type(first);
    desk->press(Qt::Key_Return);
    desk->type(second);
    player.update();
    const ui::Input input(openChat(), "inputField");
    // 240 characters, a space and 100 more make 341, which is more than the 249 that fit into a
    // single line. Nothing is cut when the refused line comes back.
    EXPECT_EQ(input.text().toStdString(), first + " " + second);
    desk->type("c");
    EXPECT_EQ(input.text().toStdString(), first + " " + second + "c");

    player.http.keepAnswers();
    // Sends just the line that was refused. The field remembers where it ended, so the rest moves
    // up and is sent with the next Return.
    desk->press(Qt::Key_Return);
    EXPECT_EQ(input.text().toStdString(), second + "c") << "the next line";
    tick();
    desk->press(Qt::Key_Return);
    EXPECT_EQ(input.text(), "");
    tick();
    EXPECT_THAT(partOfEach(client.chat.messages(), &ChatEntry::message), ElementsAre(first, second + "c"));
    // Without a refused line the usual limit holds again: 249 of the 260 characters are taken.
    desk->type(std::string(260, 'd'));
    EXPECT_EQ(input.text().size(), 249) << "a single line";
}

/// The chat shows each message in one line.
TEST_F(CommsTest, pastedLinesAreSentWhole)
{
    enterHome();
    openChat();
    // Has both kinds of line break. "\r\n" has to become one space, not two.
    desk->paste("Bring wood\r\nto the docks\nat noon");
    desk->press(Qt::Key_Return);
    tick();
    ASSERT_EQ(client.chat.messages().size(), 1u);
    EXPECT_EQ(client.chat.messages().front().message, "Bring wood to the docks at noon");
}

TEST_F(CommsTest, textsAreNotCutWithinACharacter)
{
    auto& panel = desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::mail);
    // These take two, three and four bytes in UTF-8. The prefix of none to three letters shifts
    // them, so that a cut at a fixed number of bytes hits each position within a character.
    for (const char* character : {"\u00e4", "\u2013", "\U0001f3db"})
        for (size_t prefixLength = 0; prefixLength < 4; ++prefixLength) {
            MailItem mail{.mailID = 1, .body = std::string(prefixLength, 'w')};
            for (int i = 0; i < 700; ++i) mail.body += character;
            // The ID is the same in each round, so the letter replaces the last one and the list
            // keeps a single row.
            client.mail.take({mail});
            player.update();
            const ui::Item list(&desk->canvas.find("PnlMailList")->fader(), "letters");
            const ui::RowsModel& letters = ui::RowsModel::of(list);
            ASSERT_EQ(letters.rowCount(), 1);
            const QString excerpt = letters.data(letters.index(0), Qt::UserRole).toMap()["body"].toString();
            // An excerpt that ended within a character would contain the replacement character
            // after its conversion. The minimum length rules out that it passes by being nearly
            // empty.
            EXPECT_TRUE(excerpt.size() > 200 && !excerpt.contains(QChar::ReplacementCharacter)) << character;
            panel.write({.body = mail.body});
            // However much of the body is left, it has to be an exact beginning of the original,
            // byte by byte.
            EXPECT_THAT(mail.body, testing::StartsWith(panel.draft.body)) << character << " after " << prefixLength;
            panel.leaveLetter();
        }
}

TEST_F(CommsTest, aSecondTapDoesNotCancelTheDownload)
{
    for (int i = 0; i < 2; ++i) writeReport();
    PnlReports& panel = openNewReports();
    tapRow("MenuScrollView", kResearchRow);
    tapRow("ItemsScrollView", 0);
    // The first report is still being fetched. The second tap must not end that download without
    // opening anything.
    tapRow("ItemsScrollView", 1);
    finishCalls();
    EXPECT_EQ(panel.fader().property("view").toString(), "report");
}

/// The new letter moves all others down, so that another one is below the finger.
TEST_F(CommsTest, aTapJustAfterALetterHasArrivedOpensNoOther)
{
    const auto receive = [&](int64_t mailID) {
        // A higher ID also means a later date, so each new letter goes to the top of the list.
        const MailItem letter{.mailID = mailID, .dateSent = world.now() + mailID * 1h};
        client.mail.take({letter});
        player.update();
    };
    receive(1);
    receive(2);
    ASSERT_TRUE(waitUntilOpen(desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::mail)));
    const auto tapFirstLetter = [&] {
        const ui::Item page(&desk->canvas.find("PnlMailList")->fader());
        // Taps a fixed point on the page instead of a certain row. Which letter lies there depends
        // on what has arrived, and that is the case to be tested.
        desk->tap(page.get()->mapToScene(QPointF(200, 150)));
        return desk->canvas.find("PnlReadMail") != nullptr;
    };
    receive(3);
    ASSERT_FALSE(tapFirstLetter());
    // Taps again and again until a letter opens, since the pause after an arrival has to end by
    // itself.
    EXPECT_TRUE(waitFor(tapFirstLetter));
}

TEST_F(CommsTest, thousandsOfLettersOpenAtOnce)
{
    std::vector<MailItem> letters(5000);
    for (MailItem& letter : letters) {
        // The distance from the first element is the index, so the IDs run from 1 to 5,000.
        letter.mailID = &letter - letters.data() + 1;
        letter.senderUserName = "Gaius Marius";
        letter.recipientUserID = client.user.userID;
        letter.title = "Wool";
        letter.body = std::string(400, 'w');
    }
    client.mail.take(letters);
    // Loads the QML file, which isn't measured.
    desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::mail).DestroyPanel();
    measure("5,000 letters", 500, 1, [&] {  // 50 ms on an idle machine
        desk->canvas.open<BehaviourPnlCommunications>(ui::Panels::mail);
    });
}

TEST_F(CommsTest, tenThousandReportsOpenAtOnce)
{
    std::vector<ReportHeader> headers;
    for (int64_t id = 1; id <= 10'000; ++id) headers.push_back(reportOf(ReportTypes::Battle_Win_Attack_Vs_Legion, id));
    client.reports.importInitialReportHeaders(headers);
    // This loads the QML file, which isn't measured.
    desk->canvas.open<PnlReports>().DestroyPanel();
    measure("10,000 reports", 500, 1, [&] {  // 50 ms on an idle machine
        desk->canvas.open<PnlReports>();
        // The measured part includes opening a section, as this is where the rows for all the
        // reports are needed.
        tapRow("MenuScrollView", kAttacksRow);
    });
    EXPECT_EQ(desk->canvas.find<PnlReports>()->fader().property("view").toString(), "list");
}

/// Reports from the newcomers' island remain, but its cities can't be opened any more.
TEST_F(CommsTest, aReportLeadsOnlyToPlacesOnTheMap)
{
    const int64_t home = world.firstShardID();
    const int64_t island = placeOfType(ShardType::PLAYER_LEVEL_0_FEEDIN);
    setHomeCity(client, shard());
    for (const int64_t shardID : {home, island}) {
        Report report = reportOf(ReportTypes::Battle_Win_Attack_Vs_BarbarianHut, 1);
        report.shardID = shardID;
        // The coordinates are the same for both places, so that the button can depend on nothing
        // but the map the report belongs to.
        report.mapX = report.mapY = 20;
        auto& view = desk->canvas.open<BehaviourSubPnlReportView>(report, [] {});
        EXPECT_EQ(ui::Item(&view.fader(), "btnEye").isShown(), shardID == home);
        view.DestroyPanel();
    }
}

/// The report names the building and leads to its place.
TEST_F(CommsTest, lostBarracksAreNamedAndShown)
{
    Report report = reportOf(ReportTypes::Battle_Lose_DefenseAsBuilding_Vs_Legion, 1);
    // In this type of report, the first number tells which building was attacked.
    report.reportData1 = toInt(buildingTypes::Barracks);
    report.mapX = 20;
    report.mapY = 30;
    EXPECT_THAT(pageOf(client, report).about, HasSubstr(getBuildingName(buildingTypes::Barracks)));
    EXPECT_EQ(placeOf(report).tile, IPoint(20, 30));
}

TEST_F(CommsTest, damagedDefencesAreToBeMended)
{
    openHome();
    Report report = reportOf(ReportTypes::Battle_Win_DefenseAsBuilding_Vs_Legion, 1);
    report.shardID = world.firstShardID();
    // Without any damage there is nothing to mend, so the advice must be missing at first.
    EXPECT_NE(pageOf(client, report).text, Loc::Reports::key_MendYourDefences());
    report.reportData2 = 40;  // percent
    EXPECT_EQ(pageOf(client, report).text, Loc::Reports::key_MendYourDefences());
    // Setting a forwarder makes it a report that somebody else has passed on. The damage is still
    // in it, but the advice would be wrong for its reader.
    report.reportForwarderUserID = 7;
    EXPECT_NE(pageOf(client, report).text, Loc::Reports::key_MendYourDefences())
        << "these are another player's defences";
}

TEST_F(CommsTest, onlyForwardedReportsNameTheFirstReader)
{
    Report report = reportOf(typeOf(MoreReportTypes::City_DonationUsed), 1);
    report.reportOriginalUserID = client.user.userID + 1000;  // the player's own ID before the move from the island
    const auto namesReader = [&] {
        return contains(pageOf(client, report).facts, Loc::General::key_OriginalUser(), &ReportFact::name);
    };
    // An original reader whose ID differs from the player's isn't enough to be named. It takes a
    // forwarder as well.
    EXPECT_FALSE(namesReader());
    report.reportForwarderUserID = 7;
    EXPECT_TRUE(namesReader());
}

TEST_F(CommsTest, adviceAfterACityAttackIsOnlyForThoseInIt)
{
    // Each outcome has its own advice. The same report with a forwarder has none at all, as the
    // reader wasn't part of the attack.
    for (const auto& [type, advice] :
         {std::pair(ReportTypes::CityAttack_Captured_BuildingGained, Loc::Reports::key_CapturedHouseWaits()),
          {ReportTypes::CityAttack_Captured_BuildingLost, Loc::Reports::key_MendYourForum()},
          {ReportTypes::CityAttack_Captured_CityLost, Loc::Reports::key_WaitsForYourNextSuburb()}}) {
        Report report = reportOf(type, 1);
        EXPECT_EQ(pageOf(client, report).text, advice);
        report.reportForwarderUserID = 7;
        EXPECT_EQ(pageOf(client, report).text, "");
    }
}

TEST_F(CommsTest, aDefeatWithoutPlacedTroopsIsExplained)
{
    Report_Battle battle{.startingAttackers = {{.troopType = eTroopType::romanlegionary, .count = 40}}};
    // All 40 are still there at the end, so the defeat can't be explained by losses.
    battle.endingAttackers = battle.startingAttackers;
    battle.reportType = ReportTypes::Battle_Lose_Attack_Vs_BarbarianHut;
    // Encodes the battle anew on each call, so that the orders added below are taken into account.
    const auto explanation = [&] { return pageOf(client, ReportsCommonFunctions::EncodeBattleData(battle)).text; };
    EXPECT_EQ(explanation(), Loc::Reports::key_BattleBrokenOffEarly()) << "the player may have left during the fight";
    battle.tacticals.emplace_back().powerType = eTacticalPowers::retreatFromBattle;
    EXPECT_EQ(explanation(), Loc::Reports::key_BattleBrokenOff());
    // The retreat is still in the list, but now troops have been placed as well. The battle was
    // really fought, so no explanation is given.
    battle.tacticals.emplace_back().powerType = eTacticalPowers::place_centurion;
    EXPECT_EQ(explanation(), "");
}

TEST_F(CommsTest, aRefusalTellsThatTheAllianceIsTooSmall)
{
    Report report = reportOf(typeOf(MoreReportTypes::House_ApplicationRefused), 1);
    report.reportData2 = toInt(SenateGods::Mars);
    EXPECT_THAT(pageOf(client, report).text, HasSubstr("Another house may have room"));
    // The same report gets another text through this number alone: advice to try elsewhere turns
    // into advice to grow.
    report.reportData3 = 1;  // the reason: too few members
    EXPECT_THAT(pageOf(client, report).text, HasSubstr("Find more members"));
}

TEST_F(CommsTest, anInvasionsReportNamesTheVictorAndThePlayersShare)
{
    Report report = reportOf(ReportTypes::Battle_Win_Defense_Vs_Empire_Invasion, 1);
    // Removes the text that `reportOf()` has put there, as the data of this report is meant to be
    // empty.
    report.dataString.clear();
    report.otherUsername = "Bruno";
    report.reportData1 = 6;
    report.reportData2 = 8;
    const ReportPage page = pageOf(client, report);
    EXPECT_THAT(page.text, HasSubstr("Bruno"));
    // The last fact puts both numbers together: the player's 6 out of 8.
    EXPECT_EQ(page.facts.back().value, "6 / 8");
}

TEST_F(CommsTest, timesToComeNameTheirTimeZone)
{
    Report import = reportOf(ReportTypes::ImportRequested, 1);
    import.reportData3 = 3600;  // seconds until the arrival
    EXPECT_THAT(pageOf(client, import).facts.back().value, HasSubstr("(UTC)"));
    Report card = reportOf(ReportTypes::Cards_Card_Played, 1);
    card.reportData2 = 3600;  // seconds until the end
    EXPECT_THAT(pageOf(client, card).facts.back().value, HasSubstr("(UTC)"));
}

/// Tapping a name in a letter, the chat or a report opens a menu.
TEST_F(CommsTest, aNameOpensAMenu)
{
    LocalPlayer bruno(world, clock, "Bruno");
    tick();
    // Follows the link as if the name had been tapped. The item given here is the one at which the
    // menu unfolds.
    ui::Rich().follow(desk->view.contentItem(), "Usr:Bruno");
    auto* menu = desk->canvas.unfolded();
    ASSERT_TRUE(menu);
    EXPECT_EQ(menu->property("options").toList().size(), 3) << "profile, message, copy";
    // Index 0 is the first option, the profile, so its panel has to open.
    emitIndex(menu, "chosen", 0);
    EXPECT_TRUE(desk->canvas.find("OtherPlayerInfoPanel"));
}

/// The menu offers a letter, which the server refuses if it is to the player.
TEST_F(CommsTest, thePlayersOwnNameOpensNoMenu)
{
    client.user.m_userName = "Aurelia";
    GloryAuditEntry delivery{{.eventType = GloryCityInfoEventTypes::successfulDelivery}};
    // The two entries differ in nothing but the name, so the link can depend only on whether it is
    // the player's own.
    for (const std::string name : {"Aurelia", "Bruno"}) {
        delivery.userName = name;
        auto& view = desk->canvas.open<BehaviourSubPnlReportView>(delivery, kStart);
        const QVariantList lines = ui::Item(&view.fader(), "txtBody/facts").value("lines").toList();
        ASSERT_EQ(lines.size(), 1);
        EXPECT_EQ(lines.front().toMap()["link"].toBool(), name == "Bruno");
        view.DestroyPanel();
    }
}

}
