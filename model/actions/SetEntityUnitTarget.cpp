#include "model/actions/SetEntityUnitTarget.h"

#include "model/layer/Combat.h"
#include "model/layer/Movement.h"
#include "model/shard/Tiles.h"

#include <memory>

using enum ErrorCodes;

namespace {

constexpr int kGoHome = -1;
constexpr int longestWalk = 1023;

/// Where the player wants it; none for an order that this map can't fulfil.
std::optional<IPoint> targetOf(const Shard& shard, const EPtr& legion, const SetEntityUnitTargetParams& request, LayerData& data)
{
    if (request.atX != kGoHome) return Shard::isOnMap(request.atX, request.atY) ? std::optional(IPoint(request.atX, request.atY)) : std::nullopt;
    for (const Building& building : shard.getPlayerBuildings(legion.E2_Player())) {
        if (building.Type() != buildingTypes::Barracks || building.B4_LegionID() != legion.E4_LegionOrArmyID()) continue;
        const IPoint yard(building.X() + 2, building.Y() + 2);
        if (yard == tileOf(legion) || isMapLocationValidForLegionPlacement(shard, yard.x, yard.y)) return yard;
        return findClosestLegionMarkerLocation(data, shard, yard);
    }
    return {};
}

}

ErrorCodes SetEntityUnitTarget::check(const Shard& shard, const Player& player, const Params& request)
{
    const auto legion = shard.getEPtr(request.thisEntityID);
    const PlayerID playerID = shard.findPlayer(player.userID);
    if (!legion || legion->E1_Type() != entityType::LegionMarker || playerID == PlayerID::Nobody || legion->E2_Player() != playerID)
        return ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_YOUR_ENTITY;

    const auto data = std::make_unique<LayerData>();
    const auto target = targetOf(shard, *legion, request, *data);
    if (!target) return request.atX == kGoHome ? ERROR_CODE_SET_ENTITY_UNIT_TARGET__NO_HOME_BUILDING : ERROR_CODE_SET_ENTITY_UNIT_TARGET__INVALID_TARGET_LOCATION;
    if (*target == tileOf(*legion)) return ERROR_CODE_SET_ENTITY_UNIT_TARGET__ALREADY_AT_TARGET;
    if (shard.tile(target->x, target->y).combat() != 0) return ERROR_CODE_SET_ENTITY_UNIT_TARGET__TARGET_LOCATION_OCCUPIED;
    if (!isMapLocationValidForLegionPlacement(shard, target->x, target->y)) return ERROR_CODE_SET_ENTITY_UNIT_TARGET__INVALID_TARGET_LOCATION;
    if (!canLegionMove(shard, *legion, -1)) return ERROR_CODE_SET_ENTITY_UNIT_TARGET__ENEMY_BLOCKING_MOVE;
    const bool isReachable = spreadMovementLegion(*data, shard, tileOf(*legion), *target, longestWalk, *legion, false);
    return isReachable ? kAccepted : ERROR_CODE_SET_ENTITY_UNIT_TARGET__INVALID_TARGET_LOCATION;
}

ErrorCodes SetEntityUnitTarget::grant(const Shard& shard, Player&, const Params& request, ReturnData& reply)
{
    const auto legion = *shard.getEPtr(request.thisEntityID);
    const auto data = std::make_unique<LayerData>();
    const IPoint target = *targetOf(shard, legion, request, *data);
    reply.entityID = request.thisEntityID;
    reply.origX = legion.E2_X();
    reply.origY = legion.E2_Y();
    reply.newX = target.x;  // within his own city he walks for nothing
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
