#include "base/ValueAt.h"
#include "client/comms/CityChat.h"
#include "client/comms/PlayerMail.h"
#include "client/comms/ReportsManager.h"
#include "client/tests/LocalGame.h"
#include "client/world/Downtime.h"
#include "loc/Refusals.h"
#include "loc/texts/Error.h"
#include "model/records/MessageCalls.h"
#include "model/rules/Contacts.h"
#include "model/rules/GameSettings.h"

#include <gmock/gmock.h>

using enum ErrorCodes;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// A player who writes letters and chats.
struct Writer : LocalPlayer {
    using LocalPlayer::LocalPlayer;

    /// Sends a letter and returns the server's answer.
    ErrorCodes write(SendMailParams letter)
    {
        errors.clear();
        mail.send(letter, panel, {}, {});
        update();
        return valueAt(errors, 0);
    }
    std::vector<const MailItem*> inbox()
    {
        mail.updateUserMail();
        update();
        return mail.inbox();
    }
    void readChat()
    {
        update();
        chat.update();
        update();
    }

    PlayerMail& mail = client.mail;
    CityChat& chat = client.chat;
};

struct MailTest : testing::Test {
    FakeClock clock;
    World world{kStart};
    Writer anna{world, clock, "Anna"};
    Writer bruno{world, clock, "Bruno"};
    Writer carla{world, clock, "Carla"};

    void SetUp() override
    {
        world.tick();
        for (Writer* player : {&anna, &bruno, &carla}) {
            player->update();
            setHomeCity(player->client, *player->client.shards.playingShard());
            player->readChat();
        }
    }
    static SendMailParams letterTo(std::vector<std::string> names, const std::string& title = "Salve",
                                   const std::string& body = "<b>Come</b> to the forum.")
    {
        return {.recipients = std::move(names), .title = title, .body = body};
    }
};

TEST_F(MailTest, eachReaderGetsOneCopyThatNamesTheOthers)
{
    ASSERT_EQ(anna.write(letterTo({"Bruno", "Carla", "Bruno", "Anna"})), kAccepted);
    ASSERT_EQ(bruno.inbox().size(), 1u);
    const MailItem& letter = *bruno.mail.inbox().front();
    EXPECT_EQ(letter.body, "<b>Come</b> to the forum.");
    EXPECT_THAT(letter.ccUserNames.value(), ElementsAre("Carla"));
    EXPECT_FALSE(PlayerMail::isRead(letter));
    EXPECT_THAT(anna.inbox(), IsEmpty());
    ASSERT_EQ(anna.mail.sent().size(), 1u);
    EXPECT_THAT(anna.mail.sent().front()->ccUserNames.value(), ElementsAre("Bruno", "Carla"));

    bruno.mail.markRead(letter.mailID);
    bruno.update();
    bruno.mail.forget();  // as at the next login
    ASSERT_EQ(bruno.inbox().size(), 1u);
    EXPECT_TRUE(PlayerMail::isRead(*bruno.mail.inbox().front()));
    bruno.mail.deleteMail(bruno.mail.inbox().front()->mailID, bruno.panel, {});
    EXPECT_THAT(bruno.inbox(), IsEmpty());
}

TEST_F(MailTest, aLetterWhoseAnswerWasLostIsSentOnce)
{
    anna.http.loseAnswers();
    anna.write(letterTo({"Bruno"}));
    EXPECT_THAT(anna.mail.sent(), IsEmpty());
    anna.http.keepAnswers();
    // The client ignores the same order while the first one has no answer.
    EXPECT_EQ(anna.write(letterTo({"Bruno"})), kAccepted);
    clock.now += 2s;  // the client sends the first letter's call again
    anna.update();
    EXPECT_EQ(anna.mail.sent().size(), 1u);
    EXPECT_EQ(bruno.inbox().size(), 1u);
}

