#include "model/rules/Relocation.h"

#include "base/ValueAt.h"
#include "model/layer/IPoint.h"
#include "model/rules/Epochs.h"
#include "model/rules/MapDistance.h"

#include <algorithm>
#include <climits>

using namespace ShardIdentifier;

namespace {

RULE_ROW(RelocationCosts, (int, city), (int, provinceLevel1), (int, provinceLevel2), (int, provinceLevel3),
         (int, provinceLevel4), (int, provinceLevel5))

const RuleTable<RelocationCosts> kRelocationCosts("relocation-costs");

}

ProvinceZones regionOf(int64_t cityShardID)
{
    // The types of cities are in the order of the regions, from the newcomers' island to Rome.
    using enum ProvinceZones;
    const int level = toInt(getType(cityShardID)) - toInt(ShardType::PLAYER_LEVEL_0_FEEDIN);
    const auto region = ProvinceZones(toInt(region0TutorialIsland) + level);
    return isBetween(region, region0TutorialIsland, region5Rome) ? region : none;
}

int getRelocationPointCost(int cityID, int destProvinceLevel)
{
    const RelocationCosts& costs = kRelocationCosts[cityID];
    switch (std::max(1, destProvinceLevel)) {
    case 1: return costs.provinceLevel1;
    case 2: return costs.provinceLevel2;
    case 3: return costs.provinceLevel3;
    case 4: return costs.provinceLevel4;
    default: return costs.provinceLevel5;
    }
}

int getDenariiCostForCityMove(int64_t shard1, int64_t shard2)
{
    constexpr int kPriceForHomeland = 30'000;
    constexpr int kBasePrice = 1000;
    if (isInHomeland(shard1) || isInHomeland(shard2)) return kPriceForHomeland;
    const int halfDistance = getMapDistance(shard1, shard2) / 2;
    return halfDistance * halfDistance + kBasePrice;
}

int getDenariiCostForCityFound(int provinceLevel, int numberOfCities)
{
    // The price of the first city, the second …; it is multiplied by the province level.
    constexpr int kPricesPerLevel[] = {10'000, 10'000, 25'000, 50'000, 100'000};
    if (numberOfCities == 0 && provinceLevel < kOuterEmpire) return 0;
    const int price = valueAt(kPricesPerLevel, numberOfCities);
    return price > 0 ? provinceLevel * price : INT_MAX;
}

int getLegionMoveSpeedInSeconds(int64_t sourceShard, int64_t destShard, int currentEpoch)
{
    IPoint from(getXPos(sourceShard), getYPos(sourceShard));
    IPoint to(getXPos(destShard), getYPos(destShard));
    mapCoordFixup(sourceShard, from.x, from.y);
    mapCoordFixup(destShard, to.x, to.y);
    constexpr int kSecondsPerUnit = 40;
    return int(std::sqrt(distanceSquared(from, to)) * kSecondsPerUnit / epochRules(currentEpoch).legionSpeedFactor);
}

int getUnknownTownCaptureCost(int64_t shardID)
{
    if (isResourceShard(shardID) || isSacredSpaceShard(shardID)) return 20;
    if (isBarbarianStrongholdShard(shardID) || isCapitalShard(shardID)) return 50;
    return isSettlement(shardID) ? 10 : 1;
}
