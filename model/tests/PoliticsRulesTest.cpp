/*
 * Checks the rules that turn ranks, levels and lists of researches or alliances into prices,
 * durations, prizes and votes. Many tests walk through a table of inputs and expected results,
 * with rows for special cases such as a completed or an unknown research. A failed EXPECT doesn't
 * end its loop, so the values streamed into it tell which row was wrong. The tests build their own
 * input and don't depend on each other's order.
 */
#include "base/Find.h"
#include "model/rules/AllianceVotes.h"
#include "model/rules/CityAttackRules.h"
#include "model/rules/GloryRules.h"
#include "model/rules/Gods.h"
#include "model/rules/ResearchOrder.h"
#include "model/rules/ResearchPanel.h"
#include "model/rules/ShardIdentifier.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using enum Researches;

namespace {

TEST(ResearchRules, requireRanks)
{
    const struct {
        Researches research;
        int level;
        int needed;    // rank for the next level; -1 = complete, 0 = unknown research
        // The two functions mark special cases differently, and -1 even changes its meaning:
        // complete from getRankNeededForNextResearch, unknown from getResearchRankRequired. A
        // result of one must not be tested with the codes of the other.
        int required;  // the same for the research panel; 10,000,000 = complete, 0 = any rank, -1 = unknown research
    } cases[] = {
        {Wood_Production, 0, 1, 1},      {Wood_Production, 3, 7, 7},   {Wood_Production, 7, -1, 10'000'000},
        {Maximum_Houses, 5, 100, 100},   {Troop_Captain, 3, 7, 7},     {Troop_Captain, 0, 1, 0},
        {Explorers_MaxPerCity, 0, 2, 2}, {Senate_Politics, 4, 40, 40}, {Explorers_CarryCapacity, 0, 0, -1},
    };
    for (const auto& [research, level, needed, required] : cases) {
        const std::vector<ResearchItem> researches{{{}, research, level}};
        EXPECT_EQ(getRankNeededForNextResearch(researches, research), needed) << nameOf(research) << level;
        EXPECT_EQ(getResearchRankRequired(researches, research), required) << nameOf(research) << level;
    }
}

TEST(ResearchRules, limitLevels)
{
    const struct {
        Researches research;
        int number;  // of levels: 50 for a research without a row in the table, -1000 if there is no such research
    } levels[] = {{Dummy, -1000},
                  {Researches(572), -1000},
                  {NONE, 50},
                  {Explorers_CarryCapacity, 50},
                  {Senate_God_Venus_Devotion, 200}};
    // Explorers_CarryCapacity is unknown to the rank functions in the test above, yet it counts 50
    // levels here, so a positive number of levels doesn't show that a rank is known.
    for (const auto& [research, number] : levels) EXPECT_EQ(getNumResearchLevels(research), number);
}

TEST(ResearchRules, makeLaterResearchesLonger)
{
    const struct {
        int numCompleted;
        int nextLevel;
        Researches research;
        // Epoch 3 halves the time of epoch 1 for Troop_Rabble: 24,881 / 2 = 12,440.5, cut to
        // 12,440.
        int epoch;
        int milliseconds;
    } times[] = {{0, 1, CityAttack_Raze, 1, 6000},   {0, 1, Taverna_Num_Place, 1, 10'000},
                 {10, 1, Troop_Rabble, 1, 24'881},   {10, 1, Troop_Rabble, 3, 12'440},
                 {100, 5, Troop_Rabble, 1, 512'100}, {500, 30, Troop_Rabble, 7, 12'499'000}};
    for (const auto& [numCompleted, nextLevel, research, epoch, milliseconds] : times)
        EXPECT_EQ(getResearchDuration(numCompleted, nextLevel, research, epoch), milliseconds) << numCompleted << epoch;
}

TEST(ResearchRules, offerAvailableResearches)
{
    EXPECT_THAT(GetUnlockedResearchesAtRank(2),
                ElementsAre(Taverna_Num_Place, Taverna_Amount_Supplied, Taverna_Range, Explorers_MaxPerCity));
    EXPECT_EQ(GetUnlockedResearchesAtRank(40).size(), 8u);
    EXPECT_EQ(getFreebieResearches().size(), 17u);
    const std::vector<Researches> offered = getResearchOrder(1, {});
    constexpr Researches kWaterThenFish[] = {Water_Production, Fish_Production};
    // The search wants the two as direct neighbours in this order; another research between them
    // would make the result empty.
    EXPECT_FALSE(std::ranges::search(offered, kWaterThenFish).empty()) << "sorted by number if they need the same rank";

    const auto isOffered = [](int rank, std::vector<ResearchItem> researches, Researches research) {
        const std::vector<Researches> order = getResearchOrder(rank, researches);
        return contains(order, research);
    };
    // Taverna_Amount_Supplied isn't offered at level 0, because Taverna_Num_Place grants the first level. The second
    // level requires rank 10.
    EXPECT_FALSE(isOffered(50, {{{}, Taverna_Num_Place, 3}}, Taverna_Amount_Supplied));
    // This check and the next one differ in nothing but the rank, 9 or 10, so together they fix
    // the limit itself.
    EXPECT_FALSE(isOffered(9, {{{}, Taverna_Num_Place, 3}, {{}, Taverna_Amount_Supplied, 1}}, Taverna_Amount_Supplied));
    EXPECT_TRUE(isOffered(10, {{{}, Taverna_Num_Place, 3}, {{}, Taverna_Amount_Supplied, 1}}, Taverna_Amount_Supplied));
    // Senate_Politics opens fanaticism without granting a level. Worship is offered to players who have a level of it.
    EXPECT_TRUE(isOffered(60, {{{}, Senate_Politics, 1}}, Senate_Fanaticism));
    EXPECT_FALSE(isOffered(60, {}, Senate_God_Mars_Worship));
    EXPECT_TRUE(isOffered(60, {{{}, Senate_God_Mars_Worship, 1}}, Senate_God_Mars_Worship));
}

TEST(ResearchRules, showTheValuesOfAResearch)
{
    const struct {
        Researches research;
        int level;
        // A research can have several values, like the two of CityAttack_ImperialPointRaid, or
        // none, like Explorers_CarryCapacity. Code that reads the first one must be ready for an
        // empty list.
        std::vector<double> now;
        // At the last level some researches repeat their value here and others give zeros:
        // Senate_Fanaticism stays at 1, but CityAttack_CaptureBuilding goes from {6, 5} to {0, 0}.
        std::vector<double> next;
        // The value at the highest level, which needn't be the largest number: the hours of
        // Senate_Fanaticism fall from 24 to 1.
        std::vector<double> max;
        // Level 0 alone doesn't lead to unresearched: Senate_Fanaticism has the mode hours at
        // level 0 already.
        ResearchModes mode;
    } cases[] = {
        {Fort_Blocking_Radius, 5, {5}, {5}, {5}, ResearchModes::normal},
        {Senate_Fanaticism, 0, {24}, {16}, {1}, ResearchModes::hours},
        {Senate_Fanaticism, 10, {1}, {1}, {1}, ResearchModes::hours},
        {CityAttack_ImperialPointRaid, 0, {0, 0}, {50, 50}, {100, 100}, ResearchModes::unresearched},
        {CityAttack_CaptureBuilding, 10, {6, 5}, {0, 0}, {6, 5}, ResearchModes::normal},
        {Senate_God_Mars_Devotion, 200, {1000}, {1000}, {1000}, ResearchModes::normal},
        {Wood_Warehouse_storage, 1, {120}, {180}, {96'000}, ResearchModes::normal},
        {Explorers_CarryCapacity, 3, {}, {}, {}, ResearchModes::normal},
    };
    for (const auto& [research, level, now, next, max, mode] : cases) {
        const ResearchValues values = researchNowNextMax(research, level);
        EXPECT_EQ(values.now, now) << nameOf(research);
        EXPECT_EQ(values.next, next) << nameOf(research);
        EXPECT_EQ(values.max, max) << nameOf(research);
        EXPECT_EQ(values.mode, mode) << nameOf(research);
    }
}

TEST(CityAttacks, costMoreAgainstTheWeak)
{
    using enum CityAttackPrizeTypes;
    const struct {
        int attacker;  // rank
        int defender;  // rank
        CityAttackPrizeTypes prize;
        int denarii;
    } prices[] = {
        {100, 100, Raze, 25'000}, {100, 120, Occupy, 9800}, {10, 200, Glory, 0}, {150, 100, CaptureBuilding, 2500}};
    for (const auto& [attacker, defender, prize, denarii] : prices)
        EXPECT_EQ(CalculatePvPCost(attacker, defender, prize), denarii) << attacker;

    const struct {
        int attacker;  // rank
        int defender;  // rank
        int count;     // of earlier attacks in a row
        int points;
    } cases[] = {{100, 100, 0, 3}, {1000, 500, 2, 240},    {50, 200, 9, 5},      {700, 1000, 3, 69},
                 {49, 1, 5, 0},    {3000, 100, 5, 18'000}, {1000, 1000, 6, 246}, {70, 50, 0, 2}};
    // Rank 49 pays nothing even after five attacks in a row on rank 1, while rank 50 pays 5 points
    // after nine attacks on a much higher rank.
    for (const auto& [attacker, defender, count, points] : cases)
        EXPECT_EQ(CalculatePvPIPCost(attacker, defender, count), points) << attacker;
}

TEST(CityAttacks, yieldPrizesByResearch)
{
    EXPECT_EQ(getCityAttackPillageCommodities(12, /*includeAllPrevious=*/true).size(), 45u);
    EXPECT_THAT(getCityAttackPillageCommodities(0), testing::IsEmpty());
    const struct {
        int level;
        int num;     // buildings
        // Has to be read together with the number of buildings. From level 1 to level 2 the chance
        // drops from 100 to 10 while the number rises from 1 to 2, so a higher level doesn't mean
        // a higher chance.
        int chance;  // percent
    } chances[] = {{0, 1, 100}, {1, 1, 100}, {2, 2, 10}, {11, 3, 30}, {50, 6, 50}};
    for (const auto& [level, num, chance] : chances) {
        EXPECT_EQ(getCityAttackVandaliseChanceForResearchPanel(level).num, num) << level;
        EXPECT_EQ(getCityAttackVandaliseChanceForResearchPanel(level).chance, chance) << level;
    }
    EXPECT_EQ(GetCaptureBuildingHouseRangeID(buildingTypes::House_Hovel_22), 0);
    EXPECT_EQ(GetCaptureBuildingHouseRangeID(buildingTypes::House_palace_8), 5);
    EXPECT_EQ(GetHouseCaptureBracketLevels(1).lowerLevel, 23);
    EXPECT_EQ(GetHouseCaptureBracketLevels(1).upperLevel, 30);
    const Cards triumph = Cards::Battle_Rewards_Boost_Triumph_Noted_Level_1;
    const Cards fireTower = Cards::Fort_Fire_Tower_Damage_Boost_Level_3;
    constexpr Cards kUnknownCard{1543};
    std::vector<InPlayAccountCard> cards;
    // Two of the four must drop out: the number without a known card, which must not stop the
    // search, and the construction card, which isn't one for defenders. The other two keep their
    // order.
    for (const Cards type : {triumph, fireTower, kUnknownCard, Cards::Building_Construction_Speed_Boost_Level_1})
        cards.emplace_back().cardType = type;
    EXPECT_THAT(getDefenderCardsFromCardsList(cards), ElementsAre(triumph, fireTower));
}

TEST(AllianceVotes, countForTheLeaderUnlessACandidateIsNamed)
{
    std::vector<Alliance> alliances(4);
    for (int i = 0; i < 4; ++i) alliances[i].AllianceID = i + 1;
    alliances[0].alliancePositionWithinHouse = AlliancePositions::HouseDux;
    // The first two alliances name no candidate, so they vote for the present leader, the first one.
    alliances[2].houseDuxVoteID = 2;
    alliances[3].houseDuxVoteID = 99;  // has left the house
    // Four alliances make three counted votes, two for the leader and one for the second alliance.
    // The vote for 99 is lost and doesn't fall back to the leader.
    EXPECT_THAT(GetNumVotesForAlliances(alliances),
                ElementsAre(std::pair(1, 2), std::pair(2, 1), std::pair(3, 0), std::pair(4, 0)));
}

TEST(GloryRules, determineYieldsAndDonations)
{
    // 172,800,000 ms are 48 hours. In the same proportion 55 percent would be 17.6 hours, for
    // which the next call gives 18 whole hours.
    EXPECT_EQ(getGloryDurationFromPercentInMS(150), 172'800'000);
    EXPECT_EQ(getGloryDurationFromPercentInHours(55), 18);
    EXPECT_EQ(GetNumGloryToGivePerHouseBasedOnPercentage(95, 30, 4), 7) << "30 % of 95, shared by four houses";
    const SenateGods gods[] = {SenateGods::Ceres, SenateGods::Jupiter};
    EXPECT_EQ(createGloryDonationByte(gods), 1 << toInt(SenateGods::Ceres) | 1 << toInt(SenateGods::Jupiter));
    // All eight bits are set in 255, but seven houses come back, so one of the bits adds no house.
    EXPECT_EQ(getGloryDonationHousesFromByte(255).size(), 7u);
    EXPECT_EQ(GetGloryPerDayFromShardTypeAndLevel(ShardType::BARB_STRONGHOLD_2_INNER, ProvinceZones::region4Frontier, 0,
                                                  strongholdState::pacified),
              250);
    EXPECT_EQ(GetGloryPerDayFromShardTypeAndLevel(ShardType::PLAYER_LEVEL_1_MAINLAND, ProvinceZones::none, 40,
                                                  strongholdState::none),
              0);
}

TEST(Gods, doubleTheMaximumPowerOfTheirOwnHouse)
{
    const std::vector<ResearchItem> researches{{{}, Senate_God_Mars_Devotion, 7}};
    const auto devotionToMars = [&](SenateGods ownHouse) {
        constexpr int kNoOverride = -1;  // the level in `researches` counts
        constexpr SenateGods kActiveGod = SenateGods::Mars;
        return GetGodResearchValue(researches, SenateGods::Mars, SenateResearchType::Devotion, kNoOverride,
                                   toInt(ownHouse), kActiveGod);
    };
    // Level 7 gives 7 * 5 = 35 to a player of another house, and twice as much, 70, to one of the
    // god's own. Five per level agrees with the 1000 at level 200 in showTheValuesOfAResearch.
    EXPECT_EQ(devotionToMars(SenateGods::Mars), 70);
    EXPECT_EQ(devotionToMars(SenateGods::Venus), 35);
}

TEST(Gods, takeDearerBribesFromPlayersOfHighRank) { EXPECT_EQ(GetBribeDenariiCost(1001), 500'100); }

}
