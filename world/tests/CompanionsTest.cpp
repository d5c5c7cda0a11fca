/*
 * Tests what simulated neighbours say to a player in letters and chat, and how the friend and the
 * rival among them act. A test creates an occasion by writing reports, votes, ranks or ownership
 * directly, lets days pass without a server, and then ticks the world while Anna plays until the
 * expected text appears. Texts are recognised by how the newest letter or line of chat begins, so
 * a later message hides an earlier one. Many steps build on the days that earlier steps have used
 * up, so their order and lengths matter.
 */
#include "base/Find.h"
#include "loc/NeighbourTexts.h"
#include "loc/tests/LoadTexts.h"
#include "model/actions/CreateWorkerCommand.h"
#include "model/city/CityHistory.h"
#include "model/city/Council.h"
#include "model/city/Glory.h"
#include "model/records/MessageCalls.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Legions.h"
#include "model/rules/NeighbourTexts.h"
#include "model/rules/Reports.h"
#include "world/citizens/Occasions.h"
#include "world/empire/Territory.h"
#include "world/homes/LostCity.h"
#include "world/maker/CityMaker.h"
#include "world/politics/GloryRounds.h"
#include "world/politics/Membership.h"
#include "world/tests/Empire.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <array>
#include <ranges>
#include <set>
#include <sstream>
#include <utility>

namespace {

/// Anna among simulated neighbours, one of whom is her friend, and another her rival.
struct CompanionsTest : testing::Test, OneVisitor {
    /// Lets days pass without a server before Anna comes back.
    void returnAfter(int days)
    {
        // The time is skipped before the login. The other way round, the login itself would lie
        // days back.
        skipTime(world, days * 24h);
        anna.logIn("Anna", "secret");
    }
    /// The same, then an hour in which Anna plays, or less when `isReached` returns true.
    bool playAfter(int days, const std::function<bool()>& isReached)
    {
        returnAfter(days);
        return play(1h, isReached);
    }
    /// Lets Anna play for some time, or less when `isReached` returns true.
    bool play(std::chrono::seconds time, const std::function<bool()>& isReached)
    {
        // Anna is marked as seen at each look, before the condition is asked. Otherwise she would
        // seem to have left while the ticks go on.
        const auto playAndLook = [&] {
            world.updateLastSeen(citizen());
            return isReached();
        };
        tickUntil(world, playAndLook, time);
        // The condition is asked once more for the result, so it has to bear repeated calls.
        return isReached();
    }
    // The limit for an answer to a letter or a line of chat. Tests that expect silence wait just
    // as long.
    static constexpr auto kTimeToAnswer = 3min;

