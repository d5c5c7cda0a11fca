/*
 * Checks that a world which runs for only a short time each day treats its players fairly over
 * days and weeks: deadlines, votes, evictions, seat prices and rivals. Tests change records
 * directly, let evenings pass by simulation and skip the nights, then compare the records. An
 * evening of one hour and a night of 23 make a day, which is why the loops count days. One test
 * runs the world day and night instead, for comparison with its neighbours' normal activity.
 */
#include "model/politics/SenateStructure.h"
#include "model/politics/Senator.h"
#include "model/rules/Belongings.h"
#include "model/rules/NeighbourTexts.h"
#include "world/homes/LostCity.h"
#include "world/tests/CityLeader.h"

#include <functional>

using enum CityLeaderActions;

namespace {

/// A world that runs for an hour each evening. Anna leads the city.
struct EveningsTest : CityLeader {
    void passEvening() { world.pass(1h); }
    void passNight() { skipTime(world, 23h); }
};

TEST_F(EveningsTest, aPersonsDeadlineNeverEndsAtNightAndWaitsForTwoEveningsAtMost)
{
    PlayerCityData& suburb = citizen().cityData[0];
    suburb.evictionNoticeReason = EvictionReasons::Inactivity;
    Alliance& leading = *findIn(world.alliances.alliances, toInt(SenateGods::Mars), &Alliance::HouseID);
    leading.members->front().UserID = anna.userID;
    Alliance& applicant = *findIn(world.alliances.alliances, -1, &Alliance::HouseID);
    applicant.houseAppliedToID = toInt(SenateGods::Mars);
    const int32_t applicantID = applicant.AllianceID;
    // Each simulated day begins with its evening, so hours 0 to 1 are played and the rest is
    // skipped. Five days and 30 minutes thus lie in an evening, while the application, due after 5
    // days and 7 hours, and the protection, due after 5 days and 12 hours, lie in a night.
    const auto due = 5 * 24h + 30min;  // in an evening; the others are due at night
    suburb.evictionNoticeTime = world.now() + due;
    applicant.houseApplicationDate = world.now() + 7h;  // to be answered within five days
    citizen().raidedUntil = world.now() + 5 * 24h + 12h;

    // `lastedDays` counts the evenings at whose end the deadline was still open.
    struct Deadline {
        const char* name;
        std::function<bool()> isOver;
        int lastedDays = 0;
    };
    Deadline deadlines[] = {
        {"eviction", [this] { return !isFounded(citizen().cityData[0]); }},
        {"application", [&] { return world.alliances.find(applicantID)->houseAppliedToID < 0; }},
        {"protection", [this] { return citizen().raidedUntil <= world.now(); }},
    };
    for (int day = 0; day < 10; ++day) {
        passEvening();
        for (Deadline& deadline : deadlines)
            if (!deadline.isOver()) deadline.lastedDays = day + 1;
        passNight();
        // A deadline that was open at the end of this evening has lastedDays == day + 1 and must
        // still be open after the night. One that ended in the evening of day 6 has kept the 6
        // from day 5, and 6 <= 6 demands that it is over.
        for (const Deadline& deadline : deadlines)
            EXPECT_EQ(deadline.isOver(), deadline.lastedDays <= day) << deadline.name << " in night " << day;
    }
    for (const Deadline& deadline : deadlines) {
        EXPECT_GE(deadline.lastedDays, 5) << deadline.name;
        EXPECT_LE(deadline.lastedDays, 7) << deadline.name;
    }
}

TEST_F(EveningsTest, aVoteAgainstANeighbourTakesAWeek)
{
    int64_t target = 0;
    // The last resident without activity becomes the target. The others, except Anna, are made
    // deputies if they aren't yet, so that they can take part in the vote.
    for (const ShardResources& slot : city().getResidents()) {
        const bool hasStoppedPlaying = slot.SR5_LastActivityTime() == 0;  // has no vote
        if (hasStoppedPlaying) target = slot.SR8_UserID();
        else if (slot.SR8_UserID() != anna.userID && !slot.isDeputy()) decide(AppointDeputy, slot.SR8_UserID());
    }
    ASSERT_TRUE(decide(StartKickUnwanted, target).Success);
    // Reads the record anew at each call, as the notice appears only while the world ticks.
    const auto noticeTime = [&] { return world.citizens.read(target)->cityData[0].evictionNoticeTime; };
    tickUntil(
        world, [&] { return noticeTime() > world.now(); }, 1h);
    const DateTime decision = world.now();
    ASSERT_EQ(noticeTime(), decision + 7 * 24h);
    // Each round adds 24 hours. The city is checked after 0 to 6 days, and the seventh round
    // reaches the time of the notice.
    for (int day = 0; day < 7; ++day) {
        ASSERT_TRUE(city().isHomeOf(target)) << "after " << day << " days";
        passNight();
        passEvening();
    }
    EXPECT_FALSE(city().isHomeOf(target));
}

TEST_F(EveningsTest, oneNeighbourStopsPlayingAndTheOthersStayActive)
{
    std::vector<int64_t> inactive;
    int formerRank = 0;
    // `inactive` is rebuilt each day, so after the loop it describes the last day only.
    // `formerRank` is taken on the first day with an inactive neighbour, where 0 means not taken
    // yet; an equal rank at the end shows that this neighbour has made no progress since.
    for (int day = 0; day < 40; ++day) {
        world.pass(24h);  // a world that runs day and night
        inactive.clear();
        for (const ShardResources& slot : city().getResidents()) {
            if (slot.SR8_UserID() == anna.userID || !isCityUserInactive(slot, city().gameTick())) continue;
            inactive.push_back(slot.SR8_UserID());
            EXPECT_FALSE(slot.HasAuthorityToEvictOtherPlayers());
        }
        if (formerRank == 0 && !inactive.empty()) formerRank = world.citizens.read(inactive.front())->rank;
    }
    ASSERT_EQ(inactive.size(), 1u);
    EXPECT_EQ(world.citizens.read(inactive.front())->rank, formerRank);
}

TEST_F(EveningsTest, anEvictedNeighbourIsReplacedByABeginnerWhoStays)
{
    // Returns a copy at each call, so every use sees the residents of that moment.
    const auto residents = [this] { return world.places.at(world.firstShardID()).residents; };
    const size_t numResidents = residents().size();
    loseCity(world, *world.citizens.find(residents().front().userID), kFirstHome, CityLostReasons::Evicted);
    const auto passDays = [this](int days) {
        for (int day = 0; day < days; ++day) {
            passNight();
            passEvening();
        }
    };
    passDays(30);
    ASSERT_EQ(residents().size(), numResidents);
    // The newcomer is expected at the end of the list. This reference follows the record through
    // the next 30 days, whereas `rank` below keeps the value from before them.
    const Citizen& beginner = *world.citizens.read(residents().back().userID);
    const auto lines = world.letters.listChat(world.firstShardID(), /*lastID=*/0, /*count=*/200);
    EXPECT_TRUE(std::ranges::any_of(
        lines, [](const ChatEntry& line) { return line.message.starts_with(neighbourText("NewNeighbour")); }));
    const int rank = beginner.rank;
    passDays(30);
    EXPECT_GT(beginner.rank, rank);
    EXPECT_FALSE(hasLeft(beginner));
    EXPECT_EQ(residents().size(), numResidents) << "the other plots are left to players";
}

/// A resting city is simulated later than the world's other records, which have the same deadlines.
TEST_F(EveningsTest, aCityCountsEveryNightThatItMissed)
{
    const int64_t town = world.places.ownedBy(world.firstShardID()).front();
    world.places.at(town).circlesWake = world.now() + 2 * 24h;
    // The same deadline in the city's own clock, which counts milliseconds: two days are
    // 172'800'000 ticks.
    city().variables().set_VAR5_GreaterStoneCircleActivationTime(city().gameTick() + 2 * 24h / 1ms);
    world.worlds.write([] {});
    world.worlds.worksInSteps = true;  // cities rest at night, and are simulated in later steps
    for (int evening = 0; evening < 4; ++evening) skipNight(world);
    finishSteps(world.worlds);
    // Four nights exceed the two days, but the skipped time postpones the deadline, so it is still
    // ahead. The town's record and the city's variable must have been postponed equally, or the
    // two remaining times would differ.
    EXPECT_GT(world.places.at(town).circlesWake, world.now());
    EXPECT_EQ((world.places.at(town).circlesWake - world.now()) / 1ms,
              city().variables().VAR5_GreaterStoneCircleActivationTime() - city().gameTick());
}

/// Houses store the income of eight hours, and as many are charged after a night.
TEST_F(EveningsTest, aSeatCostsItsPriceHoweverShortTheEveningsAre)
{
    constexpr int kRowOfConclave = 4;
    for (const auto evening : {20min, 60min})
        for (const double share : {0.2, 1.2}) {  // of the price that is collected
            world.senate.takeSeat(anna.userID, SenateStructure::generateNodeID(0, kRowOfConclave));
            citizen().senatePointLevel = 0;
            for (int day = 0; day < 8; ++day) {
                skipTime(world, 24h - evening);
                const int perDay = GetSenatePointsPerDay(world.senate, citizen());
                // Nine hours of the daily price are the eight charged after a night and up to one
                // hour of evening. A share of 0.2 can't pay for that and the seat is lost; 1.2
                // can, and it is kept.
                citizen().senatePointLevel += share * perDay * GameSettings::senatePointMultiplier * 9 / 24;
                world.pass(evening);
            }
            EXPECT_EQ(world.senate.seatOf(anna.userID) > 0, share > 1) << evening / 1min << " minutes, " << share;
            EXPECT_GE(citizen().senatePointLevel, 0);
            world.senate.leave(anna.userID);
        }
}

/// In the senate a player has rivals, but no more than can be answered. What the tribute hall offers changes.
TEST_F(EveningsTest, senatorsChallengeAPlayerOnceADay)
{
    citizen().rank = 100;
    // Enough points that the seat's price can't end Anna's stay during the test.
    citizen().senatePointLevel = 1e12;
    const Senate& senate = world.senate;
    // A free seat before that of a rival
    int ownSeat = -1;
    // Looks for an empty seat directly above an occupied one, so that the rival below has a reason
    // to move up. The last match is used; -1 remains if there is none.
    for (const SenateEmpireData& rival : senate.seats)
        if (const SenateNode& node = *SenateStructure::getNode(rival.nodeID); node.y > 25)
            for (const int above : node.moveUpNodes)
                if (!senate.find(above)) ownSeat = above;
    ASSERT_GE(ownSeat, 0);
    world.senate.takeSeat(anna.userID, ownSeat);

    const auto countChallenges = [&] {
        return countReports(world, anna.userID, ReportTypes::Senate_Attacked) +
               countReports(world, anna.userID, ReportTypes::Senate_Moved);
    };
    constexpr int kEvenings = 14;
    std::set<Commodities> goods;
    for (int evening = 0; evening < kEvenings; ++evening) {
        const int64_t before = countChallenges();
        world.updateLastSeen(citizen());
        setGodActive(citizen(), senate.activeGod, true);
        setGodPower(citizen(), senate.activeGod, 5);  // nobody attacks a senator without power
        // Comes after the changes to Anna's record, since the senate works with its own copy of
        // her power.
        copyToSenate(world.senate, citizen(), world.alliances);
        tick(world, kEverybodysTurn);
        EXPECT_LE(countChallenges(), before + 1);
        passNight();
        goods.insert(world.tribute.shelves[2].commodity);
    }
    EXPECT_GT(countChallenges(), 1);
    // The set drops repeated goods, so the same shelf must have shown at least 8 different ones in
    // 14 evenings.
    EXPECT_GT(goods.size(), size_t(kEvenings / 2));
}

}
