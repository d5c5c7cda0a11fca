/*
 * Raids the city where Anna lives in a simulated world and checks what is left of her wood and
 * which reports and letters arrive. A raid passes through the stages ComingToCity, InSuburb and
 * GoingBack, and then leaves the list of raids. Most tests use the fixture: beginRaid makes a raid
 * due, playUntil lets time pass up to a stage, and defend puts a legion beside the raiders while
 * they are in the suburb. Tests with several raids share one world, so they wait for an empty list
 * and end Anna's protection before the next round. The last test builds a world of its own and
 * only counts the raids over sixty days.
 */
#include "world/citizens/Raids.h"

#include "model/records/LegionCalls.h"
#include "model/records/MessageCalls.h"
#include "model/rules/Legions.h"
#include "model/rules/NeighbourTexts.h"
#include "model/rules/Reports.h"
#include "world/citizens/Population.h"
#include "world/citizens/Turn.h"
#include "world/tests/TwoFighters.h"
#include "world/war/CityAttacks.h"
#include "world/war/Legions.h"

#include <gmock/gmock.h>

#include <utility>

// Called directly by a test below, with a Turn that it builds itself, so that a single citizen
// acts at an exact moment.
void strikeBack(Turn& turn);

namespace {

/// Anna lives beyond the homeland, where raiders come.
struct RaidsTest : TwoFighters {
    int64_t annasCity = 0;
    // Halves and quarters of it (200 and 100) are exact doubles, so the tests can compare the wood
    // with EXPECT_EQ.
    static constexpr double kWood = 400;

