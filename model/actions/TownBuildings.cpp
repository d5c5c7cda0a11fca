#include "model/actions/TownBuildings.h"

#include "model/actions/Placement.h"
#include "model/actions/Upgrades.h"
#include "model/actions/Warehouse.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Threats.h"
#include "model/rules/Construction.h"
#include "model/rules/Quests.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/Services.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

bool canPay(const Store* store, const Player& player, std::span<const BuildingCost> costs)
{
    return store && std::ranges::all_of(costs, [&](const BuildingCost& cost) {
               return amountHeld(*store, player, cost.commodity) >= cost.amount;
           });
}

}

ErrorCodes BuildInTown::check(const Shard& town, const Player& player, const Store* store, const Params& request)
{
    const buildingTypes type = request.buildAction;
    if (!canBuildInTown(town, player)) return ERROR_CODE_PLACEBUILDING__DOESNT_CONTROL_SHARD;
    const bool isStored = request.transientID >= 0;
    if (isStored || type == buildingTypes::Empty || type != getProductionBuildingForResourceShard(town.ShardID))
        return ERROR_CODE_PLACEBUILDING__CANNOT_PLACE_THIS_BUILDING_TYPE;
    if (!canPlaceBuilding(player.researches, type)) return ERROR_CODE_PLACEBUILDING__BUILDING_NOT_RESEARCHED;
    if (const ErrorCodes refusal =
            PlaceBuilding::refusalOf(testPlacement(town, player, type, {request.atX, request.atY}));
        refusal != kAccepted)
        return refusal;
    if (!canPay(store, player, getBuildingCosts(type))) return ERROR_CODE_PLACEBUILDING__NOT_ENOUGH_RESOURCES;
    return hasFreeBuildTeam(town, player) ? kAccepted : ERROR_CODE_PLACEBUILDING__NO_AVAILABLE_BUILD_TEAM;
}

ErrorCodes BuildInTown::grant(const Shard& town, Player& player, Store& store, const Params& request, ReturnData& reply)
{
    reply.buildingID = findFreeBuilding(town);
    if (!reply.buildingID) return ERROR_CODE_PLACEBUILDING__NOT_ENOUGH_BUILDING_PLACES;
    const buildingTypes type = request.buildAction;
    player.coinBase -= coinsOf(getBuildingCosts(type));
    player.relocationPoints += getRelocationPointsForBuilding(type, player.currentEpoch);

    Building building(reply.buildingData.emplace());
    initBuilding(building, type, {request.atX, request.atY}, firstRankOf(type), PlayerID::Nobody);
    building.set_B8_BuildTeamUser(player.userID);
    building.set_B5_CompletionTime(town.gameTick() + getConstructionTime(town, player, type) / 1ms);
    reply.type = type;
    reply.gfx = 0;  // unused
    reply.locationX = request.atX;
    reply.locationY = request.atY;
    updateStore(store, reply);
    return kAccepted;
}

void BuildInTown::updateStore(Store& store, const ReturnData& granted)
{
    payGoods(store, getBuildingCosts(granted.type));
}

ErrorCodes UpgradeInTown::check(const Shard& town, const Player& player, const Store* store, const Params& request)
{
    const bool isCancellation = request.thisBuildingID < 0;  // contains the ID negated
    if (isCancellation) return ERROR_CODE_MOVEBUILDING__CANT_CANCEL_IN_TOWNS;
    if (!canBuildInTown(town, player)) return ERROR_CODE_MOVEBUILDING__DOESNT_CONTROL_SHARD;
    if (!request.upgrade) return ERROR_CODE_MOVEBUILDING__CANT_MOVE_IN_THISSHARD;
    const auto building = town.findBuilding(request.thisBuildingID);
    if (!building) return ERROR_CODE_MOVEBUILDING__BUILDING_DOESNT_EXIST;
    const buildingTypes type = building->Type();
    if (request.buildingType != type) return ERROR_CODE_MOVEBUILDING__MISMATCHED_BUILDING_TYPE;
    if (!isBuildingResourceShardProductionBuilding(type)) return ERROR_CODE_MOVEBUILDING__NO_MORE_UPGRADES_AVAILABLE;
    if (building->isConstructing(town.nextUpdateTick())) return ERROR_CODE_MOVEBUILDING__ALREADY_UPGRADING;
    if (attackerOf(town, *building)) return ERROR_CODE_MOVEBUILDING__UNDER_ATTACK;
    if (request.currentBuildingRank != building->buildingUpgradeRank()) return ERROR_CODE_MOVEBUILDING__RANK_MISMATCH;
    if (!hasNextLevel(player, *building)) return ERROR_CODE_MOVEBUILDING__NO_MORE_UPGRADES_AVAILABLE;
    if (!canPay(store, player, getUpgradeCosts(*building, town.ShardID)))
        return ERROR_CODE_MOVEBUILDING__CANT_AFFORD_UPGRADE;
    return hasFreeBuildTeam(town, player) ? kAccepted : ERROR_CODE_MOVEBUILDING__NO_AVAILABLE_BUILD_TEAM;
}

void UpgradeInTown::grant(const Shard& town, Player& player, Store& store, const Params& request, ReturnData& reply)
{
    const Building building = *town.getBuildingPtr(request.thisBuildingID);
    const std::vector<BuildingCost> costs = getUpgradeCosts(building, town.ShardID);
    player.coinBase -= coinsOf(costs);
    player.relocationPoints += urbanPointsFor(building, player.currentEpoch);
    payGoods(store, costs);
    reply.commodities = store.commodities;  // remaining goods

    Building upgraded(reply.buildingData.emplace(building.getAsByteArray()));
    const auto buildingTime = getUpgradeTime(town, player, building);
    upgraded.set_buildingUpgradeRank(int16_t(building.buildingUpgradeRank() + 1));
    upgraded.set_B5_CompletionTime(town.gameTick() + buildingTime / 1ms);
    upgraded.set_B8_BuildTeamUser(player.userID);
    reply.buildingID = building.buildingID;
    reply.originalX = reply.locationX = building.X();
    reply.originalY = reply.locationY = building.Y();
    reply.origtype = reply.type = building.Type();
    reply.gfx = 0;  // unused
    reply.upgrade = true;
}

void UpgradeInTown::apply(Shard& town, const ReturnData& granted)
{
    auto building = town.findBuilding(granted.buildingID);
    if (!building || building->Type() != granted.type || !granted.buildingData) return;
    building->setFromByteArray(*granted.buildingData);
}

void UpgradeInTown::updateStore(Store& store, const ReturnData& granted)
{
    if (!granted.commodities) return;
    const size_t numCommodities = std::min(store.commodities.size(), granted.commodities->size());
    std::copy_n(granted.commodities->begin(), numCommodities, store.commodities.begin());
}

void UpgradeInTown::updateStatistics(Player& player, const Params&, const ReturnData&)
{
    count(player, Statistics::STAT_TownBuildingUpgradeCount);
}