/// The server drops a letter that comes a second time. Replies to different letters are no repetition, even if their
/// texts are equal.
TEST_F(MailTest, equalRepliesToTwoLettersBothArrive)
{
    for (const char* question : {"Wood?", "Stone?"})
        ASSERT_EQ(bruno.write(letterTo({"Anna"}, "Help", question)), kAccepted);
    for (const MailItem* question : anna.inbox()) {
        SendMailParams reply = letterTo({"Bruno"}, "Re: Help", "Yes");
        reply.parentMailID = question->mailID;
        EXPECT_EQ(anna.write(reply), kAccepted);
    }
    EXPECT_EQ(bruno.inbox().size(), 2u);
}

TEST_F(MailTest, invalidLettersAreRefusedByClientAndServer)
{
    SendMailParams toAlliance = letterTo({});
    toAlliance.messageType = MailType::Alliance;
    toAlliance.ID = 1;  // Anna isn't a member
    const std::pair<SendMailParams, ErrorCodes> letters[] = {
        {letterTo({"Bruno"}, ""), ERROR_CODE_SEND_MAIL__INVALID_TITLE},
        {letterTo({"Bruno"}, std::string(GameSettings::MAX_MAIL_TITLE_LENGTH + 1, 'x')),
         ERROR_CODE_SEND_MAIL__INVALID_TITLE},
        {letterTo({"Bruno"}, "x", std::string(GameSettings::MAX_MAIL_BODY_LENGTH + 1, 'x')),
         ERROR_CODE_SEND_MAIL__INVALID_BODY},
        {letterTo({"Nobody"}), ERROR_CODE_SEND_MAIL__INVALID_RECIPIENT},
        {letterTo({"Anna"}), ERROR_CODE_SEND_MAIL__INVALID_RECIPIENT},
        {letterTo({}), ERROR_CODE_SEND_MAIL__INVALID_RECIPIENT},
        {toAlliance, ERROR_CODE_SEND_MAIL__INVALID_TYPE},
    };
    for (const auto& [letter, refusal] : letters) {
        SCOPED_TRACE(toInt(refusal));
        EXPECT_EQ(anna.write(letter), refusal);
        // The server also refuses it without the client's check.
        ErrorCodes answer = kAccepted;
        anna.client.calls.send(CallKind::question(), letter, anna.panel,
                               [&](const SendMail_ReturnData& reply) { answer = ErrorCodes(reply.ErrorCode); });
        anna.update();
        EXPECT_EQ(answer, refusal);
    }
    EXPECT_THAT(bruno.inbox(), IsEmpty());
}

TEST_F(MailTest, blockedPlayersCantSendAnything)
{
    anna.write(letterTo({"Bruno"}, "before"));
    ASSERT_EQ(bruno.inbox().size(), 1u);
    bruno.mail.setContact("Anna", UserConnections::Mail_Blocked, true);
    bruno.update();
    EXPECT_THAT(bruno.mail.inbox(), IsEmpty());

    EXPECT_EQ(anna.write(letterTo({"Bruno"}, "after")), kAccepted);  // the sender isn't told of the block
    ASSERT_TRUE(anna.chat.send("Bruno!", anna.panel, [](bool) {}));
    Report report;
    report.reportType = ReportTypes::Research_Complete;
    world.reports.write(anna.citizen(), report, world.now());
    const ForwardReportParams forward{.reportID = 1,       // the report that was just written
                                      .targetUserID = -1,  // the server looks for the name
                                      .targetUserName = "Bruno"};
    anna.client.calls.send(CallKind::question(), forward, anna.panel,
                           [](const ForwardReport_ReturnData& reply) { EXPECT_TRUE(reply.Success); });
    anna.update();
    world.tick();
    bruno.readChat();
    EXPECT_THAT(bruno.inbox(), IsEmpty());
    EXPECT_THAT(bruno.chat.messages(), IsEmpty());
    EXPECT_FALSE(bruno.chat.hasNews());
    EXPECT_THAT(world.reports.listAfter(bruno.client.user.userID, 0), IsEmpty());

    // A login during the block brings no letters of the blocked player. Afterwards they return, also older ones.
    bruno.mail.forget();
    carla.write(letterTo({"Bruno"}, "newer"));
    ASSERT_EQ(bruno.inbox().size(), 1u);
    bruno.mail.setContact("Anna", UserConnections::Mail_Blocked, false);
    bruno.update();
    bruno.update();
    EXPECT_EQ(bruno.mail.inbox().size(), 2u);

    bruno.mail.setContact("Nobody", UserConnections::Mail_Blocked, true);
    EXPECT_TRUE(bruno.mail.isBlocked("Nobody"));
    bruno.update();
    EXPECT_FALSE(bruno.mail.isBlocked("Nobody"));  // the server knows no player of that name
}

