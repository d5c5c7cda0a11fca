/*
 * Derives figures about a city and its players from the city's data: work permits, hourly income,
 * capacities and the bonuses of the centre. Nothing is cached, so a result is as recent as the
 * data it reads. The totals for houses go through sumOverHouses(), which relies on the number of
 * missing services that CityLife stored in the house. CityLife in turn takes permits, the cistern
 * bonus and the percentages of the centre from here, so a change to these alters the simulation,
 * too.
 */
#include "model/city/CityValues.h"

#include "base/Find.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Threats.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Houses.h"
#include "model/rules/TradeRules.h"

#include <algorithm>

namespace {

template <class Test> int count(const Shard& shard, PlayerID player, Test test)
{
    return int(std::ranges::count_if(shard.getPlayerBuildings(player), test));
}

// `value` receives the type that matches a house's level and the number of services it lacks, and
// returns the share of that one house.
template <class Value> double sumOverHouses(const Shard& shard, PlayerID player, Value value)
{
    double sum = 0;
    for (const Building& house : shard.getPlayerBuildings(player)) {
        // Houses that don't pay add neither income nor capacity, just as CityLife::collectIncome()
        // passes over them.
        if (!isHouse(house.Type()) || !isHousePaying(house)) continue;
        const int level = house.getEffectiveHouseUpgradeRank(shard.gameTick());  // 0 until a new house is finished
        const buildingTypes type = houseOfLevel(level);
        if (level > 0) sum += value(type, house.B1_NumServicesShort());
    }
    return sum;
}

}

int countHouses(const Shard& shard, PlayerID player) { return countBuildingType(shard, player, buildingTypes::House); }

int countBuildingType(const Shard& shard, PlayerID player, buildingTypes type)
{
    return count(shard, player, [&](const Building& building) { return isSameKind(building.Type(), type); });
}

buildingTypes getEffectiveForumType(const Building& forum, int64_t gameTick)
{
    // Level 1 is the plain forum, so the number of upgrades is one less: level 3 asks for the type
    // after 2 upgrades. A level of 0 is raised to 1, which keeps that number from being negative.
    const int level = std::max(1, forum.getEffectiveForumUpgradeRank(gameTick));
    return getUpgradedType(buildingTypes::Forum, level - 1);
}

bool hasForumOfLesson(const Shard& shard, int64_t userID)
{
    constexpr int kLevelOfLesson = 2;
    const auto forum = shard.getUserForum(userID);
    // Also false for a user who has no forum in this city.
    return forum && forum->getEffectiveForumUpgradeRank(shard.gameTick()) >= kLevelOfLesson;
}

int countTotalNeededWorkersForPlayer(const Shard& shard, PlayerID player)
{
    return count(shard, player, [](const Building& building) {
        return building.turnedOn() && GetNumWorkPermitsUsedByBuilding(building.Type()) > 0;
    });
}

int countWorkPermits(const Shard& shard, const Building& forum)
{
    return getBuildingWorkerSpaces(getEffectiveForumType(forum, shard.gameTick()));
}

int countFreeWorkPermits(const Shard& shard, const Building& forum)
{
    // Negative if more buildings ask for workers than the forum allows: 12 buildings with 10
    // permits give -2.
    return countWorkPermits(shard, forum) - countTotalNeededWorkersForPlayer(shard, forum.Player());
}

std::set<buildingTypes> areBuildingsUsingCommodity(const Shard& shard, PlayerID player, Commodities commodity)
{
    std::set<buildingTypes> types;
    for (const Building& building : shard.getPlayerBuildings(player)) {
        const bool uses = contains(getBuildingInputs(building.Type()), commodity, &BuildingCost::commodity);
        // Idle buildings are left out, as they use no goods at present. Several working buildings
        // of a type yield one item of the set.
        if (uses && building.isBuildingWorking()) types.insert(building.Type());
    }
    return types;
}

bool isHousePaying(const Building& house)
{
    // A house that lacks all services still passes, and only a value above the number of layers
    // excludes it. The caller must make sure that the stored number is current.
    return house.B1_GotRoadRoute() && house.B1_NumServicesShort() <= kNumServiceLayers;
}

double getTotalCoinPerHour(const Shard& shard, PlayerID player)
{
    return sumOverHouses(shard, player, [](buildingTypes type, int missing) {
        // The income is per second: 0.01 coins become 36 per hour, before missing services are
        // taken into account.
        return adjustDenariiProducedByMissingServices(getHouseCoinIncome(type) * (1h / 1s), missing);
    });
}

double getTotalPrestigePerHour(const Shard& shard, PlayerID player)
{
    return sumOverHouses(shard, player, [&](buildingTypes type, int missing) {
        // Calculated as double, so that the division by the multiplier below keeps fractions of a
        // point.
        const double perHour =
            double(getHousePrestigeIncomePer10Second(type, shard.ShardID)) * GameSettings::kCyclesPerHour;
        return adjustPrestigeProducedByMissingServices(perHour / GameSettings::prestigeMultiplier, missing);
    });
}

