#include "model/actions/MoveBuilding.h"

#include "model/actions/Placement.h"
#include "model/actions/Upgrades.h"
#include "model/actions/Warehouse.h"
#include "model/city/BuildTeams.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Threats.h"
#include "model/rules/Construction.h"
#include "model/rules/GameSettings.h"
#include "model/shard/Tiles.h"

#include <cmath>
#include <tuple>

using enum ErrorCodes;

namespace {

enum class Change { Move, Upgrade, Cancel };

Change changeOf(const MoveBuildingParams& request)
{
    if (request.thisBuildingID < 0) return Change::Cancel;  // a request to cancel contains the ID negated
    return request.upgrade ? Change::Upgrade : Change::Move;
}

bool isUpgrading(const Building& building, int64_t gameTick)
{
    return building.isConstructing(gameTick) && hasLowerLevel(building);
}

ErrorCodes refusalOf(PlacementErrors fault)
{
    switch (fault) {
    case PlacementErrors::NoError: return kAccepted;
    case PlacementErrors::EntityInWay: return ERROR_CODE_MOVEBUILDING__CANT_PLACE_THERE_UNIT;
    case PlacementErrors::CantPlaceInThisCity: return ERROR_CODE_MOVEBUILDING__CANT_MOVE_IN_THISSHARD;
    case PlacementErrors::TooManyCloseBarbHuts: return ERROR_CODE_MOVEBUILDING__TOO_NEAR_BARBS;
    default: return ERROR_CODE_MOVEBUILDING__CANT_MOVE_TO_THIS_LOCATION_LOGIC;
    }
}

/// The urban points that the present upgrade has earned.
int urbanPointsEarned(const Building& building, const Player& player)
{
    Bytes record = building.getAsByteArray();  // a copy, so that the building itself stays as it is
    Building previousVersion(record);          // a view of the copy
    revertUpgrade(previousVersion);
    const int epoch = building.B1_UpgradeEpoch();
    return urbanPointsFor(previousVersion, epoch > 0 ? epoch : player.currentEpoch);
}

}

MoveBuildingParams MoveBuilding::orderToMove(const Building& building, IPoint northWest)
{
    return {.thisBuildingID = building.buildingID,
            .atX = northWest.x,
            .atY = northWest.y,
            .currentBuildingRank = -1,  // only matters for an upgrade
            .buildingType = building.Type()};
}

MoveBuildingParams MoveBuilding::orderToUpgrade(const Building& building, IPoint northWest)
{
    Params order = orderToMove(building, northWest);
    order.upgrade = true;
    order.currentBuildingRank = building.buildingUpgradeRank();
    return order;
}

MoveBuildingParams MoveBuilding::orderToCancel(const Building& building)
{
    Params order = orderToMove(building, tileOf(building));
    order.thisBuildingID = -building.buildingID;
    return order;
}

int MoveBuilding::CalculateBuildingMoveCPCost(const Building& building, IPoint target)
{
    return std::min(GameSettings::MOVE_BUILDING_MAX_COST, int(IPoint::Distance(tileOf(building), target)));
}

ErrorCodes MoveBuilding::check(const Shard& shard, const Player& player, const Params& request)
{
    const Change change = changeOf(request);
    const auto building = shard.findBuilding(std::abs(request.thisBuildingID));
    if (!building) return ERROR_CODE_MOVEBUILDING__BUILDING_DOESNT_EXIST;
    if (!shard.isUser(building->Player(), player.userID)) return ERROR_CODE_MOVEBUILDING__NOT_OWNER;
    const buildingTypes type = building->Type();
    if (request.buildingType != type) return ERROR_CODE_MOVEBUILDING__MISMATCHED_BUILDING_TYPE;

    if (change == Change::Cancel) {
        if (!isUpgrading(*building, shard.gameTick())) return ERROR_CODE_MOVEBUILDING__NOT_UPGRADING;
        // Houses that got a new place with this upgrade can't return, since the old place isn't recorded.
        if (isHouse(type) && needsNewPlace(getUpgradedType(type, -1)))
            return ERROR_CODE_MOVEBUILDING__CANT_CANCEL_THIS_HOUSE;
        // The urban points are taken back as well, because the next upgrade would earn them again.
        const bool hasPoints = player.relocationPoints >= urbanPointsEarned(*building, player);
        return hasPoints ? kAccepted : ERROR_CODE__URBAN_UPGRADE__NOT_ENOUGH_URBAN_POINTS;
    }
    if (building->isConstructing(shard.nextUpdateTick())) return ERROR_CODE_MOVEBUILDING__ALREADY_UPGRADING;
    // An attack on a building prevents any change; a battle for its fort only prevents moving.
    if (attackerOf(shard, *building) || (change == Change::Move && isLockedInBattle(*building)))
        return ERROR_CODE_MOVEBUILDING__UNDER_ATTACK;

    if (change == Change::Upgrade) {
        if (request.currentBuildingRank != building->buildingUpgradeRank())
            return ERROR_CODE_MOVEBUILDING__RANK_MISMATCH;
        if (const ErrorCodes refusal = checkUpgrade(shard, player, *building); refusal != kAccepted) return refusal;
        if (!needsNewPlace(type)) return kAccepted;
    } else if (!buildingCanBeMoved(type)) {
        return ERROR_CODE_MOVEBUILDING__CANNOT_MOVE_THIS_BUILDING_TYPE;
    }
    const buildingTypes placedType = change == Change::Upgrade ? getUpgradedType(type) : type;
    if (const ErrorCodes refusal =
            refusalOf(testPlacement(shard, player, placedType, {request.atX, request.atY}, building->buildingID));
        refusal != kAccepted)
        return refusal;
    if (change == Change::Move &&
        player.commandPoints() < CalculateBuildingMoveCPCost(*building, {request.atX, request.atY}))
        return ERROR_CODE_MOVEBUILDING__NOT_ENOUGH_COMMAND_POINTS;
    return kAccepted;
}