TEST_F(MailTest, aBlockOutlivesTheLateAnswerToALetter)
{
    anna.http.holdsCalls = true;
    ASSERT_TRUE(anna.mail.send(letterTo({"Bruno"}), anna.panel, {}, {}));
    clock.now += 46s;  // after 45 seconds the next order no longer waits for the answer
    anna.mail.setContact("Carla", UserConnections::Mail_Blocked, true);
    anna.update();
    anna.http.holdsCalls = false;
    anna.update();
    EXPECT_TRUE(anna.mail.isBlocked("Carla"));
    EXPECT_THAT(anna.mail.contacts(UserConnections::Mail_Recent), ElementsAre("Bruno"));
}

TEST_F(MailTest, aRefusedReportTellsTheReason)
{
    Report report;
    report.reportType = ReportTypes::Research_Complete;
    world.reports.write(anna.citizen(), report, world.now());
    std::string message;
    anna.client.showError = [&](ErrorCodes, const std::string& text) { message = text; };
    anna.client.reports.forwardReport(/*reportID=*/1, /*targetUserID=*/-1, "Nobody");
    anna.update();
    EXPECT_THAT(message, testing::EndsWith("\n" + explainRefusal(ERROR_CODE_GENERIC_UNKNOWN_USER)));
}

/// Guests choose another name when they register.
TEST_F(MailTest, aRenamedPlayerCanBeAnsweredAndStaysBlocked)
{
    ASSERT_EQ(anna.write(letterTo({"Bruno"})), kAccepted);
    ASSERT_EQ(bruno.inbox().size(), 1u);
    carla.mail.setContact("Anna", UserConnections::Mail_Blocked, true);
    carla.update();
    for (Writer* player : {&bruno, &carla})
        player->client.user.names.setUserNames({{anna.client.user.userID, "Aurelia"}});
    EXPECT_EQ(bruno.inbox().front()->senderUserName, "Aurelia");
    EXPECT_TRUE(carla.mail.isBlocked("Aurelia"));
}

TEST_F(MailTest, theCityReceivesChatMessages)
{
    bool wasSent = false;
    ASSERT_TRUE(anna.chat.send("Who sells wood?\nI pay well.", anna.panel, [&](bool isSent) { wasSent = isSent; }));
    anna.readChat();
    EXPECT_TRUE(wasSent);
    ASSERT_EQ(anna.chat.messages().size(), 1u);
    EXPECT_FALSE(anna.chat.hasNews());

    bruno.readChat();
    EXPECT_THAT(bruno.chat.messages(), IsEmpty());  // the city's data doesn't count the message yet
    world.tick();
    clock.now += 20s;
    for (int visit = 0; visit < 3; ++visit) {  // a return to the city must not repeat the message
        bruno.client.shards.changeActiveShard(world.firstShardID());
        bruno.readChat();
    }
    ASSERT_EQ(bruno.chat.messages().size(), 1u);
    EXPECT_EQ(bruno.chat.messages().front().message, "Who sells wood?") << "the chat only shows a message's first line";
}

