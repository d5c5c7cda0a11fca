/*
 * Plays out the politics of a city in a simulated world: evictions, offices and elections, Senate
 * seats and tribute, the city's glory, and what the neighbours write. Helpers in a common fixture
 * put residents, services, donations and friendships straight into the world's data. A test then
 * acts as the player Anna through `decide` or `anna.call`, moves time on with `tick`, `tickUntil`,
 * `skipTime` or the world's clock, and reads the outcome from slots, reports or chat. The order of
 * steps within a test matters, because later ones build on the state that earlier ones left
 * behind.
 */
#include "loc/NeighbourTexts.h"
#include "loc/tests/LoadTexts.h"
#include "model/actions/TributeHall.h"
#include "model/city/CityHistory.h"
#include "model/city/Glory.h"
#include "model/politics/SenateStructure.h"
#include "model/politics/Senator.h"
#include "model/records/MessageCalls.h"
#include "model/records/ProgressCalls.h"
#include "model/records/TradeCalls.h"
#include "model/rules/Buildings.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/GameSettings.h"
#include "model/rules/GloryRules.h"
#include "model/rules/NeighbourTexts.h"
#include "model/rules/Reports.h"
#include "model/rules/ShardIdentifier.h"
#include "world/homes/Evictions.h"
#include "world/homes/LostCity.h"
#include "world/politics/GloryOfCities.h"
#include "world/politics/Membership.h"
#include "world/politics/Merits.h"
#include "world/politics/Senate.h"
#include "world/tests/CityLeader.h"

#include <gmock/gmock.h>

#include <algorithm>

using testing::StartsWith;
using enum CityLeaderActions;

