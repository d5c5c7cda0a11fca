/*
 * Lets one player send far too much and checks two things: that a limit stops it, and that other
 * players' requests, letters and news still get through. Some tests send calls as a client does;
 * others write straight to the stores behind them, because the calls would be refused long before
 * a store is full. The last two tests cover the order in which waiting requests are served and the
 * waking of resting cities.
 */
#include "base/Find.h"
#include "model/records/BuildingCalls.h"
#include "model/records/MessageCalls.h"
#include "world/CallTable.h"
#include "world/FairQueue.h"
#include "world/news/Neighbours.h"
#include "world/tests/TwoPlayers.h"

// Excessive requests must not affect other players.

namespace {

struct FloodTest : TwoPlayers {
    int64_t count(const char* query) { return world.database().number(query); }
};

TEST_F(FloodTest, refusesOverlongRequests)
{
    const std::string longText(900'000, 'a');
    EXPECT_FALSE(anna.call(MailUserSearchParams{.filter = longText}).Success);
    EXPECT_FALSE(anna.call(SendMailParams{.recipients = {{longText}}, .title = "Ave", .body = "Salve"}).Success);
    const std::vector<ReportSections> sections(50'000, ReportSections::Attacks);
    EXPECT_FALSE(anna.call(ReportCategoryReadParams{.reportSections = sections}).Success);
    constexpr int64_t kAll = -1;
    EXPECT_FALSE(anna.call(DeleteReportParams{.reportID = kAll, .reportSections = sections}).Success);
}

TEST_F(FloodTest, unknownCallsDontAppearInTheLog)
{
    const CallTable calls(world);
    // In the raw string, \n is an escape of JSON that becomes a line break once the call is
    // parsed. Logged as it is, this name would add a line of its own to the log.
    EXPECT_EQ(calls.nameOf(R"({"functionName":"x\nAll is lost.\n"})"), "an unknown call");
}

TEST_F(FloodTest, keepsAnswersToDeedsOnly)
{
    const int64_t before = count("SELECT COUNT(*) FROM answers");
    anna.call(GetMailParams());
    anna.call(MailUserSearchParams{.filter = "Bru"});
    EXPECT_EQ(count("SELECT COUNT(*) FROM answers"), before);
    anna.call(SendShardChatParams{.thisShardID = shardID, .body = "Salve"});
    EXPECT_EQ(count("SELECT COUNT(*) FROM answers"), before + 1);
}

TEST_F(FloodTest, limitsLetters)
{
    Visitor clara(world);
    clara.join("Clara");
    SendMailParams letter{.recipients = {{"Bruno"}}, .title = "Ave"};
    int numSent = 0;
    SendMail_ReturnData reply;
    // Every letter has a new text, so a refusal can't be due to repetition. The bound of 2000 ends
    // the loop if there is no limit. Afterwards `letter` still holds the refused text, and Clara's
    // success with the same letter below shows that the refusal concerned Anna, not the content.
    do {
        letter.body = "Letter " + std::to_string(numSent);
        reply = anna.call(letter);
        if (reply.Success) ++numSent;
    } while (reply.Success && numSent < 2000);
    EXPECT_EQ(numSent, 20);
    EXPECT_EQ(reply.ErrorCode, toInt(ErrorCodes::ERROR_CODE_SEND_MAIL__MAIL_ERROR));
    // One reader over the limit is enough to refuse the whole letter, even though Clara could
    // still receive it.
    EXPECT_FALSE(
        anna.call(SendMailParams{.recipients = {{"Clara", "Bruno"}}, .title = "Ave", .body = "You, too"}).Success)
        << "Bruno gets no more of Anna's letters";
    EXPECT_TRUE(anna.call(SendMailParams{.recipients = {{"Clara"}}, .title = "Ave", .body = "Salve"}).Success);
    EXPECT_TRUE(clara.call(letter).Success) << "others may still write to the same reader";
}

TEST_F(FloodTest, aFullBoxKeepsOtherSendersLetters)
{
    const auto write = [&](int64_t senderID, const std::string& body) {
        MailItem letter{.senderUserID = senderID, .body = body};
        world.letters.add(bruno.userID, letter);
    };
    constexpr int64_t kFriend = 1;
    constexpr int64_t kStranger = 2;
    write(kFriend, "from a friend");
    for (int i = 0; i < 700; ++i) write(anna.userID, "Letter " + std::to_string(i));
    std::vector<MailItem> letters = world.letters.newest(bruno.userID, 1000);
    // Of 701 letters 500 stay: the friend's and Anna's numbers 201 to 699. Room is made by
    // removing letters of the sender who fills the box, not simply the oldest.
    ASSERT_EQ(letters.size(), 500u);
    EXPECT_EQ(letters.front().body, "Letter 699");
    EXPECT_EQ(letters.back().body, "from a friend");
    const auto listed = bruno.call(GetMailParams()).mail.value();  // oldest letters first
    EXPECT_EQ(listed.size(), 500u) << "a letter that is kept can be read";
    EXPECT_EQ(listed.front().body, "from a friend");
    EXPECT_EQ(listed.back().body, "Letter 699");
    write(kFriend, "later");
    write(kStranger, "from a stranger");
    letters = world.letters.newest(bruno.userID, 1000);
    EXPECT_EQ(letters.size(), 500u);
    EXPECT_EQ(letters.at(1).body, "later") << "it has replaced the friend's first one";
    // The stranger has no earlier letter to replace, so Anna's number 201 goes and 202 becomes the
    // oldest.
    EXPECT_EQ(letters.back().body, "Letter 202") << "the first letter of a new sender replaces the oldest of all";
}

TEST_F(FloodTest, anAbsentPlayersReportsHaveALimit)
{
    Citizen& absent = bruno.citizen();
    Report ownReport;
    ownReport.reportType = ReportTypes::Research_Complete;
    Report forwarded = ownReport;
    forwarded.reportForwarderUserID = anna.userID;
    world.reports.write(absent, ownReport, world.now());
    // The player's own report is written first and is therefore the oldest. It survives only if
    // forwarded reports are removed before it.
    for (int64_t i = 0; i < Reports::kMaxReports + 100; ++i) world.reports.write(absent, forwarded, world.now());
    const auto reports = world.reports.listAfter(absent.userID, 0, 10'000);
    ASSERT_EQ(int64_t(reports.size()), Reports::kMaxReports);
    EXPECT_EQ(reports.back().reportForwarderUserID, -1) << "the player's own report is kept";
}

TEST_F(FloodTest, limitsTheListOfBlockedPlayers)
{
    Citizen& player = anna.citizen();
    const CreateUserConnectionEntryParams request{.otherUserName = "Bruno",
                                                  .connectionType = UserConnections::Mail_Blocked};
    // Filled directly, as 300 calls would need 300 players. With 300 entries another is refused;
    // with 299 there is room for one.
    for (int i = 0; i < 300; ++i)
        player.contacts.push_back(
            {.userName = "Citizen " + std::to_string(i), .connectionType = request.connectionType});
    EXPECT_FALSE(anna.call(request).Success);
    player.contacts.pop_back();
    EXPECT_TRUE(anna.call(request).Success);
}

TEST_F(FloodTest, limitsChat)
{
    const SendShardChatParams line{.thisShardID = shardID, .body = "Salve"};
    // The bound of 150 ends the loop if nothing is ever refused.
    int numAccepted = 0;
    while (numAccepted < 150 && anna.call(line).Success) ++numAccepted;
    EXPECT_GE(numAccepted, 20);
    EXPECT_LT(numAccepted, 60);
    EXPECT_TRUE(bruno.call(line).Success);

    // Added directly because Anna's calls are refused by now. Bruno's line is older than her 300,
    // yet it must be among the 53 newest that a client asks for.
    ChatEntry brunosLine{.shardID = shardID, .userID = bruno.userID, .message = "Is anybody here?"};
    world.letters.addChatLine(brunosLine);
    for (int i = 0; i < 300; ++i) {
        ChatEntry annasLine{.shardID = shardID, .userID = anna.userID, .message = "Salve"};
        world.letters.addChatLine(annasLine);
    }
    constexpr int kLinesInClient = 53;
    const auto chat = world.letters.listChat(shardID, 0, kLinesInClient);
    EXPECT_TRUE(contains(chat, brunosLine.message, &ChatEntry::message))
        << "a player's new lines replace only that player's old ones";
}

TEST_F(FloodTest, limitsRepeatedReports)
{
    const auto report = [&](ReportTypes type) {
        Report news;
        news.reportType = type;
        reportToNeighbours(world, shardID, anna.citizen(), news);
    };
    for (int i = 0; i < 500; ++i) report(ReportTypes::Wharf_Type_Change);
    // Sent after 500 reports of another kind have reached their limit. As the newest it must lead
    // Bruno's list, which shows that the limit applies to each kind separately.
    report(ReportTypes::ExportSent);
    const auto news = bruno.call(GetReportsParams()).newReportData.value();
    EXPECT_GE(news.size(), 20u);
    EXPECT_LE(news.size(), 100u);
    EXPECT_EQ(news.front().reportType, ReportTypes::ExportSent) << "other kinds still arrive";
}

TEST_F(FloodTest, visitingManyPlacesLeavesFewCitiesAwake)
{
    std::vector<int64_t> places = listPlaces(world, [](int64_t) { return true; });
    places.resize(60);
    for (const int64_t place : places) anna.call(GetInitialShardInfoParams{.thisShardID = place});
    tick(world, 200s);
    // Counts only the 60 visited places; findAwake() finds nothing for a city that rests.
    EXPECT_LE(std::ranges::count_if(places, [&](int64_t place) { return world.cities.findAwake(place); }), 35);
}

TEST(FairQueue, manyRequestsOfOneSenderDontDelayOthers)
{
    FairQueue queue;
    std::string served;
    // `sender` is captured by value because the job runs long after this call has returned.
    const auto add = [&](const std::string& sender) { return queue.add(sender, [&, sender] { served += sender; }); };
    int numAccepted = 0;
    while (numAccepted < 1000 && add("a")) ++numAccepted;
    EXPECT_LT(numAccepted, 1000);
    EXPECT_TRUE(add("b") && add("b") && add("c"));
    for (int i = 0; i < 6; ++i) queue.doNext();
    // Senders take turns with one request each: a, b, c, then a, b, and then only a is left. The
    // many requests that "a" added first give it no advantage.
    EXPECT_EQ(served, "abcaba");
    while (!queue.isEmpty()) queue.doNext();
    // Whatever the queue accepted is served in the end: all of a's requests and the three others.
    EXPECT_EQ(served.size(), size_t(numAccepted) + 3);
}

/// Otherwise one guest could fill the machine's memory.
TEST_F(FloodTest, aVisitorOfAllCitiesHasToPause)
{
    const int64_t foreignCity = findForeignCity(world);
    world.visit(foreignCity);
    world.tick();
    world.worlds.worksInSteps = true;
    // The limit is counted by sender, so the two need different addresses.
    anna.sender = "203.0.113.1";
    bruno.sender = "203.0.113.2";
    // Leaves Anna without allowance as of a moment ago, while Bruno's is untouched.
    const auto aMomentAgo = RateLimiter::Clock::now() - 1500ms;
    while (world.worlds.wokenCities.tryUse(anna.sender, aMomentAgo)) continue;
    for (Visitor* visitor : {&anna, &bruno}) {
        // Repeated for each visitor. Otherwise Anna's visit would leave the city awake, and
        // Bruno's would no longer have to wake it.
        world.cities.dropCache();  // all cities rest
        EXPECT_TRUE(visitor->call(GetInitialShardInfoParams{.thisShardID = foreignCity}).Success);
        // Anna's call succeeds too, but only after a wait; Bruno is served at once.
        EXPECT_EQ(visitor->timesWaited > 0, visitor == &anna);
    }
}

}