double getTotalSenatePointsPerHour(const Shard& shard, PlayerID player)
{
    return sumOverHouses(shard, player, [&](buildingTypes type, int missing) {
        const double perHour =
            double(getHouseSenatePointIncomePer10Second(type, shard.ShardID)) * GameSettings::kCyclesPerHour;
        return adjustSenatePointsProducedByMissingServices(perHour / GameSettings::senatePointMultiplier, missing);
    });
}

double getTotalHousePrestigeCapacity(const Shard& shard, PlayerID player)
{
    // Reduces the income first and derives the cap from it, in the same order as
    // CityLife::collectIncome(), so that the total matches the caps applied there. The conversion
    // for display is applied once, to the sum.
    return DisplayPrestigeValue(sumOverHouses(shard, player, [&](buildingTypes type, int missing) {
        return getPrestigeCapFromIncome(
            adjustPrestigeProducedByMissingServices(getHousePrestigeIncomePer10Second(type, shard.ShardID), missing));
    }));
}

double getTotalHouseSenateCapacity(const Shard& shard, PlayerID player)
{
    // Unlike the prestige capacity, this sum is returned without a conversion for display.
    return sumOverHouses(shard, player, [&](buildingTypes type, int missing) {
        return getSenatePointCapFromIncome(adjustSenatePointsProducedByMissingServices(
            getHouseSenatePointIncomePer10Second(type, shard.ShardID), missing));
    });
}

int getCisternBonus(const Shard& shard)
{
    // Starts at 100, which leaves production unchanged. Two cisterns of ranks 2 and 3 with a boost
    // of 5 give 100 + 10 + 15 = 125. A negative rank counts as 0.
    int percent = 100;
    for (const Building& cistern : findByBuildingTypeList(shard, buildingTypes::Cistern))
        percent += std::max<int>(0, cistern.buildingUpgradeRank()) * getBuildingCentreBoostvalue(cistern.Type());
    return percent;
}

int getCityLevel(const Shard& shard)
{
    int level = 0;
    // Points count once per rank: a building worth 10 points adds 30 at rank 3 and nothing at rank
    // 0 or below.
    for (const Building building : shard.buildings())
        level += getBuildingCityLevelPoints(building.Type()) * std::max<int>(0, building.buildingUpgradeRank());
    return level;
}

int nextRank(const Building& building, const Shard& shard, int rank)
{
    // Stays at the highest level that the type can have in this shard: with 10 levels, 9 becomes
    // 10 and 10 remains 10.
    return std::min(rank + 1, getUpgradeBuildingNumLevels(building.Type(), shard.ShardID));
}

std::array<int, kNumServiceLayers> getCityCentreBuildValues(const Shard& shard, int upgradedID)
{
    std::array<int, kNumServiceLayers> percents;
    percents.fill(100);
    for (const Building building : shard.buildings()) {
        const Commodities service = getCommodityTypeFromBuildingType(building.Type());
        // Must come before layerOf(), whose result is used as an index and makes sense only for
        // services.
        if (!isCentreServiceBuilding(building.Type()) || !isService(service)) continue;
        int rank = building.buildingUpgradeRank();
        // Calculates as if this building had already been upgraded. It comes before the check of
        // the rank, so that a building of rank 0 counts as rank 1.
        if (building.buildingID == upgradedID) rank = nextRank(building, shard, rank);
        if (rank < 1) continue;
        // The base boost is added once per building, whatever its rank: rank 3 with a boost of 5
        // and a base of 10 turns 100 into 125. Several buildings for the same service add up.
        percents[size_t(layerOf(service))] +=
            rank * getBuildingCentreBoostvalue(building.Type()) + getCentreBaseBoost(service);
    }
    return percents;
}

// Unused part of the agreed interface:

std::vector<TransientUserData> getTransientBuildings(const Shard& shard, PlayerID player)
{
    std::vector<TransientUserData> items;
    for (const Building& building : shard.getPlayerBuildings(player)) {
        if (building.Type() == buildingTypes::ExitArch) continue;
        items.push_back({.ItemCategory = toInt(ItemCategory::TYPE_BUILDING),
                         .ItemType = toInt(building.Type()),
                         .level = building.buildingUpgradeRank(),
                         .data = building.buildingID,
                         .secondsLeft = building.secondsLeft(shard.gameTick())});
    }
    return items;
}

std::vector<Building> getAllSacredSpaceBuildings(const Shard& shard) { return getBarbHuts(shard); }

std::vector<Building> getCentreFireBuildings(const Shard& shard)
{
    return shard.findBuildings([](const Building& building) { return isBuildingFireRiotDestroyable(building.Type()); });
}
