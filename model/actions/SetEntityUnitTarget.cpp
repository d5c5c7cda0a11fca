#include "model/actions/SetEntityUnitTarget.h"

#include "model/layer/Combat.h"
#include "model/layer/Movement.h"
#include "model/shard/Tiles.h"

#include <memory>

using enum ErrorCodes;

namespace {

constexpr int kGoHome = -1;
constexpr PlayerID kVisitor{-2};  // a legion's owner who has no forum here
constexpr int longestWalk = 1023;

/// Where the player wants it; none for an order that this map can't fulfil.
std::optional<IPoint> targetOf(const Shard& shard, const EPtr& legion, const SetEntityUnitTargetParams& request,
                               LayerData& data)
{
    if (request.atX != kGoHome)
        return Shard::isOnMap(request.atX, request.atY) ? std::optional(IPoint(request.atX, request.atY))
                                                        : std::nullopt;
    for (const Building& building : shard.getPlayerBuildings(legion.E2_Player())) {
        if (building.Type() != buildingTypes::Barracks || building.B4_LegionID() != legion.E4_LegionOrArmyID())
            continue;
        const IPoint yard(building.X() + 2, building.Y() + 2);
        if (yard == tileOf(legion) || isMapLocationValidForLegionPlacement(shard, yard.x, yard.y)) return yard;
        return findClosestLegionMarkerLocation(data, shard, yard);
    }
    return {};
}

bool isVisitor(const Shard& shard, const Player& player) { return shard.findPlayer(player.userID) == PlayerID::Nobody; }

/// A command point for two steps, but for nothing where he lives. None when there is no way.
std::optional<int> costOfWalk(LayerData& data, const Shard& shard, const Player& player, const EPtr& legion,
                              IPoint target)
{
    if (!spreadMovementLegion(data, shard, tileOf(legion), target, longestWalk, legion, false)) return {};
    return isVisitor(shard, player) ? (tracebackRoute(data, shard, entityType::LegionMarker, target).steps + 1) / 2 : 0;
}

}

ErrorCodes SetEntityUnitTarget::check(const Shard& shard, const Player& player, const Params& request)
{
    const auto legion = shard.getEPtr(request.thisEntityID);
    const PlayerID playerID = shard.findPlayer(player.userID);
    if (!legion || legion->E1_Type() != entityType::LegionMarker ||
        legion->E2_Player() != (isVisitor(shard, player) ? kVisitor : playerID))
        return ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_YOUR_ENTITY;  // whose of all visitors it is, the server knows

    const auto data = std::make_unique<LayerData>();
    const auto target = targetOf(shard, *legion, request, *data);
    if (!target)
        return request.atX == kGoHome ? ERROR_CODE_SET_ENTITY_UNIT_TARGET__NO_HOME_BUILDING
                                      : ERROR_CODE_SET_ENTITY_UNIT_TARGET__INVALID_TARGET_LOCATION;
    if (*target == tileOf(*legion)) return ERROR_CODE_SET_ENTITY_UNIT_TARGET__ALREADY_AT_TARGET;
    if (shard.tile(target->x, target->y).combat() != 0)
        return ERROR_CODE_SET_ENTITY_UNIT_TARGET__TARGET_LOCATION_OCCUPIED;
    if (!isMapLocationValidForLegionPlacement(shard, target->x, target->y))
        return ERROR_CODE_SET_ENTITY_UNIT_TARGET__INVALID_TARGET_LOCATION;
    if (!canLegionMove(shard, *legion, -1)) return ERROR_CODE_SET_ENTITY_UNIT_TARGET__ENEMY_BLOCKING_MOVE;
    const auto cost = costOfWalk(*data, shard, player, *legion, *target);
    if (!cost) return ERROR_CODE_SET_ENTITY_UNIT_TARGET__INVALID_TARGET_LOCATION;
    return player.commandPoints() >= *cost ? kAccepted : ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_ENOUGH_COMMAND_POINTS;
}

ErrorCodes SetEntityUnitTarget::grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply)
{
    const auto legion = *shard.getEPtr(request.thisEntityID);
    const auto data = std::make_unique<LayerData>();
    const IPoint target = *targetOf(shard, legion, request, *data);
    reply.entityID = request.thisEntityID;
    reply.origX = legion.E2_X();
    reply.origY = legion.E2_Y();
    player.spendCommandPoints(costOfWalk(*data, shard, player, legion, target).value_or(0));
    reply.newX = target.x;
    reply.newY = target.y;
    reply.returningHome = request.atX == kGoHome;
    return kAccepted;
}

void SetEntityUnitTarget::apply(Shard& shard, const ReturnData& granted)
{
    auto legion = shard.getEPtr(granted.entityID);
    if (!legion || !legion->exists() || !Shard::isOnMap(granted.newX, granted.newY)) return;
    removeFromCombatLayer(shard, *legion);
    legion->set_E2_TargetX(static_cast<int16_t>(granted.newX));
    legion->set_E2_TargetY(static_cast<int16_t>(granted.newY));
    arriveAtTarget(*legion);
    legion->set_E1_State(eStates::LegionAfterMove);
    addToCombatLayer(shard, *legion);
}