    /// Return whether the newest letter, or line of chat by this neighbour, is one of the texts about an occasion.
    bool hasLetter(const std::string& occasion)
    {
        // Without letters the result is false, so tests can ask before anybody has written.
        const auto letters = world.letters.newest(anna.userID, /*count=*/1);
        return !letters.empty() && letters.front().body.starts_with(neighbourText(occasion));
    }
    bool hasLine(const std::string& occasion, int64_t speakerID)
    {
        // Asks for a single line, the newest one. The speaker is compared as well, because the
        // right words from the wrong neighbour don't count.
        const auto lines = world.letters.listChat(world.firstShardID(), /*lastID=*/0, /*count=*/1);
        return !lines.empty() && lines.front().message.starts_with(neighbourText(occasion)) &&
               lines.front().userID == speakerID;
    }
    /// Lets Anna fetch goods from one of a neighbour's workshops.
    bool fetchFrom(int64_t neighbourID)
    {
        // Tries the buildings in turn and stops at the first order that succeeds, so Anna fetches
        // goods once at most. A request is made up for each building tried, but && lets it be sent
        // only if the building produces something.
        return std::ranges::any_of(city().getUserBuildings(neighbourID), [&](const Building& source) {
            const auto request = CreateWorkerCommand::orderToCollect(
                source, getCommodityTypeFromBuildingType(source.Type()), world.firstShardID());
            return isProductionBuilding(source.Type()) && anna.call(request).Success;
        });
    }
};

TEST_F(CompanionsTest, aFriendAsksForHelpAndReturnsIt)
{
    // Since the letter must not come, this plays the full hour. It also uses up the visit that
    // belongs to the rival.
    ASSERT_FALSE(playAfter(2, [&] { return hasLetter("FriendHello"); })) << "the rival comes first";
    ASSERT_TRUE(playAfter(1, [&] { return hasLetter("FriendHello"); }));
    const int64_t friendID = citizen().companions.friendID;
    anna.call(SendShardChatParams{.thisShardID = world.firstShardID(), .body = "I'm coming."});
    EXPECT_TRUE(play(kTimeToAnswer, [&] { return hasLine("Answer", friendID); }));
    EXPECT_EQ(world.letters.newest(anna.userID, /*count=*/1).front().senderUserID, friendID);
    // These two days come before Anna's errand on purpose: the friend's thanks must depend on her
    // help and not on the time that has passed.
    EXPECT_FALSE(playAfter(2, [&] { return hasLetter("FriendThanks"); })) << "there is nothing to thank for";
    ASSERT_TRUE(fetchFrom(friendID));
    ASSERT_TRUE(playAfter(1, [&] { return hasLetter("FriendThanks"); }));

    // Looks up Anna's slot at each call, so the second reading shows the city after the day's
    // absence.
    const auto countWater = [&] { return city().getUserShardResources(anna.userID)->getCommodity(Commodities::Water); };
    const double waterBefore = countWater();
    EXPECT_TRUE(playAfter(1, [&] { return countWater() > waterBefore; })) << "the friend has fetched as much";
}

/// Anna leads a city in which one neighbour has stopped playing. Her legion guards a place, and another one is free.
TEST_F(CompanionsTest, aFriendAdvisesWhatAnnaCanDo)
{
    // The condition never holds, so the whole hour is played.
    playAfter(2, [] { return false; });  // the rival comes first
    ASSERT_TRUE(playAfter(1, [&] { return hasLetter("FriendHello"); }));
    // Each call restores the same situation after a week's absence: Anna leads the city, her
    // points are at their cap of 20, her legion stands before one place, and another place has no
    // owner.
    const auto passWeekUntil = [&](const std::string& occasion) {
        returnAfter(/*days=*/7);
        makeLeader(city(), *city().getUserShardResources(anna.userID));  // lost in the absence
        citizen().imperialPointsBase = citizen().imperialPointsCap = 20;
        // The city must own at least two places here. With a single one, front() and back() would
        // be the same, and the guarded place would also be the one given up.
        const std::vector<int64_t> places = world.places.ownedBy(world.firstShardID());
        standBefore(citizen().legions.front(), places.front(), world.now());
        world.places.at(places.back()).ownerShardID = -1;
        citizen().companions.rivalSpoke = world.now() - 24h;
        EXPECT_TRUE(play(1h, [&] { return hasLetter(occasion); }))
            << occasion << ", not " << world.letters.newest(anna.userID, /*count=*/1).front().body;
    };
    // The situation is the same in all three weeks, but the expected advice is not. The calls are
    // a sequence and can't be reordered.
    passWeekUntil("FriendOnIdle");
    passWeekUntil("FriendOnPlace");
    passWeekUntil("FriendRequest");
}

/// Anna isn't far behind the city's leader.
TEST_F(CompanionsTest, aFriendDoesntWriteWhatWasSaidInTheChat)
{
    playAfter(2, [] { return false; });  // the rival comes first
    ASSERT_TRUE(playAfter(1, [&] { return hasLetter("FriendHello"); }));
    citizen().rank = GameSettings::CITY_VOTE_MIN_RANK;
    const Companions& companions = citizen().companions;
    // All votes but Anna's 9,000 are first set to 0. Each resident other than Anna, the friend and
    // the rival then gets 10,000 votes and the office in turn, so the last of them stays leader,
    // 1,000 votes ahead of Anna. The friend and the rival are passed over because their own
    // election is an occasion for other texts.
    for (ShardResources slot : city().getResidents()) {
        const int64_t userID = slot.SR8_UserID();
        slot.set_SR2_CurrentVotes(userID == anna.userID ? 9'000 : 0);
        if (contains(std::array{anna.userID, companions.friendID, companions.rivalID}, userID)) continue;
        slot.set_SR2_CurrentVotes(10'000);
        makeLeader(city(), slot);
    }
    anna.call(SendShardChatParams{.thisShardID = world.firstShardID(), .body = "Who will lead us?"});
    EXPECT_TRUE(play(kTimeToAnswer, [&] { return hasLine("AnswerVotes", companions.friendID); }));
    // Three weekly visits show that the answer in the chat replaces the letter for longer than a
    // single visit.
    for (int week = 1; week < 4; ++week) EXPECT_FALSE(playAfter(7, [&] { return hasLetter("FriendOnVotes"); })) << week;
}

TEST_F(CompanionsTest, aFriendJoinsASiege)
{
    // The friend isn't known from the start, so the test waits until the ID is set.
    ASSERT_TRUE(play(1h, [&] { return citizen().companions.friendID > 0; }));
    const int64_t place = listFreePlaces(world, world.firstShardID()).front();
    Legion& besieger = citizen().legions.front();
    standBefore(besieger, place, world.now());
    // A legion that merely stands before a place guards it. This flag turns it into a besieger.
    besieger.hostile = true;
    const Citizen& neighbour = *world.citizens.find(citizen().companions.friendID);
    // Looks up the place at each call and takes a missing one for a siege without result.
    // Otherwise, ownership by Anna's city or a claim of any kind will do.
    const auto findOwnClaim = [&] {
        const Place* besieged = world.places.find(place);
        return besieged && (besieged->ownerShardID == world.firstShardID() || !besieged->claims.empty());
    };
    EXPECT_TRUE(play(1h, [&] { return hasLetter("FriendSiege"); }));
    // The letter must not be empty words: when it arrives, the friend's legion already has the
    // same place as its destination.
    EXPECT_EQ(neighbour.legions.front().destShard, place);
    EXPECT_TRUE(play(5h, findOwnClaim)) << "Anna has given no points";
}

TEST_F(CompanionsTest, neighboursNoticeWhoHasSavedAPlace)
{
    const int64_t place = world.places.ownedBy(world.firstShardID()).front();
    Report report;
    report.reportType = typeOf(MoreReportTypes::Place_Besieged);
    report.shardID = place;
    world.reports.write(citizen(), report, world.now());
    // The report alone isn't enough. The same report becomes news below, once Anna's legion stands
    // before the place.
    EXPECT_THAT(listNews(world, citizen(), 24h), testing::IsEmpty()) << "without a legion of Anna's";
    Legion& guard = citizen().legions.front();
    standBefore(guard, place, world.now());
    // The lost city is put before the present one, so code that simply took the first entry would
    // miss the news.
    citizen().cityData.insert(citizen().cityData.begin(), PlayerCityData());  // an earlier city, which Anna has lost
    EXPECT_THAT(listNews(world, citizen(), 24h), testing::ElementsAre("PlaceSaved"));
    // The span counts back from now. With 0 hours, even a report written at this moment falls
    // outside.
    EXPECT_THAT(listNews(world, citizen(), 0h), testing::IsEmpty());
}

TEST_F(CompanionsTest, neighboursSpeakOfPlacesAsTheyAreNow)
{
    const int64_t place = world.places.ownedBy(world.firstShardID()).front();
    // The reports tell of a place that was lost and then won. While the city owns it, only the
    // victory is news. Once the owner is removed below, the same two reports yield only the loss.
    for (const auto type : {ReportTypes::Village_Claim_Defend_Fail, ReportTypes::Village_Claim_Attack_Success}) {
        Report report;
        report.reportType = type;
        report.shardID = place;
        world.reports.write(citizen(), report, world.now());
    }
    EXPECT_THAT(listNews(world, citizen(), 24h), testing::ElementsAre("PlaceWon"));
    world.places.at(place).ownerShardID = -1;
    EXPECT_THAT(listNews(world, citizen(), 24h), testing::ElementsAre("PlaceLost"));
}

TEST_F(CompanionsTest, aRivalCatchesUpWhenOvertaken)
{
    ASSERT_TRUE(playAfter(2, [&] { return hasLine("RivalFarAhead", citizen().companions.rivalID); }));
    Citizen& rival = *world.citizens.find(citizen().companions.rivalID);
    anna.call(SendShardChatParams{.thisShardID = world.firstShardID(), .body = "We'll see."});
    EXPECT_TRUE(play(kTimeToAnswer, [&] { return hasLine("AnswerOfRival", rival.userID); })) << "not the friend";
    rival.rank = 70;  // the highest of the province's other residents
    // Puts Anna at 71, a single rank ahead of the rival, which is enough to count as overtaking.
    citizen().rank = rival.rank + 1;
    // The remark isn't due after 7 days but is after 3 more. From then on, the rival stays behind
    // for the first 2 days and has passed Anna after another 5.
    EXPECT_FALSE(playAfter(7, [&] { return hasLine("RivalBehind", rival.userID); })) << "others have their say first";
    ASSERT_TRUE(playAfter(3, [&] { return hasLine("RivalBehind", rival.userID); }));
    EXPECT_FALSE(playAfter(2, [&] { return rival.rank > citizen().rank; })) << "too early";
    EXPECT_TRUE(playAfter(5, [&] { return rival.rank > citizen().rank; }));
    EXPECT_TRUE(playAfter(3, [&] { return hasLine("RivalAhead", rival.userID); }));
    EXPECT_TRUE(playAfter(21, [&] { return hasLine("RivalStillAhead", rival.userID); }));
}

TEST_F(CompanionsTest, theFriendAndTheRivalSpeakAboutTheCitysNewLeader)
{
    ASSERT_TRUE(playAfter(2, [&] { return hasLine("RivalFarAhead", citizen().companions.rivalID); }));
    // The pair holds copies of the IDs, which the reference keeps alive, so the cases below stay
    // the same even if the companions change.
    const auto& [friendID, rivalID] = std::pair(citizen().companions.friendID, citizen().companions.rivalID);
    const struct {
        int64_t leader;
        const char* occasion;
        int64_t speaker;
    } cases[] = {{friendID, "FriendElected", friendID},
                 {rivalID, "RivalElected", rivalID},
                 {anna.userID, "RivalOutvoted", rivalID}};
    // Grows by 10,000 with each case, so that each new leader has more votes than the one before.
    // The third case reaches 30,000, and a fourth would exceed the 32,767 that an int16_t can
    // hold.
    int16_t votes = 0;
    for (const auto& [leader, occasion, speaker] : cases) {
        ShardResources slot = *city().getUserShardResources(leader);
        slot.set_SR2_CurrentVotes(votes += 10'000);
        makeLeader(city(), slot);
        returnAfter(/*days=*/2);
        EXPECT_TRUE(play(1h, [&] { return hasLine(occasion, speaker); })) << occasion;
    }
    // Anna loses the office overnight and wins it back, which is no news to her.
    returnAfter(/*days=*/2);
    for (const int64_t leader : {rivalID, anna.userID}) makeLeader(city(), *city().getUserShardResources(leader));
    // Any resident could bring up the new leader, so the line is compared with each of them as the
    // speaker.
    EXPECT_FALSE(play(1h, [&] {
        return std::ranges::any_of(world.places.at(world.firstShardID()).residents,
                                   [&](const auto& resident) { return hasLine("NewLeader", resident.userID); });
    }));
}

/// The evening begins with missed turns, in which nobody speaks about an election yet.
TEST_F(CompanionsTest, theRivalSpeaksAboutAnnasOfficeBeforeOthersHaveOtherNews)
{
    ASSERT_TRUE(playAfter(2, [&] { return hasLine("RivalFarAhead", citizen().companions.rivalID); }));
    ShardResources slot = *city().getUserShardResources(anna.userID);
    slot.set_SR2_CurrentVotes(10'000);
    makeLeader(city(), slot);
    Report report;
    report.reportType = ReportTypes::Village_Claim_Attack_Success;
    report.shardID = world.places.ownedBy(world.firstShardID()).front();
    // Dated 47 hours ahead, the report is one hour old when Anna returns after 48. It is the other
    // news that could get in before the rival's.
    world.reports.write(citizen(), report, world.now() + 47h);
    returnAfter(/*days=*/2);
    // The list has to outlive the iterator into it, which is still dereferenced in the last line
    // of the test.
    const std::vector<int64_t> citizenIDs = world.citizens.simulatedIDs();
    const auto rival = std::ranges::find(citizenIDs, citizen().companions.rivalID);
    // Turns go through the simulated citizens in order. If the rival has index 4, the next turn is
    // 5, and everybody else comes first.
    world.simulatedCitizens.nextTurn = int32_t(rival - citizenIDs.begin()) + 1;  // the rival would be the last
    EXPECT_TRUE(play(kTimeToAnswer, [&] { return hasLine("RivalOutvoted", *rival); }));
}

TEST_F(CompanionsTest, neighboursDontInterruptPlayers)
{
    Visitor bruno(world);
    bruno.join("Bruno");
    tick(world, 10min);  // until Bruno has been welcomed
    const int64_t cityID = world.firstShardID();
    // The second line doesn't name Bruno, but the neighbours must still leave him time to answer
    // the first.
    for (const char* line : {"Bruno, is that you?", "I'm looking for wood."})
        ASSERT_TRUE(anna.call(SendShardChatParams{.thisShardID = cityID, .body = line}).Success);
    // Any newest line by somebody other than the two players counts as an interruption. The chat
    // can't be empty here, as Anna has just written.
    const auto isInterrupted = [&] {
        const auto lines = world.letters.listChat(cityID, /*lastID=*/0, /*count=*/1);
        return lines.front().userID != anna.userID && lines.front().userID != bruno.userID;
    };
    EXPECT_FALSE(play(kTimeToAnswer, isInterrupted)) << "the question is for Bruno";
    ASSERT_TRUE(bruno.call(SendShardChatParams{.thisShardID = cityID, .body = "Yes, it's me!"}).Success);
    // Bruno's reply doesn't open the conversation to the neighbours either.
    EXPECT_FALSE(play(kTimeToAnswer, isInterrupted));
}

TEST_F(CompanionsTest, theNeighbourWhomAnnaNamesAnswers)
{
    ASSERT_TRUE(play(1h, [&] { return citizen().companions.friendID > 0; }));
    const Companions& companions = citizen().companions;
    // Takes the first simulated resident who is neither friend nor rival, as an answer from those
    // two wouldn't show that the name made the difference. One neighbour is enough, so the loop
    // ends the test. Getting past it means that there was nobody to ask.
    for (const ShardResources& slot : city().getResidents()) {
        const Citizen* neighbour = world.citizens.readSimulated(slot.SR8_UserID());
        if (!neighbour || neighbour->userID == companions.friendID || neighbour->userID == companions.rivalID) continue;
        // Turns "Aelia Prima" into "Aelia". A name without a space is kept whole, because find()
        // then returns npos.
        const std::string firstName = neighbour->userName.substr(0, neighbour->userName.find(' '));
        anna.call(SendShardChatParams{.thisShardID = world.firstShardID(), .body = "Salve, " + firstName + "!"});
        EXPECT_TRUE(play(kTimeToAnswer, [&] { return hasLine("Answer", neighbour->userID); })) << firstName;
        return;
    }
    FAIL() << "only the friend and the rival live here";
}

/// Nobody has a friend there.
TEST(Chat, anybodyAnswersNewcomersOnTheIsland)
{
    auto [worlds, italy, island] = BothWorlds();
    Visitor anna(island, "Anna");
    ASSERT_TRUE(anna.call(SendShardChatParams{.thisShardID = island.firstShardID(), .body = "Salvete!"}).Success);
    std::string line;
    // The name comes from a structured binding, which not every compiler captures through a plain
    // [&], so it gets a reference of its own. Any newest line other than Anna's greeting is taken
    // for the answer and kept for the check below.
    const auto isAnswered = [&, &island = island] {
        island.updateLastSeen(anna.citizen());
        line = island.letters.listChat(island.firstShardID(), /*lastID=*/0, /*count=*/1).front().message;
        return line != "Salvete!";
    };
    tickUntil(island, isAnswered, 3min);
    EXPECT_THAT(line, testing::StartsWith(neighbourText("AnswerOnIsland")));
}

/// The advice about robbers says that they have no suburb.
TEST_F(CompanionsTest, aFriendAdvisesAboutSimulatedRobbersOnly)
{
    Visitor bruno(world);
    bruno.join("Bruno");
    ASSERT_TRUE(playAfter(2, [&] { return citizen().companions.friendID > 0; }));
    const Citizen& neighbour = *world.citizens.read(citizen().companions.friendID);
    const int64_t senatorID = world.citizens.simulatedIDs().back();
    // The two reports differ only in the robber. Bruno is a player with a suburb, so the friend
    // gives an ordinary answer. The senator is simulated, and the advice about robbers applies.
    for (const auto& [robberID, occasion] : {std::pair(bruno.userID, "AnswerOfFriend"), {senatorID, "AnswerRobbed"}}) {
        Report robbery;
        robbery.reportType = ReportTypes::CityAttack_PillageCommodities_Stolen;
        robbery.otherUserID = robberID;
        returnAfter(/*days=*/1);
        // Written after the day's absence, so that the robbery is fresh when Anna asks.
        world.reports.write(citizen(), robbery, world.now());
        // The question contains the friend's name, so that the friend is the one to answer.
        anna.call(
            SendShardChatParams{.thisShardID = world.firstShardID(), .body = "What now, " + neighbour.userName + "?"});
        EXPECT_TRUE(play(kTimeToAnswer, [&] { return hasLine(occasion, neighbour.userID); })) << occasion;
    }
}

TEST_F(CompanionsTest, neighboursSpeakAboutAPublicBuildingThatGrows)
{
    ASSERT_TRUE(playAfter(2, [&] { return hasLine("RivalFarAhead", citizen().companions.rivalID); }));
    skipTime(world, 24h);
    constexpr int kAnyBuilding = 20;
    const int64_t neighbour = citizen().companions.friendID;
    // Anna's order is the later one. A neighbour who simply spoke of the newest order would name
    // her, and the check of the name at the end of the line would fail.
    for (const int64_t userID : {neighbour, anna.userID})  // Anna knows of her own order
        addDonationUpgrade(city(), userID, buildingTypes::Empty, kAnyBuilding);
    skipTime(world, 21h);
    const auto lines = world.letters.listChat(world.firstShardID(), /*lastID=*/0, /*count=*/1);
    EXPECT_THAT(lines.front().message, testing::StartsWith(neighbourText("Upgrade")));
    EXPECT_THAT(lines.front().message, testing::EndsWith(world.citizens.read(neighbour)->userName));
}

/// The friend and the rival live in the first suburb's city. What happens there is no news of the second one.
TEST_F(CompanionsTest, neighboursOfASecondSuburbAnswerAndKeepToTheirCity)
{
    const int64_t second = findForeignCity(world);
    City& secondCity = *world.visit(second);
    ASSERT_TRUE(moveIn(world, citizen(), secondCity, findFreePlot(secondCity.shard), kSecondHome));
    Report robbery;
    robbery.reportType = ReportTypes::CityAttack_PillageCommodities_Stolen;
    // Ties the robbery to the first city, though the report belongs to Anna and not to a city.
    robbery.shardID = world.firstShardID();
    robbery.otherUserID = world.citizens.simulatedIDs().back();  // a senator
    world.reports.write(citizen(), robbery, world.now());
    ASSERT_TRUE(anna.call(SendShardChatParams{.thisShardID = second, .body = "Salvete!"}).Success);
    // Declared outside the condition, because the line that ended the wait is examined again
    // afterwards.
    std::string answer;
    EXPECT_TRUE(play(1h, [&] {
        answer = world.letters.listChat(second, /*lastID=*/0, /*count=*/1).front().message;
        return answer.starts_with(neighbourText("Answer"));
    }));
    EXPECT_FALSE(answer.starts_with(neighbourText("AnswerRobbed"))) << "that was in the other city";

    Report victory;
    victory.reportType = ReportTypes::Town_Claim_Attack_Success;
    victory.shardID = world.places.ownedBy(world.firstShardID()).front();
    world.reports.write(citizen(), victory, world.now());
    // ElementsAre also checks the order: the victory, which was written later, comes before the
    // robbery.
    EXPECT_THAT(listNews(world, citizen(), 24h, world.firstShardID()), testing::ElementsAre("PlaceWon", "Robbed"));
    EXPECT_THAT(listNews(world, citizen(), 24h, second), testing::IsEmpty());
}

TEST_F(CompanionsTest, aSingleNeighbourSpeaksMoreThanOnce)
{
    const int64_t inRome = listCities(world, kRome).front();
    City& rome = *world.visit(inRome);
    ASSERT_TRUE(moveIn(world, citizen(), rome, findFreePlot(rome.shard), kSecondHome));
    // Spares the first two residents. The test relies on Anna being one of them, which leaves her
    // a single neighbour.
    for (const int64_t userID :
         partOfEach(world.places.at(inRome).residents | std::views::drop(2), &ShardOccupancyData::userID))
        loseCity(world, *world.citizens.find(userID), kFirstHome, CityLostReasons::Evicted);
    Report victory;
    victory.reportType = ReportTypes::Town_Claim_Attack_Success;
    victory.shardID = inRome;
    for (int numLines = 1; numLines <= 2; ++numLines) {
        // The condition holds at once, so this only brings Anna back after eight days and leaves
        // the hour of play to the check below.
        playAfter(8, [] { return true; });
        // The same report is written again in each round, after the absence, so that there is
        // fresh news to speak about.
        world.reports.write(citizen(), victory, world.now());
        // Rome is visited at each look, as Anna's play alone takes place in no particular city.
        // The chat must hold one line in the first round and two in the second, so the neighbour
        // has to speak again.
        EXPECT_TRUE(play(1h, [&] {
            world.visit(inRome);
            return world.letters.listChat(inRome, /*lastID=*/0, /*count=*/2).size() == size_t(numLines);
        })) << numLines;
    }
}

TEST_F(CompanionsTest, lettersAreAnsweredAndMembersWelcomed)
{
    const std::string stranger = world.citizens.read(world.citizens.simulatedIDs().back())->userName;
    const SendMailParams letter{.recipients = {{stranger}}, .title = "Your seat", .body = "I want it."};
    ASSERT_TRUE(anna.call(letter).Success);
    // An answer keeps the title of Anna's letter. Together with the sender's name, this tells it
    // from other mail that may arrive meanwhile.
    EXPECT_TRUE(play(kTimeToAnswer, [&] {
        const MailItem newest = world.letters.newest(anna.userID, /*count=*/1).front();
        return newest.title == letter.title && newest.senderUserName == stranger;
    }));

    constexpr int32_t kAlliance = 1;
    setAlliance(world, citizen(), kAlliance);
    // The greeting may take up to an hour, unlike the answer to a letter.
    EXPECT_TRUE(play(1h, [&] { return hasLetter("AllianceGreeting"); }));
}

TEST_F(CompanionsTest, anAllianceThanksForTheGloryOfItsVictory)
{
    constexpr int32_t kAlliance = 1;
    setAlliance(world, citizen(), kAlliance);
    ASSERT_TRUE(play(1h, [&] { return hasLetter("AllianceGreeting"); }));
    const SenateGods house = world.alliances.houseOfPlayer(anna.userID);
    // Gives Anna's house a million points of glory, ends the round and waits for the letter. Each
    // call is a whole round of its own.
    const auto isThankedAfterVictory = [&] {
        addGlory(world.alliances, house, 1'000'000);
        finishGloryRound(world);
        return play(1h, [&] { return hasLetter("AllianceRoundWon"); });
    };
    // This round has to come before the donation, which would otherwise earn her the thanks
    // already.
    EXPECT_FALSE(isThankedAfterVictory()) << "Anna has sent nothing";
    addGloryDonationEvent_Delivered(city(), anna.userID, /*amount=*/10, {house});
    EXPECT_TRUE(isThankedAfterVictory());
    // Without this, the letter found above would still be the newest, and the next check would
    // find it at once.
    world.letters.removeAll(anna.userID);
    EXPECT_FALSE(play(1h, [&] { return hasLetter("AllianceRoundWon"); })) << "once is enough";
}

/// The server sends only the names of texts, which the clients translate.
TEST_F(CompanionsTest, everyOccasionHasItsTexts)
{
    // The translation below needs the texts in memory.
    loadTexts();
    // The pieces are joined into one string and split at white space. Each piece but the last
    // therefore ends with a space, without which "RivalGift" and "RivalElected" would become a
    // single name.
    std::istringstream occasions(
        "PlaceLost PlaceWon PlaceSaved Robbed LegionBeaten NewLeader Gift RivalHello RivalAhead RivalBehind RivalGift "
        "RivalElected RivalOutvoted FriendHello FriendRequest FriendThanks FriendErrand FriendSiege FriendWon "
        "FriendLost FriendLate AnswerOfFriend AnswerOfRival AnswerRaid AnswerRaidAway AnswerSiege AnswerRescued "
        "AnswerRobbed Answer AnswerOnIsland RivalStillAhead RivalFarAhead Upgrade FriendElected "
        "FriendOnIdle FriendOnPlace FriendOnVotes FriendOnGlory FriendOnRank "
        "AnswerVotes RaiderReturns RaiderGivesUp RaiderAvenged "
        "Letter LetterInRaid LetterInRaidAway LetterToFriend LetterToRival LetterToRaider LetterToAlly "
        "AllianceGreeting AllianceRobbed "
        "AllianceLegionBeaten AlliancePlaceWon AlliancePlaceLost AlliancePlaceSaved AllianceRoundWon");
    for (std::string occasion; occasions >> occasion;) {
        std::set<std::string> texts;
        std::string last;
        // Nine draws give an occasion the chance to show its different texts, of which there must
        // be at least two.
        for (int time = 0; time < 9; ++time) {
            const std::string text = nextText(citizen(), occasion);
            // exchange() stores the new text and returns the one before. The first draw is
            // compared with an empty string.
            EXPECT_NE(std::exchange(last, text), text) << "never the same one twice in a row";
            // The texts are collected after translation, so two names with the same wording count
            // as one. Three names are supplied to fill the gaps in a text.
            texts.insert(translateNeighbour(neighbourText(text, {"Anna", "Bruno", "Carla"})));
        }
        EXPECT_GE(texts.size(), 2u) << occasion;
        for (const std::string& text : texts) {
            // A text without a translation would still begin with the prefix of its name.
            EXPECT_THAT(text, testing::Not(testing::StartsWith(kNeighbourTexts)));
            // Braces or a tab would mean that part of the raw text was left unreplaced.
            EXPECT_EQ(text.find_first_of("{}\t"), text.npos) << text;
        }
    }
}

}
