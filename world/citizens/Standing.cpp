#include "world/citizens/Standing.h"

#include "base/Find.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Relocation.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/ShardIdentifier.h"
#include "world/World.h"
#include "world/citizens/Senators.h"

#include <algorithm>
#include <cmath>

namespace {

struct Ranks {
    int lowest;
    int highestAtFirst;  // when the world begins
    int highest;
    int days;  // from the lowest to the highest, on average
};

/// The ranks of simulated residents, by the level of the province. Players come to a province with about its lowest
/// rank. They rise faster, and get beyond the highest one before they can afford the next province. So everybody can
/// come to lead, after some weeks. Only a player's friend and rival follow. The others rise for about a year, so that
/// the rankings keep changing.
constexpr Ranks kResidents[] = {
    {8, 12, GameSettings::MAX_RANK_FOR_FEEDIN, 100},  // the newcomers' island
    {12, 32, 70, 375},
    {40, 66, 110, 450},
    {100, 170, 260, 400},
    {200, 330, 450, 500},
    {350, 500, 700, 600},
};
constexpr Ranks kSenators{40, 200, 700, 300};

/// Three independent qualities of a citizen, each from 0 to 1.
enum class Quality : uint32_t {
    // Odd numbers near the fractional part of an irrational number times 2^32. Their multiples are spread evenly, so
    // citizens with successive IDs, who live in one city, differ clearly.
    Beginning = 0x9E37'79B9,  // the golden ratio
    Speed = 0x6A09'E667,      // the square root of 2
    Day = 0x3C6E'F373,        // the square root of 5
};

double qualityOf(int64_t number, Quality quality)
{
    constexpr double kRange = 4'294'967'296;  // 2^32
    return uint32_t(uint64_t(number) * uint64_t(quality)) / kRange;
}

struct LevelAtRank {
    int rank;
    int level;
};

/// Returns the level at a rank between two rows of a table. Its first row has rank 1.
template <size_t Rows> int levelAt(const LevelAtRank (&rows)[Rows], int rank)
{
    const int numReached = countReached(rows, rank, &LevelAtRank::rank);
    if (numReached == 0) return rows[0].level;
    const LevelAtRank& last = rows[numReached - 1];
    if (numReached == int(Rows)) return last.level;
    const LevelAtRank& next = rows[numReached];
    return last.level + (next.level - last.level) * (rank - last.rank) / (next.rank - last.rank);
}

/// Returns how long the citizen needs for a rank, from 0.4 to 1.6 times the average.
DateTime::Duration timeForARank(int64_t userID, int days, int numRanks)
{
    const double ownDays = days * std::lerp(0.4, 1.6, qualityOf(userID, Quality::Speed));
    return std::chrono::duration_cast<DateTime::Duration>(24h * ownDays / std::max(1, numRanks));
}

}

Career careerOfResident(int64_t userID, int provinceLevel)
{
    const Ranks& ranks = kResidents[std::clamp(provinceLevel, 0, int(std::size(kResidents)) - 1)];
    const double first = std::lerp(ranks.lowest, ranks.highestAtFirst, qualityOf(userID, Quality::Beginning));
    return {.firstRank = int(std::lround(first)),
            .highestRank = ranks.highest,
            .timeForARank = timeForARank(userID, ranks.days, ranks.highest - ranks.lowest)};
}

Career careerOfSenator(int64_t userID, double position)
{
    const int first = int(std::lround(std::lerp(kSenators.lowest, kSenators.highestAtFirst, position)));
    // Each is stronger than the one before by the same percentage, so that players of all ranks find equals.
    const double highest = kSenators.lowest * std::pow(double(kSenators.highest) / kSenators.lowest, position);
    const int goal = std::max(first, int(std::lround(highest)));
    return {
        .firstRank = first, .highestRank = goal, .timeForARank = timeForARank(userID, kSenators.days, goal - first)};
}

Career careerOf(World& world, const Citizen& citizen)
{
    const int64_t home = homeOf(citizen);
    if (home > 0) return careerOfResident(citizen.userID, world.map.levelOf(home));
    const std::vector<int64_t> senators = listSenators(world);
    const int position = indexIn(senators, citizen.userID);
    return careerOfSenator(citizen.userID, double(position) / double(std::max<size_t>(2, senators.size()) - 1));
}

DateTime::Duration timeInRank(const Career& career, int64_t userID, int rank)
{
    constexpr DateTime::Duration kTimeToCatchUp = 8h;  // for each rank
    if (rank < career.firstRank) return std::min(kTimeToCatchUp, career.timeForARank);
    const double part = std::lerp(0.5, 1.5, qualityOf(userID * 1000 + rank, Quality::Day));
    return std::chrono::duration_cast<DateTime::Duration>(career.timeForARank * part);
}

int forumLevelAt(int rank)
{
    constexpr LevelAtRank kForums[] = {{1, 1}, {20, 5}, {40, 10}, {75, 15}, {100, 19}, {200, 28}, {400, 38}, {700, 50}};
    return levelAt(kForums, rank);
}

int numHousesAt(int rank, int64_t cityShardID)
{
    const int level = getResearchRankAtRank(Researches::Maximum_Houses, rank);
    const ResearchItem research{.researchItem = Researches::Maximum_Houses, .level = level};
    return getBuildingMaxPerShard(buildingTypes::House, {&research, 1}, cityShardID);
}

int houseLevelAt(int rank)
{
    // From rank 100 on: the first level of each kind of house at the rank that opens it.
    constexpr LevelAtRank kHouses[] = {{1, 3},
                                       {10, 8},
                                       {20, 11},
                                       {40, 16},
                                       {75, 20},
                                       {100, getHouseLevel(buildingTypes::House_Insula_1)},
                                       {200, getHouseLevel(buildingTypes::House_Domus_1)},
                                       {330, getHouseLevel(buildingTypes::House_villa_1)},
                                       {500, getHouseLevel(buildingTypes::House_Grand_villa_1)},
                                       {700, getHouseLevel(buildingTypes::House_palace_1)}};
    return levelAt(kHouses, rank);
}

int numBuildingsAt(buildingTypes type, int rank)
{
    constexpr int kLevelsForAnother = 4;  // players build more of a kind as they need, but seldom all that they may
    const int level = getResearchRankAtRank(getProductionResearchFromBuildingType(type), rank);
    return (level + kLevelsForAnother - 1) / kLevelsForAnother;
}

int buildingLevelAt(int rank)
{
    constexpr int kRanksPerLevel = 5;
    return std::clamp(rank / kRanksPerLevel, 1, GameSettings::MAX_PRODUCTION_BUILDING_LEVEL);
}