namespace {

// GoogleTest builds a new fixture for each test, so nothing that these helpers change carries over
// to the next one.
struct CouncilTest : CityLeader {
    // Collects the IDs in the order of the slots. The list is a snapshot: it still names residents
    // who leave later and misses those who join, so tests call this again after such changes.
    std::vector<int64_t> otherResidents()
    {
        std::vector<int64_t> residents;
        for (const ShardResources& slot : city().getResidents())
            if (slot.SR8_UserID() != anna.userID) residents.push_back(slot.SR8_UserID());
        return residents;
    }
    /// Lets Anna win more places for a city than others can make up for by donations.
    void serve(int64_t cityShardID)
    {
        // The city needn't be Anna's home. One test passes a foreign city to check that service
        // there doesn't impress her neighbours.
        for (int place = 0; place < 12; ++place) recordService(world, citizen(), cityShardID);
    }
    /// Adds Bruno, who has given more to the city than Anna, and returns the ID.
    int64_t addDonor()
    {
        const int64_t brunosID = world.addPlayer("Bruno").userID;
        // Both donations go to the same building, so that only the goods differ. Anna gives 200 +
        // 600 = 800 units and Bruno 500, so a comparison by mere quantity would put Anna first.
        constexpr int kAnyBuilding = 20;
        addDonationHistory(city(), anna.userID, kAnyBuilding, {{Commodities::Marble, 200}, {Commodities::Wood, 600}});
        addDonationHistory(city(), brunosID, kAnyBuilding, {{Commodities::Marble, 500}});  // worth more
        return brunosID;
    }
    /// Makes the first neighbour who still plays Anna's friend, and the last one Bruno's. Returns them in the order in
    /// which they vote.
    std::vector<int64_t> chooseFriends(int64_t brunosID)
    {
        tick(world, kEverybodysTurn);  // after that, those who don't play any more have left
        std::vector<int64_t> neighbours = otherResidents();
        std::erase_if(neighbours, [&](int64_t userID) { return hasLeft(*world.citizens.find(userID)); });
        // Bruno is a resident like the others, and would otherwise be able to become his own
        // friend or Anna's.
        std::erase(neighbours, brunosID);
        // The list mustn't be empty here. With three neighbours, the first favours Anna and the
        // last Bruno, which leaves the one in the middle to decide on merits.
        citizen().companions.friendID = neighbours.front();
        world.citizens.find(brunosID)->companions.friendID = neighbours.back();
        return neighbours;
    }
    /// Returns the glory of Anna's city after a night, if it was `glory` before.
    int gloryAfterNight(int glory)
    {
        // This is a reference to the place in the world, so the value returned below includes what
        // `giveGloryOfDay` has added.
        Place& home = world.places.at(world.firstShardID());
        home.glory = glory;
        giveGloryOfDay(world);
        return home.glory;
    }
    /// Nobody has votes yet, and everybody has ten to give.
    void beginElection()
    {
        // `ShardResources` is a view of the city's data: setting votes through this copy changes
        // the city itself, and `slotOf` sees it.
        for (ShardResources slot : city().getResidents()) {
            slot.set_SR2_CurrentVotes(0);
            slot.set_SR2_VotesToCast(10);
        }
    }
};

// Follows an eviction from Anna's first vote until the resident has lost the city. The test moves
// the end of the notice to the present instead of waiting for it.
TEST_F(CouncilTest, threeVotesEvictAResident)
{
    const std::vector<int64_t> residents = otherResidents();
    // The result is dereferenced at once, so the initial city has to include a resident whose last
    // activity time is 0.
    const int64_t target =
        *findWhere(residents, [this](int64_t resident) { return slotOf(resident).SR5_LastActivityTime() == 0; });
    // Deputies are the ones who can add their votes to Anna's. Those who already hold the office
    // are skipped.
    for (const int64_t resident : residents)
        if (resident != target && !slotOf(resident).isDeputy()) decide(AppointDeputy, resident);
    const CityLeaderAction_ReturnData vote = decide(StartKickUnwanted, target);
    ASSERT_TRUE(vote.Success);
    EXPECT_EQ(vote.timer, 0) << "one vote isn't enough";
    EXPECT_EQ(vote.evictors->size(), 4u) << "each reply has room for all votes";
    // The hour is only an upper limit. The check after the wait is what fails if the timer hasn't
    // started by then, and it also insists on a positive value.
    tickUntil(
        world, [&] { return slotOf(target).SR5_EvictionTimer() != 0; }, 1h);
    EXPECT_GT(slotOf(target).SR5_EvictionTimer(), 0) << "the deputies support the eviction";
    EXPECT_EQ(world.citizens.read(target)->cityData[0].evictionNoticeReason, EvictionReasons::Eviction);

    Citizen& citizen = *world.citizens.find(target);
    // Writes the notice time directly, so the clock has to reschedule the citizen before it runs
    // up to the present. The resident must still have a slot in the city when this is called.
    const auto carryOutEviction = [&](bool isAttacked) {
        slotOf(target).set_SR5_Under_Attack_Timeout(isAttacked ? 1 : 0);  // 0 = without an attack
        citizen.cityData[0].evictionNoticeTime = world.now();
        world.clock.reschedule(citizen);
        world.clock.run(citizen, world.now());
    };
    // The case with an attack has to come first, since the second call takes the resident out of
    // the city.
    carryOutEviction(/*isAttacked=*/true);
    ASSERT_TRUE(city().isHomeOf(target)) << "an attack on the resident comes first";
    carryOutEviction(/*isAttacked=*/false);
    EXPECT_FALSE(city().isHomeOf(target));
    EXPECT_EQ(citizen.cityData[0].lostReason, CityLostReasons::Evicted);
    EXPECT_EQ(citizen.cityData[0].evictionNoticeTime, DateTime()) << "the notice doesn't apply to the next city";
    EXPECT_TRUE(anna.citizen().hasNewReports);
}

// An eviction doesn't end the moment Anna changes her mind. Her vote goes at once, but the timer
// runs on until the deputies have withdrawn theirs as well.
TEST_F(CouncilTest, thePlayerWhoWantedAnEvictionCanStopIt)
{
    const std::vector<int64_t> residents = otherResidents();
    const int64_t* target = findWhere(residents, [this](int64_t resident) { return !slotOf(resident).isDeputy(); });
    ASSERT_TRUE(target);
    for (const int64_t resident : residents)
        if (resident != *target && !slotOf(resident).isDeputy()) decide(AppointDeputy, resident);
    const auto countVotes = [&] { return getEvicterUserIDs(city(), slotOf(*target)).size(); };
    ASSERT_TRUE(decide(StartKickUnwanted, *target).Success);
    // Waits for all four votes and not just for the timer, which may start earlier. Anna's
    // withdrawal then leaves 4 - 1 = 3 votes, which still suffice for an eviction.
    tickUntil(
        world, [&] { return countVotes() == 4; }, 1h);
    ASSERT_EQ(countVotes(), 4u);
    EXPECT_GT(decide(CancelKickUnwanted, *target).timer, 0) << "the deputies' votes are enough";
    tickUntil(
        world, [&] { return countVotes() == 0; }, 1h);
    EXPECT_EQ(countVotes(), 0u) << "the simulated deputies follow Anna";
    EXPECT_EQ(slotOf(*target).SR5_EvictionTimer(), 0);
}

// Keeps one vote against Bruno open for several days while his rank and the services of both
// players change, and counts after each change who supports Anna.
TEST_F(CouncilTest, neighboursOnlyHelpToEvictAPlayerWhoDoesLessForTheCity)
{
    const int64_t brunosID = world.addPlayer("Bruno").userID;
    Citizen& bruno = *world.citizens.find(brunosID);
    // Bruno is marked as seen before every round, so that the days which pass in this test don't
    // make him look absent.
    const auto votesAfterADay = [&] {
        world.updateLastSeen(bruno);
        tick(world, kEverybodysTurn);
        return getEvicterUserIDs(city(), slotOf(brunosID)).size();
    };
    votesAfterADay();  // the leader's neighbours are deputies now, or have left
    for (const int64_t resident : otherResidents())
        if (resident != brunosID && !hasLeft(*world.citizens.read(resident))) decide(AppointDeputy, resident);
    // The numbers below depend on this council of four: Anna and three neighbours, one of whom is
    // Bruno's friend.
    ASSERT_EQ(getCityCouncillors(city()).size(), 4u);
    ASSERT_TRUE(decide(StartKickUnwanted, brunosID).Success);
    // The conditions are tried one after the other: a high rank while nobody has served the city,
    // then Anna's service with Bruno at a low rank, then her service with Bruno at a high rank.
    // The single vote in the first two rounds is Anna's own.
    bruno.rank = 41;
    EXPECT_EQ(votesAfterADay(), 1u) << "nobody has done anything";
    serve(world.firstShardID());
    bruno.rank = 5;
    EXPECT_EQ(votesAfterADay(), 1u) << "newcomers are safe";
    bruno.rank = 41;
    // Anna and two of the three neighbours make 1 + 2 = 3 votes, which is enough to start the
    // timer.
    EXPECT_EQ(votesAfterADay(), 3u) << "all but Bruno's friend";
    EXPECT_GT(slotOf(brunosID).SR5_EvictionTimer(), 0);
    // Thirty places outdo the twelve that `serve` recorded for Anna. The two neighbours take their
    // votes back, and with one vote left the timer returns to 0.
    for (int place = 0; place < 30; ++place) recordService(world, bruno, world.firstShardID());
    EXPECT_EQ(votesAfterADay(), 1u) << "Bruno has done more now";
    EXPECT_EQ(slotOf(brunosID).SR5_EvictionTimer(), 0);
}

// One neighbour is Anna's friend and one is Bruno's, so the third decides. That vote goes to Bruno
// for his donations until Anna has served her own city, which turns 10 to 20 into 20 to 10.
TEST_F(CouncilTest, neighboursElectWhoDoesMostForTheCity)
{
    const int64_t brunosID = addDonor();
    // Returns the votes of the three neighbours who still play: ten each.
    const auto elect = [&] {
        // Clears the votes of the round before, so that each result stands for itself.
        beginElection();
        const auto votes = [&] {
            return std::pair<int, int>(slotOf(anna.userID).SR2_CurrentVotes(), slotOf(brunosID).SR2_CurrentVotes());
        };
        // Three neighbours with ten votes each make 30, so this sum means that the last of them
        // has voted.
        tickUntil(
            world, [&] { return votes().first + votes().second >= 30; }, 1h);
        return votes();
    };
    EXPECT_EQ(elect(), std::pair(10, 20)) << "one is Anna's friend";
    serve(findForeignCity(world));
    EXPECT_EQ(elect(), std::pair(10, 20)) << "Anna has won places for another city";
    serve(world.firstShardID());
    EXPECT_EQ(elect(), std::pair(20, 10)) << "also places and glory count, except for Bruno's friend";
}

/// Otherwise Anna would lose the office and win it back with her own votes every evening.
TEST_F(CouncilTest, neighboursOnlyGiveTheOfficeToOthersByAClearLead)
{
    const int64_t brunosID = addDonor();
    chooseFriends(brunosID);
    makeLeader(city(), slotOf(anna.userID));
    // Suppose one neighbour votes for Anna and two for Bruno. Ten votes each would give 210 to
    // 215, a lead of 5 that mustn't cost Anna the office; sixty each would give 260 to 315, which
    // is clear enough. The cases have to run in this order, because the second starts with Anna
    // still in office.
    for (const auto& [votesOfEach, leaderID] : {std::pair(10, anna.userID), {60, brunosID}}) {
        for (ShardResources slot : city().getAllActiveShardResources()) slot.set_SR2_VotesToCast(int16_t(votesOfEach));
        slotOf(anna.userID).set_SR2_CurrentVotes(200);
        slotOf(brunosID).set_SR2_CurrentVotes(195);
        tick(world, kEverybodysTurn);
        EXPECT_EQ(getCityLeader(city())->SR8_UserID(), leaderID) << votesOfEach;
    }
}

/// Missed votes are cast one after the other, so that Anna leads the city for a moment.
TEST_F(CouncilTest, votesMissedInAnAbsenceOnlyReportTheirOutcome)
{
    const int64_t brunosID = addDonor();
    chooseFriends(brunosID);
    makeLeader(city(), slotOf(brunosID));
    // Records Bruno as the leader before the voting starts. Otherwise the change made by hand
    // above could be mistaken for a result of the election.
    updateCityLeader(world, world.firstShardID());
    beginElection();
    skipTime(world, 2h);
    EXPECT_GE(slotOf(anna.userID).SR2_CurrentVotes(), 10) << "a friend votes for Anna";
    // The three neighbours take the count from 10:0 for Anna through 10:10 to 10:20, so Bruno is
    // back in office at the end. The next check makes sure that Anna's short lead wasn't reported
    // to her.
    EXPECT_TRUE(slotOf(brunosID).SR1_Status_IsLeader());
    EXPECT_EQ(countReports(world, anna.userID, typeOf(MoreReportTypes::City_OfficeGained)), 0);
}

/// The rival, who is the second to vote, mustn't congratulate Anna on an office that she loses with the third vote.
TEST_F(CouncilTest, neighboursSpeakAboutAnElectionAfterTheMissedVotes)
{
    const int64_t brunosID = addDonor();
    const std::vector<int64_t> neighbours = chooseFriends(brunosID);
    // `chooseFriends` returns the neighbours in the order in which they vote, so index 1 is the
    // second voter, who speaks up while Anna is still ahead.
    citizen().companions.rivalID = neighbours[1];
    // Removes what the neighbours said before, so that the chat read at the end can only contain
    // their lines from after this point.
    for (const int64_t userID : neighbours) world.letters.removeChatOf(userID);
    beginElection();
    world.updateLastSeen(citizen());
    skipTime(world, 2 * 24h);
    // Has to hold before the chat is read: congratulating Anna would be wrong only if she has lost
    // the election.
    ASSERT_TRUE(slotOf(brunosID).SR1_Status_IsLeader());
    for (const ChatEntry& line : world.letters.listChat(world.firstShardID(), /*lastID=*/0, /*count=*/9))
        EXPECT_THAT(line.message, testing::Not(testing::StartsWith(neighbourText("RivalOutvoted"))));
}

/// The others elect who does most for the city, but not a leader who has just voted for somebody else to take over.
TEST_F(CouncilTest, aLeaderCanChooseTheSuccessor)
{
    const int64_t brunosID = world.addPlayer("Bruno").userID;
    slotOf(brunosID).set_SR2_CurrentVotes(1000);  // as many as Anna has
    // This gives the neighbours a reason to prefer Anna. Her ten votes put Bruno at 1010 to 1000,
    // and three neighbours with ten votes each could easily reverse that if they went by merit
    // alone.
    serve(world.firstShardID());
    for (ShardResources slot : city().getResidents()) slot.set_SR2_VotesToCast(10);
    const CastCityVoteParams vote{
        .thisShardID = world.firstShardID(), .slotID = slotOf(brunosID).ID, .targetUserID = brunosID};
    ASSERT_TRUE(anna.call(vote).targetIsNowLeader);
    // Waits for something that mustn't happen. When the test succeeds, the full hour passes and
    // the neighbours have had time to vote.
    tickUntil(
        world, [&] { return !slotOf(brunosID).SR1_Status_IsLeader(); }, 1h);
    EXPECT_TRUE(slotOf(brunosID).SR1_Status_IsLeader());
}

/// Otherwise a princeps who resigns would soon lose the city, too.
TEST_F(CouncilTest, aResignationElsewhereLeavesTheLeaderInOffice)
{
    serve(world.firstShardID());
    // With a single vote, Anna would lose the office as soon as a neighbour gave ten votes to
    // somebody else.
    slotOf(anna.userID).set_SR2_CurrentVotes(1);
    for (ShardResources slot : city().getResidents()) slot.set_SR2_VotesToCast(10);
    const CreateAllianceParams foundation{.allianceName = "Friends of Vesta"};
    ASSERT_TRUE(anna.call(foundation).Success);
    const int32_t allianceID = world.alliances.allianceOf(anna.userID)->AllianceID;
    // Gives the alliance a second member, so that it doesn't consist of Anna alone when she stands
    // down.
    setAlliance(world, *world.citizens.find(otherResidents().front()), allianceID);
    const AllianceMemberStatusChangeParams resignation{.allianceID = allianceID,
                                                       .status = AllianceHouseActions::StandDownAsPrinceps};
    ASSERT_TRUE(anna.call(resignation).Success);
    // As above, success means that the whole hour passes without a change of leader.
    tickUntil(
        world, [&] { return !slotOf(anna.userID).SR1_Status_IsLeader(); }, 1h);
    EXPECT_TRUE(slotOf(anna.userID).SR1_Status_IsLeader());
}

// Takes Bruno through the offices of deputy and leader and then through a notice of eviction. Only
// the newest report is looked at, so each check has to come before the next decision that concerns
// the same player.
TEST_F(CouncilTest, reportsDecisionsToTheResidentConcerned)
{
    using enum ReportTypes;
    using enum MoreReportTypes;
    const int64_t brunosID = world.addPlayer("Bruno").userID;
    ASSERT_TRUE(city().isHomeOf(brunosID));
    const auto lastReportOf = [&](int64_t userID) { return newestReport(world, userID).reportType; };
    // Starts without deputies, so that Bruno's appointment doesn't depend on how many there
    // already are.
    for (const int64_t resident : otherResidents())
        if (slotOf(resident).isDeputy()) decide(RemoveDeputy, resident);
    ASSERT_TRUE(decide(AppointDeputy, brunosID).Success);
    EXPECT_EQ(lastReportOf(brunosID), typeOf(City_OfficeGained));
    ASSERT_TRUE(decide(RemoveDeputy, brunosID).Success);
    EXPECT_EQ(lastReportOf(brunosID), typeOf(City_OfficeLost));

    updateCityLeader(world, world.firstShardID());  // records that Anna leads the city
    makeLeader(city(), slotOf(brunosID));
    // Compares the leader with the one recorded two lines before. Finding Bruno instead of Anna,
    // it reports a gain to him and a loss to her.
    updateCityLeader(world, world.firstShardID());
    EXPECT_EQ(lastReportOf(brunosID), typeOf(City_OfficeGained));
    EXPECT_EQ(lastReportOf(anna.userID), typeOf(City_OfficeLost));

    Citizen& citizen = *world.citizens.find(brunosID);
    // The notice is entered without a vote behind it and is due at once. With no supporter to be
    // found, `carryOutEvictions` cancels it and tells Bruno so.
    citizen.cityData[0].evictionNoticeReason = EvictionReasons::Eviction;
    citizen.cityData[0].evictionNoticeTime = world.now();
    carryOutEvictions(world, citizen);
    EXPECT_EQ(lastReportOf(brunosID), Eviction_Cancelled_Target) << "no officer supports it any more";
}

// Income that has built up at the rate of the old seat must be credited before the lower rate
// applies, although Anna only learns of the move from the Senate's news.
TEST_F(CouncilTest, anAbsentSenatorKeepsTheIncomeOfALostSeat)
{
    Senate& senate = world.senate;
    Citizen& senator = citizen();
    const int64_t rivalID = otherResidents().front();
    const int annasSeat = SenateStructure::generateNodeID(12, 10);
    senate.takeSeat(rivalID, SenateStructure::generateNodeID(12, SenateStructure::kLastRow));
    senate.takeSeat(anna.userID, annasSeat);
    // Copies the income of the seat to the citizen. It has to happen after `takeSeat` and before
    // the income is read.
    copyFromSenate(senate, senator, /*currentEpoch=*/1);
    const double income = senator.senateImperialPointsCap;  // of a day
    // Twelve hours are open at the old rate, so half of a day's income is due.
    senator.pointsSince = world.now() - 12h;
    senate.takeSeat(rivalID, annasSeat);
    senate.news.push_back({ReportTypes::Senate_Moved, anna.userID, rivalID});
    spreadSenateNews(world);
    // The new rate must be less than half the old one. Twelve hours at that rate would bring less
    // than a quarter of the old daily income, so the next check can tell which rate was used.
    EXPECT_LT(senator.senateImperialPointsCap, income / 2);
    EXPECT_NEAR(senator.senateImperialPointsBase, income / 2, 1);
}

TEST_F(CouncilTest, tributeOnlyArrivesWhereThePlayerLives)
{
    const TributeHall_CollectCommodityParams request{.thisShardID = world.places.places.front().shardID, .slot = 1};
    // The test takes the first place on the map as a foreign one. If it were Anna's home, the
    // request wouldn't be about a wrong city at all.
    ASSERT_NE(request.thisShardID, world.firstShardID());
    EXPECT_EQ(anna.call(request).ErrorCode, toInt(ErrorCodes::ERROR_CODE_GENERIC_USER_NOT_IN_SHARD));
}

// The second vote of a day is refused as a repeat, and the first vote of the next day has to
// succeed again.
TEST_F(CouncilTest, aVoteForTributeEndsWithItsDay)
{
    const TributeHall_CastVoteParams vote{.slot = kThirdShelf, .commodity = Commodities::Wood};
    const int seat = SenateStructure::generateNodeID(12, SenateStructure::kLastRow);
    for (const char* day : {"the first", "the second"}) {
        world.senate.takeSeat(anna.userID, seat);
        EXPECT_TRUE(anna.call(vote).Success) << day;
        EXPECT_FALSE(anna.call(vote).Success) << day;
        // Anna holds no seat when the hall is restocked, so her vote has to be forgotten even
        // though she isn't a senator at that time. If it were kept, the first vote of the second
        // day would fail.
        world.senate.leave(anna.userID);  // displaced before midnight
        restockTributeHall(world);
    }
}

// An eviction also means the loss of a city, which has a report of its own. The resident should
// get the specific report and not the general one on top.
TEST_F(CouncilTest, reportsAnEvictionOnce)
{
    citizen().cityData[0].evictionNoticeReason = EvictionReasons::Inactivity;
    citizen().cityData[0].evictionNoticeTime = world.now();
    carryOutEvictions(world, citizen());
    EXPECT_LT(homeOf(citizen()), 1);
    EXPECT_EQ(countReports(world, anna.userID, ReportTypes::Eviction_Evicted_Target), 1);
    EXPECT_EQ(countReports(world, anna.userID, ReportTypes::CityLost), 0);
}

TEST_F(CouncilTest, anOwnedStrongholdBringsGloryInEachState)
{
    world.tick();
    Place& stronghold = *findWhere(world.places.places, [](const Place& place) {
        return ShardIdentifier::isBarbarianStrongholdShard(place.shardID);
    });
    // The glory without the stronghold is the baseline. Each night below starts from 0 as well, so
    // the difference is what the stronghold brings.
    const int cityGlory = gloryAfterNight(0);
    stronghold.ownerShardID = world.firstShardID();
    const auto region = ProvinceZones(world.map.levelOf(stronghold.shardID));
    const auto strongholdGlory = [&](strongholdState state) {
        return GetGloryPerDayFromShardTypeAndLevel(ShardIdentifier::getType(stronghold.shardID), region, 0, state);
    };
    using enum strongholdState;
    // If this were 0, the comparisons below would hold even if the stronghold brought nothing.
    ASSERT_GT(strongholdGlory(lawless), 0);
    stronghold.state = none;  // means lawless
    EXPECT_EQ(gloryAfterNight(0), cityGlory + strongholdGlory(lawless));
    stronghold.state = pacified;
    EXPECT_EQ(gloryAfterNight(0), cityGlory + strongholdGlory(pacified));
}

TEST_F(CouncilTest, gloryAboveTheCapNeitherGrowsNorShrinksOvernight)
{
    world.tick();
    const int cap = getGloryCap(city());
    // The day's glory fills the last point and the rest is lost. Simply taking the smaller of
    // total and cap would pass here, but would take five points away in the next case.
    EXPECT_EQ(gloryAfterNight(cap - 1), cap);
    EXPECT_EQ(gloryAfterNight(cap + 5), cap + 5) << "a reward for beating invaders may exceed the cap";
}

TEST_F(CouncilTest, sharesTheCitysGloryAmongTheHousesOfItsCitizens)
{
    world.tick();
    Place& place = world.places.at(world.firstShardID());
    // Goes through a copy of the residents, so that the loop doesn't depend on what `setAlliance`
    // does to the place's own list.
    for (const ShardOccupancyData& resident : std::vector(place.residents))
        setAlliance(world, *world.citizens.find(resident.userID), kNoAlliance);
    // Anna's house is that of Venus, a neighbour's is that of Mars.
    const auto joinHouse = [&](int64_t userID, SenateGods house) {
        setAlliance(world, *world.citizens.find(userID), world.alliances.allInHouse(house).front().AllianceID);
    };
    joinHouse(anna.userID, SenateGods::Venus);
    joinHouse(otherResidents().front(), SenateGods::Mars);
    place.glory = 50;
    const auto sendGlory = [&](int percent, std::vector<SenateGods> houses) {
        const DonateGloryToHouseParams request{
            .shardID = world.firstShardID(), .percent = percent, .houseByte = createGloryDonationByte(houses)};
        return anna.call(request);
    };
    using enum SenateGods;
    using enum ErrorCodes;
    // These requests come first because they must leave no trace: a refused one that started a
    // donation would block the valid one below. In the last row Venus has a member in the city but
    // Ceres has none, and that is enough to refuse the whole request.
    const struct {
        int percent;
        std::vector<SenateGods> houses;
        ErrorCodes refusal;
    } refused[] = {{15, {Venus}, ERROR_CODE_GLORY__INVALID_PERCENT},
                   {30, {}, ERROR_CODE_GLORY__NO_HOUSE_MEMBERS},
                   {30, {Venus, Ceres}, ERROR_CODE_GLORY__NO_HOUSE_MEMBERS}};
    for (const auto& [percent, houses, refusal] : refused)
        EXPECT_EQ(sendGlory(percent, houses).ErrorCode, toInt(refusal)) << percent;

    slotOf(anna.userID).set_SR1_Status_IsLeader(false);
    slotOf(anna.userID).set_SR1_Status_IsDeputy(true);  // deputies may send it, too
    const auto reply = sendGlory(30, {Venus, Mars});
    ASSERT_TRUE(reply.Success);
    EXPECT_EQ(reply.amountPerHouse, 7) << "half of 30 percent of fifty, rounded down";
    EXPECT_EQ(sendGlory(10, {Venus}).ErrorCode, toInt(ERROR_CODE_GLORY__DONATION_NOT_READY));
    EXPECT_EQ(place.glory, 50) << "until it arrives, the glory stays in the city and can be stolen";
    place.glory = 9;  // as after a raid
    // Read before the clock runs, so that the check afterwards measures just this donation.
    const int pointsBefore = world.alliances.find(Venus)->Points;
    const DateTime arrival = world.now() + 10h;
    world.clock.run(world.now(), arrival);
    EXPECT_EQ(world.alliances.find(Venus)->Points, pointsBefore + 4) << "half of the nine that remained";
    // Two houses get four points each, so 8 of the 9 points leave the city and the one lost in
    // rounding down stays.
    EXPECT_EQ(world.places.at(world.firstShardID()).glory, 1);
    const GetUserInfoDataParams question{.targetUserID = otherResidents().front()};
    EXPECT_EQ(anna.call(question).userInfo->cities->front().glory, 1) << "a resident's profile shows it";
    EXPECT_EQ(getGloryDonationEvents(city()).front().amount, 4);
    EXPECT_EQ(city().variables().VAR1_GloryDonationMode(), GloryDonationMode::cooldown);
    // Continues from the time at which the first run ended. The cooldown that has begun by then is
    // over an hour later.
    world.clock.run(arrival, arrival + 1h);
    EXPECT_EQ(city().variables().VAR1_GloryDonationMode(), GloryDonationMode::none);
}

TEST_F(CouncilTest, aProfileShowsTheCompletedForumLevel)
{
    Building forum = *city().getUserForum(anna.userID);
    // Read before the type changes, since the upgraded type already stands for the next level
    // while the work is still going on.
    const int level = getForumLevel(forum.Type());
    forum.set_Type(getUpgradedType(forum.Type()));
    // Game ticks are milliseconds, so this adds 3,600,000 of them and the upgrade stays unfinished
    // for another hour.
    forum.set_B5_CompletionTime(city().gameTick() + 1h / 1ms);
    const GetUserInfoDataParams question{.targetUserID = anna.userID};
    EXPECT_EQ(anna.call(question).userInfo->cities->front().forumLevel, level);
}

TEST_F(CouncilTest, neighboursWelcomeNewPlayersAndSpeakOfNews)
{
    // Otherwise they speak of the new leader, and of places that they win.
    city().variables().set_VAR5_LastCityLeaderChangeTime(0);
    // Thirty days outlast the whole test, whose four rounds of 45 hours alone take seven and a
    // half days.
    world.places.at(world.places.ownedBy(world.firstShardID()).front()).captureProtectionExpiry =
        world.now() + 30 * 24h;
    tick(world, 6min);
    const auto letters = vectorOf(anna.call(GetMailParams()).mail);
    ASSERT_EQ(letters.size(), 1u) << "once";
    const auto listChat = [&] {
        return anna.call(GetShardChatParams{.thisShardID = world.firstShardID(), .numToGet = 10}).chat.value();
    };
    ASSERT_EQ(listChat().size(), 1u);
    EXPECT_EQ(listChat().front().userID, letters.front().senderUserID);
    std::vector<std::string> texts = {letters.front().title, letters.front().body, listChat().front().message};

    for (const auto type : {ReportTypes::Village_Claim_Defend_Fail, ReportTypes::Town_Claim_Attack_Success,
                            ReportTypes::CityAttack_Glory_Stolen, ReportTypes::Battle_Win_Defense_Vs_Legion}) {
        // Counted before the report is written, so that the wait below ends with the line that
        // answers it.
        const size_t numLines = listChat().size();
        skipTime(world, 45h);  // the session lasts for two days
        Report report;
        report.reportType = type;
        // News about a gain needs a place to speak of, so the report names one that the city
        // really owns.
        if (isGainOfPlace(type)) report.shardID = world.places.ownedBy(world.firstShardID()).front();
        world.reports.write(citizen(), report, world.now());
        tickUntil(
            world, [&] { return listChat().size() > numLines; }, 1h);
        ASSERT_EQ(listChat().size(), numLines + 1) << nameOf(type);
        texts.push_back(listChat().back().message);
    }
    const size_t numLines = listChat().size();
    tick(world, kEverybodysTurn);
    EXPECT_EQ(listChat().size(), numLines) << "they speak every other day";
    skipTime(world, 21h);
    anna.call(SendShardChatParams{.thisShardID = world.firstShardID(), .body = "Who votes for me?"});
    // Anna's own question is the first new line, so the answer has arrived when there are at least
    // two more than before.
    tickUntil(
        world, [&] { return listChat().size() > numLines + 1; }, 1h);
    texts.push_back(listChat().back().message);
    EXPECT_THAT(texts.back(), StartsWith(neighbourText("Answer")));
    loadTexts();
    for (const std::string& text : texts) {
        EXPECT_THAT(text, StartsWith(kNeighbourTexts));
        // Neighbours write keys with a common prefix instead of finished sentences. A result that
        // still starts with the prefix has not been translated.
        EXPECT_THAT(translateNeighbour(text), testing::Not(StartsWith(kNeighbourTexts))) << text;
        EXPECT_EQ(translateNeighbour(text).find_first_of("{}\t"), text.npos) << text;
    }
}

TEST_F(CouncilTest, onlyOwnedToppersCanBeShown)
{
    const auto showTopper = [&](SkinTypes type, const std::string& name) {
        const SetSkinItemParams request{.itemType = type, .itemName = name};
        return ErrorCodes(anna.call(request).ErrorCode);
    };
    using enum ErrorCodes;
    using enum SkinTypes;
    // The name is one that is accepted below, so the type must be the reason for the refusal. The
    // following cases go on in the same way, from an unknown name to a known one that Anna doesn't
    // own.
    EXPECT_EQ(showTopper(ShieldCharge, "skin_ft_1012"), ERROR_CODE_SETSKINITEM__INVALID_SKIN_TYPE);
    EXPECT_EQ(showTopper(ForumToppers, "skin_ft_fox"), ERROR_CODE_SETSKINITEM__INVALID_SKIN_NAME);
    EXPECT_EQ(showTopper(ForumToppers, "skin_ft_1015"), ERROR_CODE_SETSKINITEM__ITEM_NOT_OWNED);
    EXPECT_EQ(showTopper(ForumToppers, "skin_ft_1012"), ERROR_CODE_OK) << "every account has this one";
    EXPECT_EQ(slotOf(anna.userID).SR2_ForumTopper(), ForumTopperIDs::foxStone);
    // An empty name takes the topper off. This has to follow the successful choice, or -1 wouldn't
    // show that anything was removed.
    EXPECT_EQ(showTopper(ForumToppers, ""), ERROR_CODE_OK);
    EXPECT_EQ(slotOf(anna.userID).SR2_ForumTopper(), ForumTopperIDs(-1)) << "no topper";
}

TEST_F(CouncilTest, absentResidentsCanBeEvicted)
{
    // Only the resident of the lowest rank stays away. The others act in the meantime.
    const std::vector<int64_t> others = otherResidents();
    const int64_t absent = std::ranges::min(others, {}, [this](int64_t userID) { return slotOf(userID).SR2_Rank(); });
    EXPECT_EQ(decide(KickInactive, absent).ErrorCode,
              toInt(ErrorCodes::ERROR_CODE_CITYLEADERACTION__TARGET_NOT_INACTIVE));
    skipTime(world, 11 * 24h);
    // Eleven days are longer than a session lasts, so Anna has to log in again before she can
    // decide anything.
    anna.logIn("Anna", "secret");
    makeLeader(city(), slotOf(anna.userID));  // the others may have elected another leader
    // Tries every resident and expects success for exactly one, so it also checks that those who
    // acted in the meantime are spared.
    for (const int64_t userID : others) EXPECT_EQ(decide(KickInactive, userID).Success, userID == absent) << userID;
    EXPECT_GT(decide(CancelKickUnwanted, absent).timer, 0) << "this eviction doesn't depend on votes";

    // Simulated citizens wouldn't return if the server ran, so the time without a server counts.
    skipTime(world, 10h);
    // After 10 hours 14 are left, which makes a notice of 24 hours. The division rounds down to
    // whole hours. The 15 hours skipped next bring the total to 25, just past the end.
    EXPECT_EQ((slotOf(absent).SR5_EvictionTimer() - city().gameTick()) * 1ms / 1h, 14);
    skipTime(world, 15h);
    EXPECT_FALSE(city().isHomeOf(absent));
}

}
