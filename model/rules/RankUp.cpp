#include "model/rules/RankUp.h"

#include "model/rules/Belongings.h"
#include "model/rules/Epochs.h"
#include "model/rules/GameSettings.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/WorldSettings.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

/// Returns by how much a rank costs more than the rank before.
constexpr int getCostIncrease(int rank)
{
    const int base = rank - 2;
    if (rank <= 30) return 2 * base;
    if (rank <= 70) return base;
    if (rank <= 200) return base / 2;
    if (rank <= 900) return base / 4;
    return rank <= 999 ? base * 185 / 1000 : 500;
}

constexpr int kFirstRankAtMaximum = 1250;
constexpr int kMaximumCost = 250'000;
constexpr std::array<int, 10'000> kPrestigeCosts = [] {  // by rank
    std::array<int, 10'000> costs{2, 2, 4, 6, 10};
    for (int rank = 5; rank < int(costs.size()); ++rank) {
        costs[rank] = rank >= kFirstRankAtMaximum ? kMaximumCost : costs[rank - 1] + getCostIncrease(rank);
        if (rank == 999) costs[rank] += 60;  // from here on all costs are multiples of 500
    }
    return costs;
}();
static_assert(kPrestigeCosts[5] == 16 && kPrestigeCosts[10] == 76 && kPrestigeCosts[30] == 816 &&
              kPrestigeCosts[70] == 2756);
static_assert(kPrestigeCosts[100] == 4001 && kPrestigeCosts[200] == 11'401 && kPrestigeCosts[900] == 107'126);
static_assert(kPrestigeCosts[998] == 124'256 && kPrestigeCosts[999] == 124'500 && kPrestigeCosts[1000] == 125'000);

const RuleList kImperialPointCaps("imperialPointCap");

}

double getRankupPrestigeCost(int currentRank)
{
    return double(kPrestigeCosts[size_t(std::clamp(currentRank, 0, int(kPrestigeCosts.size()) - 1))]) *
           GameSettings::prestigeMultiplier;
}

int getHighestRank(const Player& player, bool isIsland)
{
    if (isIsland) return GameSettings::MAX_RANK_FOR_FEEDIN;
    return std::ranges::any_of(foundedCities(player), ShardIdentifier::isInHomeland)
               ? WorldSettings::getRELOCATION_MOVE_PROVINCE_LEVEL_1_MAX_LEVEL(
                     ShardIdentifier::getWorldIDFromUserID(player.userID))
               : GameSettings::MAXIMUM_RANK;
}

int GetResearchPointsUnlockedForRankUp(int rank)
{
    using namespace GameSettings;
    if (rank <= RESEARCH_POINTS_HIGH_RANK_THRESHOLD) return RESEARCH_POINTS_PER_RANK;
    if (rank <= RESEARCH_POINTS_HIGHER_RANK_THRESHOLD) return RESEARCH_POINTS_PER_HIGH_RANK;
    return RESEARCH_POINTS_PER_HIGHER_RANK;
}

int GetDenariiUnlockedForRankUp(int rank)
{
    return GameSettings::COIN_PER_RANK_MULITPLIER * rank + GameSettings::COIN_PER_RANK_BASE;
}

int getRelocationPointsFromRank(int rank, int epoch)
{
    constexpr int kMaximum = 1000;
    return std::min(rank, kMaximum) * epochRules(epoch).relocationPointFactor;
}

double getNumImperialPointsPerDay(int playerRank)
{
    return playerRank < 7 ? 0 : 0.5 * std::pow(playerRank - 5, 2.0 / 3);
}

int getImperialPointsCapBaseLevel(int researchLevel) { return int(kImperialPointCaps[researchLevel]); }
