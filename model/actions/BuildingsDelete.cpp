#include "model/actions/BuildingsDelete.h"

#include "model/actions/Placement.h"
#include "model/actions/Warehouse.h"
#include "model/city/BuildTeams.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Suburb.h"
#include "model/city/Threats.h"
#include "model/city/Vault.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Quests.h"
#include "model/shard/Tiles.h"

using enum ErrorCodes;

namespace {

int removalCostAt(const Shard& shard, IPoint tile)
{
    return shard.tile(tile).isPlayersRoad() ? GameSettings::ROAD_DELETE_COST : GameSettings::BUILDING_VAULT_COST;
}

}

BuildingsDelete::Obstacle BuildingsDelete::findObstacle(const Shard& shard, const Building& building, int64_t gameTick)
{
    if (!buildingCanBeDeleted(building.Type())) return Obstacle::Type;
    if (building.isConstructing(gameTick)) return Obstacle::Construction;
    if (isContested(shard, building)) return Obstacle::Battle;
    if (isHeldByBarbarians(shard, building)) return Obstacle::Barbarians;
    return hasBlockingRadius(building.Type()) && building.isFortForumDamaged(gameTick) ? Obstacle::Damage
                                                                                       : Obstacle::None;
}

ErrorCodes BuildingsDelete::check(const Shard& shard, const Player& player, const Params& request)
{
    const IPoint tile(request.atX, request.atY);
    if (!Shard::isOnMap(tile)) return ERROR_CODE_DELETE_BUILDING__CANT_DELETE_THIS_TYPE;
    const auto building = buildingOn(shard, tile);
    const PlayerID owner = building ? building->Player() : shard.getOwnerDataXY(tile);
    if (!shard.isUser(owner, player.userID)) return ERROR_CODE_DELETE_BUILDING__DONT_OWN_BUILDING;

    if (building) {
        switch (findObstacle(shard, *building, shard.nextUpdateTick())) {
        case Obstacle::None: break;
        case Obstacle::Battle: return ERROR_CODE_MOVEBUILDING__UNDER_ATTACK;
        case Obstacle::Damage: return ERROR_CODE_DELETE_BUILDING__CANT_DELETE_FORT_DAMAGED;
        default: return ERROR_CODE_DELETE_BUILDING__CANT_DELETE_THIS_TYPE;
        }
    } else if (!shard.tile(tile).isPlayersRoad()) {
        return ERROR_CODE_DELETE_BUILDING__CANT_DELETE_THIS_TYPE;
    } else if (!isRemovableRoad(shard, owner, tile)) {
        return ERROR_CODE_DELETE_BUILDING__CANT_DELETE_THIS_ROAD;
    }
    return player.commandPoints() >= removalCostAt(shard, tile) ? kAccepted
                                                                : ERROR_CODE_DELETE_BUILDING__NOT_ENOUGH_COMMAND_POINTS;
}

void BuildingsDelete::grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply)
{
    player.spendCommandPoints(removalCostAt(shard, {request.atX, request.atY}));
    reply.buildingID = 0;  // a road tile
    reply.locationX = request.atX;
    reply.locationY = request.atY;
    const auto building = buildingOn(shard, {request.atX, request.atY});
    if (!building) return;

    reply.buildingID = building->buildingID;
    reply.locationX = building->X();
    reply.locationY = building->Y();
    collectStoredPoints(player, *building);
    reply.numResourcesCollected = countFetchedGoods(shard, player, *building);
    putIntoVault(player, shard.ShardID, *building);
    reply.transientItems = player.transientItems;
}

void BuildingsDelete::apply(Shard& shard, const ReturnData& granted)
{
    if (!Shard::isOnMap(granted.locationX, granted.locationY)) return;
    shard.variables().set_VAR1_HouseConnectionsRecalc(true);
    if (granted.buildingID == 0) {
        if (shard.tile(granted.locationX, granted.locationY).isPlayersRoad())
            shard.tile(granted.locationX, granted.locationY).set_type(logicType::Grass);
        return;
    }
    auto building = shard.findBuilding(granted.buildingID);
    if (!building || tileOf(*building) != IPoint(granted.locationX, granted.locationY)) return;
    if (const auto slot = shard.getPlayerSlot(building->Player())) {
        addGoods(*slot, *building, granted.numResourcesCollected);
        removeBuildingFromBuildTeam(*slot, granted.buildingID);  // the building may have just been completed
    }
    removeBuilding(shard, *building, Remains::Grass);
}

int BuildingsDelete::countFetchedGoods(const Shard& shard, const Player& player, const Building& building)
{
    return countFitting(shard, player, getCommodityTypeFromBuildingType(building.Type()), countWaitingGoods(building));
}

void BuildingsDelete::updateStatistics(Player& player, const Params&, const ReturnData& reply)
{
    if (reply.buildingID > 0) count(player, Statistics::STAT_Vault_Building);  // roads don't go into the vault
}
