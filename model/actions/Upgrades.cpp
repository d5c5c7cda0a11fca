#include "model/actions/Upgrades.h"

#include "model/actions/Placement.h"
#include "model/city/BuildTeams.h"
#include "model/city/CityCards.h"
#include "model/city/ServiceLayers.h"
#include "model/rules/Construction.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Houses.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/Services.h"

using enum ErrorCodes;

namespace {

constexpr int kHighestBarracksRank = 14;

/// Returns whether the house has the services that its next level requires.
bool hasServices(const Shard& shard, const Building& house)
{
    const HouseServicesInfo info = getServicesOfHouse(shard, house);
    for (int i = 0; i < kNumServiceLayers; ++i)
        if (info.level[i] < getHouseNeed(house.Type(), serviceOf(i))) return false;
    return true;
}

/// The rank up to which the player can upgrade buildings of a type. Producers can reach the highest one as soon as they
/// have been researched; most other buildings are limited by the level of their research.
int highestRank(const Player& player, buildingTypes type)
{
    if (type == buildingTypes::Barracks) return kHighestBarracksRank;
    const int level = getResearchLevel(player.researches, getProductionResearchFromBuildingType(type));
    // For buildings that make goods, the first level of the research opens all ranks.
    return makesGoods(type) && level > 0 ? GameSettings::MAX_PRODUCTION_BUILDING_LEVEL : level;
}

}

bool hasNextLevel(const Player& player, const Building& building)
{
    const buildingTypes type = building.Type();
    if (isHouse(type)) return isHouse(getUpgradedType(type));
    if (isForum(type)) return isForum(getUpgradedType(type));
    return hasUpgradePath(type) && building.buildingUpgradeRank() < highestRank(player, type);
}

bool hasLowerLevel(const Building& building)
{
    const buildingTypes type = building.Type();
    if (isHouse(type)) return type != buildingTypes::House_Hovel_1;
    if (isForum(type)) return type != buildingTypes::Forum_1;
    return building.buildingUpgradeRank() > 1;
}

void revertUpgrade(Building building)
{
    if (growsByType(building.Type())) building.set_Type(getUpgradedType(building.Type(), -1));
    else building.set_buildingUpgradeRank(int16_t(building.buildingUpgradeRank() - 1));
    building.set_B5_CompletionTime(0);
}

bool needsNewPlace(buildingTypes type)
{
    return isHouse(type) && getBuildingSize(getUpgradedType(type)) > getBuildingSize(type);
}

std::vector<BuildingCost> getUpgradeCosts(const Building& building, int64_t shardID)
{
    const buildingTypes type = building.Type();
    const buildingTypes next = getUpgradedType(type);
    std::vector<BuildingCost> costs;
    if (isForum(type)) {
        if (isForum(next)) costs.assign(getBuildingCosts(next).begin(), getBuildingCosts(next).end());
    } else if (isHouse(type)) {
        if (!isHouse(next)) return costs;
        for (const Commodities commodity : getCommodityOrder())
            if (const int needed = getHouseNeed(type, commodity); needed > 0 && isGoods(commodity))  // not for services
                costs.push_back({commodity, needed});
    } else {
        constexpr int kReductionPercent = 0;  // cards only lower the price of buildings of the centre
        for (const auto& [commodity, needed] :
             getProductionBuildingUpgradeCosts(type, building.buildingUpgradeRank(), shardID, kReductionPercent).costs)
            costs.push_back({commodity, needed});
    }
    return costs;
}

std::vector<BuildingCost> getUpgradePrice(const Shard& shard, const Player& player, const Building& building)
{
    // Upgrades are sent with the call that also moves buildings.
    return reducePriceInLesson(shard, player, TutorialCalls::MoveBuilding, building.Type(),
                               getUpgradeCosts(building, shard.ShardID));
}

int urbanPointsFor(const Building& building, int epoch)
{
    return getRelocationPointsForBuildingUpgrade(building.Type(), building.buildingUpgradeRank(), epoch);
}

std::chrono::seconds getUpgradeTime(const Shard& shard, const Player& player, const Building& building)
{
    const std::vector<Cards> cards = getCardsInPlay(shard, player.userID);
    return getBuildingUpgradeTimeInSeconds(shard, building, cards, player.currentEpoch) * 1s;
}

ErrorCodes checkUpgrade(const Shard& shard, const Player& player, const Building& building)
{
    if (!hasNextLevel(player, building)) return ERROR_CODE_MOVEBUILDING__NO_MORE_UPGRADES_AVAILABLE;
    if (!canPay(shard, player, getUpgradePrice(shard, player, building)))
        return ERROR_CODE_MOVEBUILDING__CANT_AFFORD_UPGRADE;
    if (isHouse(building.Type()) && !hasServices(shard, building)) return ERROR_CODE_MOVEBUILDING__CANT_AFFORD_UPGRADE;
    return hasFreeBuildTeam(shard, player) ? kAccepted : ERROR_CODE_MOVEBUILDING__NO_AVAILABLE_BUILD_TEAM;
}
