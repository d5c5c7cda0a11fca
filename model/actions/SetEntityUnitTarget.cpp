#include "model/actions/SetEntityUnitTarget.h"

#include "model/actions/Placement.h"
#include "model/city/Threats.h"
#include "model/layer/Barbarians.h"
#include "model/layer/Combat.h"
#include "model/layer/Directions.h"
#include "model/layer/Movement.h"
#include "model/rules/Buildings.h"
#include "model/rules/Legions.h"
#include "model/rules/Quests.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Tiles.h"

#include <algorithm>
#include <memory>

using enum ErrorCodes;

namespace {

/// Returns the tile beside an inactive stone circle or a producer of a town, to which legions are moved directly.
std::optional<IPoint> findTileAtBuilding(const Shard& shard, const EPtr& legion, int buildingID)
{
    const auto building = shard.findBuilding(buildingID);
    if (!building) return {};
    if (!building->isInactiveCircle() && !isBuildingResourceShardProductionBuilding(building->Type())) return {};
    return findPlaceAtBuilding(shard, legion, *building);
}

}

SetEntityUnitTarget::Walk SetEntityUnitTarget::plan(const Shard& shard, const Player& player, const Params& request,
                                                    LayerData& data)
{
    const auto legion = shard.findEntity(request.thisEntityID);
    if (!legion || !findLegion(player, markedLegionID(*legion)))
        return {ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_YOUR_ENTITY};
    if (secondsLocked(*legion) > 0) return {ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_CURRENTLY_AVAILABLE};

    const bool goesHome = request.atX == kGoHome;
    const bool goesToBuilding = request.atX == kToBuilding;
    std::optional<IPoint> target;
    if (goesHome) target = findLegionHome(shard, *legion, data);
    else if (goesToBuilding) target = findTileAtBuilding(shard, *legion, request.atY);
    else if (Shard::isOnMap(request.atX, request.atY)) target = IPoint(request.atX, request.atY);
    if (!target)
        return {goesHome ? ERROR_CODE_SET_ENTITY_UNIT_TARGET__NO_HOME_BUILDING
                         : ERROR_CODE_SET_ENTITY_UNIT_TARGET__INVALID_TARGET_LOCATION};

    const IPoint start = tileOf(*legion);
    if (*target == start) return {ERROR_CODE_SET_ENTITY_UNIT_TARGET__ALREADY_AT_TARGET};
    if (shard.tile(*target).combat() != 0) return {ERROR_CODE_SET_ENTITY_UNIT_TARGET__TARGET_LOCATION_OCCUPIED};
    // Newcomers' legions can't leave their suburb, because the guide expects only one legion in each suburb.
    const bool leavesSuburb =
        ShardIdentifier::isFeedInShard(shard.ShardID) && shard.getOwnerDataXY(*target) != legion->E2_Player();
    if (leavesSuburb || !isMapLocationValidForLegionPlacement(shard, *target))
        return {ERROR_CODE_SET_ENTITY_UNIT_TARGET__INVALID_TARGET_LOCATION};
    const bool isAttack = isAttackingCity(player, markedLegionID(*legion));
    if (!canLegionMove(shard, *legion, getLegionZone(shard, start, isAttack)))
        return {ERROR_CODE_SET_ENTITY_UNIT_TARGET__ENEMY_BLOCKING_MOVE};

    Walk walk;
    walk.tiles.push_back(*target);
    if (goesToBuilding) return walk;  // the legion is moved there directly
    const int range = goesHome ? kAnyDistance : getUnitMoveRange(toInt(entityType::LegionMarker), isAttack);
    if (!spreadMovementLegion(data, shard, start, *target, range, *legion, isAttack))
        return {ERROR_CODE_SET_ENTITY_UNIT_TARGET__INVALID_TARGET_LOCATION};
    const int numSteps = tracebackRoute(data, shard, entityType::LegionMarker, *target).steps;
    walk.tiles = tilesOfRoute(data, *target);
    std::ranges::reverse(walk.tiles);
    // Costs one command point for two steps, but nothing in the player's own city.
    if (!shard.isHomeOf(player.userID)) walk.commandPoints = (numSteps + 1) / 2;
    if (player.commandPoints() < walk.commandPoints)
        walk.refusal = ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_ENOUGH_COMMAND_POINTS;
    return walk;
}

ErrorCodes SetEntityUnitTarget::check(const Shard& shard, const Player& player, const Params& request)
{
    return plan(shard, player, request, *std::make_unique<LayerData>()).refusal;
}

ErrorCodes SetEntityUnitTarget::grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply)
{
    const Walk walk = plan(shard, player, request, *std::make_unique<LayerData>());
    if (walk.refusal != kAccepted) return walk.refusal;
    const auto legion = *shard.getEPtr(request.thisEntityID);
    reply.entityID = request.thisEntityID;
    reply.origX = legion.E2_X();
    reply.origY = legion.E2_Y();
    player.spendCommandPoints(walk.commandPoints);
    reply.newX = walk.tiles.back().x;
    reply.newY = walk.tiles.back().y;
    reply.returningHome = request.atX == kGoHome;
    return kAccepted;
}

void SetEntityUnitTarget::apply(Shard& shard, const ReturnData& granted)
{
    auto legion = shard.findEntity(granted.entityID);
    if (!legion) return;
    if (granted.leavingShard) return removeArmy(shard, *legion);
    if (!Shard::isOnMap(granted.newX, granted.newY)) return;
    moveLegionTo(shard, *legion, {granted.newX, granted.newY});
}

void SetEntityUnitTarget::updateStatistics(Player& player, const Params&, const ReturnData& reply)
{
    if (reply.returningHome) count(player, Statistics::STAT_Legion_Return_Home);
}