TEST_F(MailTest, aMessageWhoseAnswerIsLateAppearsOnce)
{
    anna.http.changeAnswer = [](HttpAnswer& answer) {
        const bool hasMessages = answer.body.find(R"("chat":[)") != answer.body.npos;
        const bool isCall = answer.body.find(R"("unique":)") != answer.body.npos;
        if (isCall && !hasMessages) answer = {};  // lost on its way
    };
    ASSERT_TRUE(anna.chat.send("Salvete", anna.panel, [](bool) {}));
    for (const bool isLineGood : {false, true}) {
        if (isLineGood) anna.http.keepAnswers();
        world.tick();  // the city's data counts the message now
        clock.now += 12s;
        for (int frame = 0; frame < 3; ++frame) anna.readChat();
        EXPECT_EQ(anna.chat.messages().size(), 1u);
    }
    EXPECT_FALSE(anna.chat.isSending());
}

/// The message returns to the player, who would otherwise send it a second time.
TEST_F(MailTest, aMessageWithoutAnswerMayHaveBeenReceived)
{
    std::vector<std::string> warnings;
    anna.client.showError = [&](ErrorCodes, const std::string& text) { warnings.push_back(text); };
    anna.http.loseAnswers("/rpc");
    ASSERT_TRUE(anna.chat.send("Salvete", anna.panel, [](bool) {}));
    passSeconds(clock, anna, 1min, &world);
    EXPECT_FALSE(anna.chat.isSending());
    EXPECT_THAT(warnings, testing::Contains(Loc::Error::key_OrderWithoutAnswer()));
}

TEST_F(MailTest, aLostCityRefusesChatMessagesWithAReason)
{
    anna.client.user.cityData.clear();
    anna.readChat();
    EXPECT_FALSE(anna.chat.send("Farewell", anna.panel, {}));
    EXPECT_THAT(anna.errors, ElementsAre(ERROR_CODE_CHAT__NO_SHARD_PRESENCE));
}

TEST_F(MailTest, eachDowntimeWarningAppearsOnce)
{
    ClientUserData& user = anna.client.user;
    int warnings = 0;
    Downtime downtime(user);
    downtime.warn = [&](const std::string&) { ++warnings; };
    const DateTime now = anna.client.serverClock.getCurrentSystemTime();
    // Warnings are due a day, four hours, an hour and ten minutes ahead.
    const struct {
        int minutesLeft;
        int warnings;
    } steps[] = {{1500, 0}, {1441, 0}, {1400, 1}, {1300, 1}, {265, 1}, {239, 2},
                 {61, 2},   {59, 3},   {30, 3},   {9, 4},    {5, 4}};
    for (const auto& step : steps) {
        user.downtimeStart = now + step.minutesLeft * 1min + 30s;
        user.downtimeEnd = user.downtimeStart + 1h;
        downtime.update();
        EXPECT_EQ(warnings, step.warnings) << step.minutesLeft;
    }
    user.downtimeStart += 30min;  // the maintenance is postponed
    for (int update = 0; update < 2; ++update) downtime.update();
    EXPECT_EQ(warnings, 5);

    // The player first hears of another maintenance 268 minutes ahead. The warning that is due 240 minutes ahead would
    // follow too soon and is left out.
    user.downtimeStart = now + 268min;
    downtime.forget();
    downtime.update();
    user.downtimeStart = now + 200min;
    downtime.update();
    EXPECT_EQ(warnings, 6);

    std::string warning;
    downtime.warn = [&](const std::string& text) { warning = text; };
    downtime.forget();
    user.downtimeStart = now + 40s;  // less than a minute left
    downtime.update();
    EXPECT_EQ(warning, Loc::Error::key_ServerIsDown());

    std::vector<std::string> reasons;  // for the end of the session
    anna.client.showMessage = [&](const auto&, const std::string& text, const auto&) { reasons.push_back(text); };
    for (const auto timeLeft : {10s, -60s}) {
        user.downtimeStart = now + timeLeft;
        user.downtimeEnd = now + 1h;
        downtime.update();
        anna.client.takeLostSession()();
    }
    EXPECT_THAT(reasons,
                ElementsAre(Loc::Error::key_ServerIsDown(), Loc::Error::key_DowntimeMessage_ScheduledMaintenance()));
}

}