    void SetUp() override
    {
        TwoFighters::SetUp();
        annasCity = listCities(world, kInnerEmpire).front();
        addHome(anna, annasCity, /*plot=*/5);
        Citizen& target = anna.citizen();
        target.rank = 60;
        weaken(target, annasCity);
        annasSlot().setCommodity(Commodities::Wood, kWood);
        world.simulatedCitizens.owed.clear();
    }
    // The result is a view of the city's data: SetUp calls setCommodity on a temporary one, and
    // later calls read that amount. Anna must have her home in the city before the first call, as
    // the pointer is dereferenced unchecked.
    ShardResources annasSlot() { return *world.city(annasCity)->shard.getUserShardResources(anna.userID); }
    std::vector<Raid>& raids() { return world.simulatedCitizens.raids; }
    // Needs a raid in the list and a legion that still exists, so call it only between beginRaid
    // and the end of the raid.
    const Legion& raidersLegion()
    {
        return *findLegion(*world.citizens.find(raids().front().raiderID), raids().front().legionID);
    }
    /// Lets time pass while Anna plays, until the raid has reached this stage. Returns how long it was.
    DateTime::Duration playUntil(RaidStages stage)
    {
        constexpr auto kLongest = 1h;
        // The condition has a side effect: each check marks Anna as just seen, so she counts as
        // playing during the whole wait.
        const auto isReached = [&] {
            world.updateLastSeen(anna.citizen());
            // Only the first raid is looked at, and its stage must match exactly. An empty list
            // never matches, so tests that wait for the end of a raid use tickUntil with their own
            // condition.
            return !raids().empty() && raids().front().stage == stage;
        };
        const auto time = tickUntil(world, isReached, kLongest);
        // A stage that isn't reached within the hour is reported here, but the test goes on with
        // the returned time.
        EXPECT_LT(time, kLongest);
        return time;
    }
    /// Leads a legion into Anna's city, beside the enemy. Returns the enemy's marker.
    EPtr defend(const Legion& enemy, Citizen& owner, int rank)
    {
        // The lines below work with legions.front(), whichever legion that is. Tests that call
        // this repeatedly clear the owner's legions first, so that the front one is the new one.
        enlist(owner, annasCity);
        trainLegion(owner, owner.legions.front(), rank);
        Shard& shard = world.city(annasCity)->shard;
        // The raiders must already have a marker in the city, because the pointer is dereferenced.
        // Its tile is where the owner's legion is led.
        const EPtr target = *findMarker(shard, enemy);
        leadIn(owner, owner.legions.front(), shard, tileOf(target), shard.findPlayer(owner.userID));
        return target;
    }
    EPtr defendWell(const Legion& enemy)
    {
        anna.citizen().coinBase = anna.citizen().imperialPointsBase = 1e6;
        return defend(enemy, anna.citizen(), /*rank=*/300);
    }
    /// Makes one of Anna's neighbours her friend.
    Citizen& addFriend()
    {
        // This is a swap, so a second call in the same test would put the homes back in their
        // former order.
        std::swap(anna.citizen().cityData[0], anna.citizen().cityData[1]);  // friends live in the player's first city
        inhabit(world, annasCity);
        // Whoever is last in the list of residents after inhabit becomes the friend.
        Citizen& neighbour = *world.citizens.find(world.places.at(annasCity).residents.back().userID);
        anna.citizen().companions.friendID = neighbour.userID;
        return neighbour;
    }
    /// Lets raiders set out for Anna's suburb.
    void beginRaid()
    {
        // A raid that is due now needs no waiting for days. When this method returns, the raid is
        // in the list, so raids().front() is valid.
        anna.citizen().nextRaid = world.now();
        playUntil(RaidStages::ComingToCity);
    }
};

// Nobody defends the city here, so the raid takes its full course: march, wait in the suburb,
// battle against the city, robbery and return.
TEST_F(RaidsTest, raidersCanBeSeenComingAndTheCityStrikesFirst)
{
    beginRaid();
    EXPECT_TRUE(raidersLegion().hostile);
    EXPECT_EQ(raidersLegion().destShard, annasCity);
    EXPECT_GE(playUntil(RaidStages::InSuburb), 12min) << "the march, and the time before the city";
    EXPECT_TRUE(annasSlot().isUnderAttack());
    EXPECT_FALSE(isOtherSidesTurn(world.city(annasCity)->shard, legionOf(anna), &raidersLegion()))
        << "Anna's legions may strike";
    // Being in the suburb costs nothing yet. The wood is taken only after the battle.
    EXPECT_EQ(annasSlot().getCommodity(Commodities::Wood), kWood);

    // In a running server the next step waits while another thread fights the battle.
    world.worlds.write([] {});  // saves the changes above
    world.worlds.worksInSteps = true;
    int timesWaited = 0;
    // Counts the requests that had to wait, which shows further down that the battle really ran
    // beside the world's own steps.
    world.worlds.onRequestWaits = [&] { ++timesWaited; };
    for (int cycles = 0; raids().front().stage == RaidStages::InSuburb; ++cycles) {
        // Rounds 0 to 31 may run, and the next one ends the test, so a raid that is stuck in the
        // suburb can't keep this loop going forever.
        ASSERT_LE(cycles, 31) << "five minutes";
        // A tick can leave work for several steps. The inner loop goes on until there is no next
        // step and no turn is due, and sleeps in between so that the other thread can get on with
        // the battle.
        world.tick();
        while (world.worlds.doNextStep() || world.isTurnDue()) std::this_thread::sleep_for(100us);
    }
    EXPECT_GT(timesWaited, 0);
    EXPECT_EQ(countReports(world, anna.userID, ReportTypes::Battle_Lose_DefenseAsBuilding_Vs_Legion), 1);
    world.worlds.worksInSteps = false;
    EXPECT_EQ(annasSlot().getCommodity(Commodities::Wood), kWood / 2) << "raiders take what players can take";
    EXPECT_FALSE(annasSlot().isUnderAttack());
    // Kept because the raid, and with it this ID, is gone from the list when the legion's return
    // is checked.
    const int64_t raiderID = raids().front().raiderID;
    tickUntil(world, [&] { return raids().empty(); });
    EXPECT_TRUE(world.citizens.find(raiderID)->legions.empty());
}

TEST_F(RaidsTest, whoBeatsTheRaidersKeepsEverything)
{
    beginRaid();
    playUntil(RaidStages::InSuburb);
    const EPtr target = defendWell(raidersLegion());
    const auto result = fight(anna, lock(anna, annasCity, tileOf(target), kLegionOnTile));
    ASSERT_TRUE(result.Success && result.attackerWins) << result.ErrorCode;
    EXPECT_FALSE(annasSlot().isUnderAttack()) << "the client tells that the attack is over";
    // The wood is compared only when the raiders are on their way back, so that a robbery after
    // their defeat would be noticed.
    playUntil(RaidStages::GoingBack);
    EXPECT_EQ(annasSlot().getCommodity(Commodities::Wood), kWood);
}

TEST_F(RaidsTest, aPlayerLearnsWhoHasBeatenTheRaiders)
{
    addHome(bruno, annasCity, /*plot=*/6);
    beginRaid();
    playUntil(RaidStages::InSuburb);
    // Read before the fight, while the raid surely is in the list.
    const std::string raider = world.citizens.read(raids().front().raiderID)->userName;
    // The same riches as in defendWell, which serves only Anna.
    bruno.citizen().coinBase = bruno.citizen().imperialPointsBase = 1e6;
    const EPtr target = defend(raidersLegion(), bruno.citizen(), /*rank=*/300);
    const auto result = fight(bruno, lock(bruno, annasCity, tileOf(target), kLegionOnTile));
    ASSERT_TRUE(result.Success && result.attackerWins) << result.ErrorCode;
    const Report report = newestReport(world, anna.userID);
    // The report goes to Anna, although Bruno fought: it names him as the other user and carries
    // the raider's name in its data.
    EXPECT_EQ(report.reportType, typeOf(MoreReportTypes::CityAttack_BeatenByFriend));
    EXPECT_EQ(report.otherUsername, "Bruno");
    EXPECT_EQ(report.dataString, raider);
}

/// Otherwise players would never meet a raider twice.
TEST_F(RaidsTest, aBeatenRaiderTakesRevengeOnce)
{
    // Beaten means that Anna's legion wins in the suburb, Repelled that the city's fort has to
    // hold without it, and Robbed that nothing is done against the raiders.
    enum class End { Beaten, Repelled, Robbed };
    // The rows depend on each other and must stay in this order. A raider beaten in the first row
    // returns in the second, and gives up after the second defeat, so the third row expects
    // somebody else. The last row follows a successful revenge: a new raider robs Anna and writes
    // nothing.
    const struct {
        End end;
        bool isRevenge;
        const char* occasion;  // of the raider's letter
    } cases[] = {{End::Beaten, false, "RaiderReturns"}, {End::Beaten, true, "RaiderGivesUp"},
                 {End::Beaten, false, "RaiderReturns"}, {End::Repelled, true, "RaiderGivesUp"},
                 {End::Beaten, false, "RaiderReturns"}, {End::Robbed, true, "RaiderAvenged"},
                 {End::Robbed, false, nullptr}};
    int64_t raiderID = 0;
    for (const auto& [end, isRevenge, occasion] : cases) {
        // The building's ID is needed below to find its fort when the raiders are to be repelled.
        const int forumID = weaken(anna.citizen(), annasCity).buildingID;
        beginRaid();
        // The exchange returns the raider of the round before and stores the present one. They are
        // equal only in a revenge. The first round compares with 0, which expects a stranger.
        EXPECT_EQ(std::exchange(raiderID, raids().front().raiderID) == raids().front().raiderID, isRevenge);
        playUntil(RaidStages::InSuburb);
        // Removes the legion of an earlier round. Otherwise it could defend Anna in the rounds
        // where she should be repelling or robbed without it, and defend might pick it instead of
        // the new one.
        anna.citizen().legions.clear();
        if (end == End::Beaten) {
            const EPtr target = defendWell(raidersLegion());
            ASSERT_TRUE(fight(anna, lock(anna, annasCity, tileOf(target), kLegionOnTile)).attackerWins);
        }
        if (end == End::Repelled)
            battle::findFort(anna.citizen(), annasCity, forumID)->setupData =
                battle::writeFortPlan(fortPlanOf(anna.citizen()));
        // Whatever is found after this raid was therefore written from here on.
        world.letters.removeAll(anna.userID);
        playUntil(RaidStages::GoingBack);
        skipTime(world, 23h);  // the legion is at home on the next evening
        tickUntil(world, [&] { return raids().empty(); });
        const auto letters = world.letters.newest(anna.userID, /*count=*/1);
        ASSERT_EQ(letters.size(), occasion ? 1u : 0u);
        // A loop rather than front(), because without a letter the occasion is null and must not
        // reach neighbourText.
        for (const MailItem& letter : letters) EXPECT_THAT(letter.body, testing::StartsWith(neighbourText(occasion)));
        // Ends the protection that Anna may have after this raid, so that it can't keep the next
        // raiders away.
        anna.citizen().safeUntil = anna.citizen().raidedUntil = {};
    }
}

TEST_F(RaidsTest, aFriendStrikesRaidersWhomNobodyElseHasBeaten)
{
    Citizen& neighbour = addFriend();
    // The wood isn't refilled between the rows: 400 stay after the friend's victory, 200 after he
    // came too late, and 100 after he lost.
    const struct {
        int friendsRank;
        DateTime::Duration rest;  // of the friend before this raid
        double wood;              // that Anna keeps
        const char* occasion;
    } cases[] = {
        {300, 0h, kWood, "FriendWon"}, {300, 24h, kWood / 2, "FriendLate"}, {1, 14 * 24h, kWood / 4, "FriendLost"}};
    for (const auto& [friendsRank, rest, wood, occasion] : cases) {
        // Moves the friend's last strike into the past instead of letting days go by. The time
        // that the earlier rows took is added to this rest.
        anna.citizen().companions.friendStruck -= rest;
        anna.citizen().companions.lastLetter = world.now();  // about something else
        beginRaid();
        playUntil(RaidStages::InSuburb);
        neighbour.legions.clear();
        // This only places the friend's legion beside the raiders. No fight is called, so the
        // strike has to come from the simulation itself.
        defend(raidersLegion(), neighbour, friendsRank);
        playUntil(RaidStages::GoingBack);
        EXPECT_EQ(annasSlot().getCommodity(Commodities::Wood), wood);
        const auto letters = world.letters.newest(anna.userID, /*count=*/1);
        ASSERT_EQ(letters.size(), 1u);
        EXPECT_EQ(letters.front().senderUserID, neighbour.userID);
        EXPECT_THAT(letters.front().body, testing::StartsWith(neighbourText(occasion)));
        // The next round reads raids().front(), which must not be this raid any more.
        tickUntil(world, [&] { return raids().empty(); });
        anna.citizen().safeUntil = anna.citizen().raidedUntil = {};
    }
}

/// The friend's carriers can't fill a store in another city.
TEST_F(RaidsTest, aFriendComfortsOnlyAfterRobberiesInTheOwnCity)
{
    // Only simulated citizens are found by readSimulated, so the search passes over the players
    // among the residents.
    const auto isNeighbour = [&](const ShardOccupancyData& other) {
        return world.citizens.readSimulated(other.userID);
    };
    // The friend lives in the city shardID, whereas the raid strikes annasCity.
    anna.citizen().companions.friendID = findWhere(world.places.at(shardID).residents, isNeighbour)->userID;
    beginRaid();
    playUntil(RaidStages::GoingBack);
    // Without a real robbery the next check would prove nothing.
    EXPECT_LT(annasSlot().getCommodity(Commodities::Wood), kWood);
    EXPECT_EQ(anna.citizen().companions.friendHelpsUntil, DateTime());
}

TEST_F(RaidsTest, aFriendAnswersCallsForHelp)
{
    const Citizen& neighbour = addFriend();
    /// Writes to the friend in the chat and a letter. Returns whether the answers are texts about these occasions.
    const auto areAnswers = [&](const std::string& inChat, const std::string& byLetter) {
        EXPECT_TRUE(anna.call(SendShardChatParams{.thisShardID = annasCity, .body = "Can you come?"}).Success);
        const SendMailParams letter{.recipients = {{neighbour.userName}}, .title = "Help", .body = "Can you come?"};
        EXPECT_TRUE(anna.call(letter).Success);
        tick(world, 3min);
        // Only the latest line counts. If the friend stays silent, it can be Anna's own question,
        // and the comparison of the IDs fails.
        const ChatEntry line = world.letters.listChat(annasCity, /*lastID=*/0, /*count=*/1).front();
        return line.userID == neighbour.userID && line.message.starts_with(neighbourText(inChat)) &&
               world.letters.newest(anna.userID, /*count=*/1).front().body.starts_with(neighbourText(byLetter));
    };
    EXPECT_TRUE(areAnswers("AnswerOfFriend", "LetterToFriend"));
    beginRaid();
    playUntil(RaidStages::InSuburb);
    EXPECT_TRUE(areAnswers("AnswerRaid", "LetterInRaid")) << "although the friend has answered today";
    // The lambda joins its checks with &&, so a single missing answer, in the chat or by letter,
    // is enough for false.
    EXPECT_FALSE(areAnswers("AnswerRaid", "LetterInRaid")) << "once is enough";
}

TEST_F(RaidsTest, aStrongGuardSendsRaidersBack)
{
    bruno.citizen().rank = 60;
    // In the first round Anna's own legion guards the city, in the second one Bruno's. Clearing
    // Anna's legions in each round leaves Bruno's without her help.
    for (Visitor* guard : {&anna, &bruno}) {
        world.updateLastSeen(bruno.citizen());
        anna.citizen().legions.clear();
        enlist(guard->citizen(), shardID);
        standBefore(*guard, annasCity, /*hostile=*/false);
        trainLegion(guard->citizen(), legionOf(*guard), 300);
        beginRaid();
        // The stage InSuburb isn't awaited, since raiders who are beaten before the city turn back
        // without reaching it.
        playUntil(RaidStages::GoingBack);
        const std::string raider = world.citizens.read(raids().front().raiderID)->userName;
        EXPECT_EQ(countReports(world, guard->userID, ReportTypes::Battle_Win_Defense_Vs_Legion), 1);
        const Report report = newestReport(world, anna.userID);
        // Compares two truths: the report must be of this type when Bruno was the guard, and must
        // not be when Anna was.
        EXPECT_EQ(report.reportType == typeOf(MoreReportTypes::CityAttack_BeatenByFriend), guard == &bruno);
        EXPECT_EQ(report.otherUsername, guard == &bruno ? "Bruno" : raider);
        tickUntil(world, [&] { return raids().empty(); });
    }
}

/// In Rome their legions are stronger than most raiders, who would often turn back without a word.
TEST_F(RaidsTest, neighboursWhoComeHomeDontBarTheWay)
{
    Citizen& neighbour = addFriend();
    neighbour.legions.clear();
    Legion& legion = enlist(neighbour, annasCity);
    trainLegion(neighbour, legion, 300);
    // The raiders set out first, and then the strong legion appears before the city. Its rank of
    // 300 equals that of the guards who send raiders back in the test above, yet these raiders
    // must get through.
    beginRaid();
    ::standBefore(legion, annasCity, world.now());
    playUntil(RaidStages::InSuburb);
}

TEST_F(RaidsTest, anAbsenceOfTheServerTakesNoTimeFromTheDefence)
{
    beginRaid();
    for (const RaidStages stage : {RaidStages::InSuburb, RaidStages::GoingBack}) {
        tick(world, 1min);
        skipTime(world, 23h);
        // 23 hours without a server are longer than either wait, so a raid that counted them would
        // already be in the next stage. At least three minutes must still be left after the
        // return.
        EXPECT_NE(raids().front().stage, stage);
        EXPECT_GE(playUntil(stage), 3min);
    }
}

/// Anna's legion acts as that of a simulated citizen whom Bruno attacks.
TEST_F(RaidsTest, simulatedCitizensStrikeBackWhenTheAttackersTurnIsOver)
{
    raidForWood(bruno, annasCity, anna.citizen());
    defendWell(legionOf(bruno));
    std::swap(anna.citizen().cityData[0], anna.citizen().cityData[1]);  // simulated citizens have a single home
    CallTable calls(world);
    // Each call lets Anna act once and returns the total of Bruno's lost defences so far, not only
    // the new ones. A new Turn is built each time, after the clock has moved.
    const auto countLostBattles = [&] {
        Turn turn(world, calls, anna.citizen(), /*isPeaceful=*/false);
        strikeBack(turn);
        return countReports(world, bruno.userID, ReportTypes::Battle_Lose_Defense_Vs_Legion);
    };
    EXPECT_EQ(countLostBattles(), 0) << "it is Bruno's turn";
    // After a full turn the other side may act, so the same call that did nothing before now leads
    // to a battle.
    world.pass(durationOfTurn(world));
    EXPECT_EQ(countLostBattles(), 1);
}

/// A player lives beyond the homeland and plays for an hour each evening, or once a week.
struct RaidersTest : testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(DaysBetweenVisits, RaidersTest, testing::Values(1, 7));

TEST_P(RaidersTest, comeEveryOneToTwoWeeksAndAreAMatch)
{
    World world{std::make_unique<Database>(), loadEmpire(), kStart};
    Citizen& player = addPlayerWithoutHome(world, "Anna", /*accountID=*/1);
    player.rank = 60;
    player.cityData[0].thisShardID = listCities(world, kInnerEmpire).front();
    player.safeUntil = world.now() + kPeaceAfterMove;
    std::vector<Raid>& raids = world.simulatedCitizens.raids;
    // Day 0 is the day of the move, so the first raid is measured from there like the later ones
    // from their predecessors.
    int lastDay = 0;
    int64_t lastRaider = 0;
    int numRaids = 0;
    for (int day = 0; day < 60; day += GetParam()) {
        // The rank grows by one every two days, from 60 on day 0 to 89 on day 59, so the raiders
        // have to keep up with the player.
        player.rank = 60 + day / 2;
        player.movedIn = world.now();  // into further suburbs, which doesn't protect this one
        world.catchUp(kStart + day * 24h);
        // Twelve pauses of five minutes make the hour of play.
        for (int pause = 0; pause < 12; ++pause) {
            world.updateLastSeen(player);
            world.clock.reschedule(player);
            world.clock.run(player, world.now());
            if (!raids.empty()) {
                ++numRaids;
                EXPECT_GE(day - lastDay, 6) << "the first week after the move is peaceful, too";
                // Raids are noticed only during visits, so the limit of 14 days grows by the days
                // between them: 15 for daily visits, 21 for weekly ones.
                EXPECT_LE(day - lastDay, 14 + GetParam());
                lastDay = day;
                EXPECT_NE(std::exchange(lastRaider, raids.front().raiderID), raids.front().raiderID);
                // Whole numbers avoid rounding: for a player of rank 60 the limit is 360, so a
                // raider of rank 72 passes (360) and one of rank 73 doesn't (365).
                EXPECT_LE(world.citizens.read(lastRaider)->rank * 5, player.rank * 6) << "a fifth above the player's";
                // The raid is only counted, not played. Without this the next pause would count it
                // again.
                raids.clear();
            }
            world.pass(5min);
        }
    }
    EXPECT_GE(numRaids, 3);
}

}