Figures MoveBuilding::figures(ErrorCodes refusal, const Shard& shard, const Player& player, const Params& request)
{
    if (refusal != ERROR_CODE__URBAN_UPGRADE__NOT_ENOUGH_URBAN_POINTS) return {};
    // Cancelling an upgrade takes back the urban points that it earned.
    const Building upgraded = *shard.getBuildingPtr(-request.thisBuildingID);
    return {Figure::number(urbanPointsEarned(upgraded, player)), Figure::number(player.relocationPoints)};
}

void MoveBuilding::grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply)
{
    const Change change = changeOf(request);
    const auto building = *shard.getBuildingPtr(std::abs(request.thisBuildingID));
    const auto slot = *shard.getUserShardResources(player.userID);
    Building changed(reply.buildingData.emplace(building.getAsByteArray()));  // changes are written into the reply

    if (change == Change::Cancel) {
        player.relocationPoints -= urbanPointsEarned(building, player);
        revertUpgrade(changed);
        reply.commodities = storeIn(shard, player)->commodities;
        for (const auto& [commodity, amount] : getUpgradeCosts(changed, shard.ShardID)) {
            const double returned = amount * double(GameSettings::UPGRADE_CANCEL_RETURN_PERCENT) / 100;
            if (commodity == Commodities::fakeCoin) player.coinBase += returned;
            else (*reply.commodities)[size_t(commodity)] += returned;
        }
    } else if (change == Change::Upgrade) {
        const std::vector<BuildingCost> costs = getUpgradePrice(shard, player, building);
        player.coinBase -= coinsOf(costs);
        player.relocationPoints += urbanPointsFor(building, player.currentEpoch);
        changed.set_B1_UpgradeEpoch(uint8_t(player.currentEpoch));
        Store store = *storeIn(shard, player);
        payGoods(store, costs);
        reply.commodities = store.commodities;
        const auto buildingTime = getUpgradeTime(shard, player, building);
        if (growsByType(building.Type())) changed.set_Type(getUpgradedType(building.Type()));
        else changed.set_buildingUpgradeRank(int16_t(building.buildingUpgradeRank() + 1));
        // 0 = finished at once
        changed.set_B5_CompletionTime(buildingTime > 0s ? shard.gameTick() + buildingTime / 1ms : 0);
    } else {
        reply.cpCost = CalculateBuildingMoveCPCost(building, {request.atX, request.atY});
        player.spendCommandPoints(reply.cpCost);
    }
    if (change == Change::Move || (change == Change::Upgrade && needsNewPlace(building.Type()))) {
        changed.set_X(int16_t(request.atX));
        changed.set_Y(int16_t(request.atY));
    }

    reply.buildingID = building.buildingID;
    reply.originalX = building.X();
    reply.originalY = building.Y();
    reply.origtype = building.Type();
    reply.locationX = changed.X();
    reply.locationY = changed.Y();
    reply.type = changed.Type();
    reply.gfx = 0;  // unused
    reply.upgrade = change == Change::Upgrade;
    reply.cancelled = change == Change::Cancel;
    reply.numWorkers = slot.SR2_NumWorkers();
}

void MoveBuilding::apply(Shard& shard, const ReturnData& granted)
{
    auto building = shard.findBuilding(granted.buildingID);
    if (!building || !granted.buildingData) return;
    Bytes record = *granted.buildingData;
    const Building changed(record);
    const int size = getBuildingSize(changed.Type());
    if (size < 1 || !getFootprint(changed).isOnMap()) return;

    const auto stateOf = [](const Building& version) {
        return std::tuple(tileOf(version), version.Type(), version.buildingUpgradeRank(), version.B5_CompletionTime());
    };
    if (stateOf(*building) == stateOf(changed)) return;  // the city's data contains the change already
    const int oldSize = getBuildingSize(building->Type());
    if (tileOf(*building) != tileOf(changed) || oldSize != size) {
        deleteBuildingLogic(shard, tileOf(*building), oldSize, building->Type(), Remains::Grass);
        occupyGround(shard, granted.buildingID, changed.Type(), tileOf(changed));
    }
    building->setFromByteArray(record);
    shard.variables().set_VAR1_HouseConnectionsRecalc(true);

    auto slot = shard.getPlayerSlot(building->Player());
    if (!slot) return;
    if (granted.numWorkers > 0) slot->set_SR2_NumWorkers(int16_t(granted.numWorkers));
    if (granted.commodities)
        for (size_t i = 0; i < granted.commodities->size(); ++i)
            slot->setCommodity(Commodities(i), (*granted.commodities)[i]);
    removeBuildingFromBuildTeam(*slot, granted.buildingID);  // the team of a cancelled or previous upgrade
    if (granted.upgrade && changed.isConstructing(shard.gameTick())) useBuildTeam(shard, *slot, granted.buildingID);
}
