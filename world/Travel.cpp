#include "world/Travel.h"

#include "model/layer/Combat.h"
#include "model/rules/Cards.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"
#include "world/Legions.h"

#include <algorithm>

using enum ErrorCodes;
using namespace ShardIdentifier;

namespace {

constexpr PlayerID kVisitor{-2};  // in a place where he has no forum

bool isHome(const Citizen& citizen, int64_t shardID)
{
    return std::ranges::any_of(citizen.cityData,
                               [&](const PlayerCityData& city) { return city.thisShardID == shardID; });
}

int travelSeconds(const Citizen& citizen, int64_t from, int64_t to)
{
    int seconds = getLegionMoveSpeedInSeconds(from, to, citizen.currentEpoch);
    if (const CardDefinitionData* card = findCardInPlay(citizen.accountCards, CardEffectType::Army_Speed_Boost))
        seconds /= std::max(1, card->iEffectValue);
    return isHome(citizen, from) && isHome(citizen, to) ? seconds : seconds + GameSettings::LEGION_MOVE_BASE_TIME;
}

/// Where a legion appears that comes into a place.
IPoint gateOf(const Shard& shard, const Citizen& citizen)
{
    const IPoint forum = shard.findForumXYForUserID(citizen.userID);
    return forum.isEmpty()
               ? IPoint(GameSettings::RESOURCE_SHARD_ENTRY_POINT_X, GameSettings::RESOURCE_SHARD_ENTRY_POINT_Y)
               : forum + IPoint(1, 1);
}

ErrorCodes enter(World& world, Citizen& citizen, Legion& legion, int64_t shardID, bool asFriend,
                 MoveLegion_ReturnData& reply)
{
    City* city = world.visit(shardID);
    if (!city) return ERROR_CODE_MOVE_LEGION__LEGION_NOT_ALLOWED_IN_THIS_SHARD_TYPE;
    Shard& shard = city->shard;
    const PlayerID resident = shard.findPlayer(citizen.userID);
    if (isPlayerShard(shardID) && resident == PlayerID::Nobody && !asFriend)
        return ERROR_CODE_MOVE_LEGION__LEGION_CANT_ENTER_AS_HOSTILE;

    const int markerID = placeMarker(shard, gateOf(shard, citizen), resident == PlayerID::Nobody ? kVisitor : resident);
    auto marker = shard.getEPtr(markerID);
    if (!marker) return ERROR_CODE_MOVE_LEGION__ENTERING_SHARD_COULDNT_MAKE_EPTR;
    marker->set_E4_LegionOrArmyID(legion.legionID);
    marker->set_E1_FriendToCity(isPlayerShard(shardID));
    legion.currentShard = legion.activeShard = shardID;
    legion.currentShardEntityID = markerID;
    legion.startShard = legion.destShard = -1;
    updateMarker(world, citizen, legion.legionID);
    reply.legionMarkerEPtr = marker->getAsByteArray();
    reply.entityID = markerID;
    return kAccepted;
}

}

ErrorCodes leaveShard(World& world, Citizen&, Legion& legion)
{
    City* city = legion.currentShard > 0 ? world.city(legion.currentShard) : nullptr;
    auto marker = city ? city->shard.getEPtr(legion.currentShardEntityID) : std::nullopt;
    if (!marker) return ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_CURRENTLY_AVAILABLE;
    if (!canLegionMove(city->shard, *marker, -1)) return ERROR_CODE_SET_ENTITY_UNIT_TARGET__ENEMY_BLOCKING_MOVE;
    if (std::ranges::none_of(*legion.formations,
                             [](const Cohort_FormationSetup& cohort) { return cohort.currentOccupancy > 0; }))
        return ERROR_CODE_SET_ENTITY_UNIT_TARGET__DESTROYED_CANT_LEAVE_CITY;
    removeFromCombatLayer(city->shard, *marker);
    marker->clearEntity();
    legion.startShard = legion.destShard = legion.currentShard;
    legion.startTime = legion.arrivalTime = world.now();
    legion.currentShard = legion.activeShard = -1;
    legion.currentShardEntityID = -1;
    legion.cancelled = false;
    return kAccepted;
}

ErrorCodes moveLegion(World& world, Citizen& citizen, const MoveLegionParams& request, MoveLegion_ReturnData& reply)
{
    Legion* legion = findLegion(citizen, request.legionID);
    if (!legion) return ERROR_CODE_MOVE_LEGION__UNKNOWN_LEGION;
    const int64_t target = request.targetShardID;
    const bool isEnterable = isPlayerShard(target) || isResourceShard(target) || isBarbarianStrongholdShard(target) ||
                             isSacredSpaceShard(target);
    if (world.map.getShardIDFromXY(int32_t(target)) != target || !isEnterable)
        return ERROR_CODE_MOVE_LEGION__LEGION_NOT_ALLOWED_IN_THIS_SHARD_TYPE;

    if (legion->currentShard > 0) {
        if (legion->currentShard == target) return ERROR_CODE_MOVE_LEGION__INVALID_JOURNEY;
        if (leaveShard(world, citizen, *legion) != kAccepted) return ERROR_CODE_MOVE_LEGION__LEGION_NOT_ON_EMPIREMAP;
    }
    if (legion->arrivalTime > world.now()) return ERROR_CODE_MOVE_LEGION__LEGION_STILL_MOVING;

    reply.newShardID = target;
    reply.updateID = world.updateID();
    if (legion->destShard == target) {
        if (const ErrorCodes refusal = enter(world, citizen, *legion, target, request.asFriend, reply);
            refusal != kAccepted)
            return refusal;
    } else {
        legion->startShard = legion->destShard;
        legion->destShard = target;
        legion->startTime = world.now();
        legion->arrivalTime = world.now().plusSeconds(travelSeconds(citizen, legion->startShard, target));
        legion->hostile = !request.asFriend;
        legion->cancelled = false;
    }
    reply.legion = *legion;
    return kAccepted;
}

ErrorCodes cancelMove(World& world, Legion& legion)
{
    if (legion.currentShard > 0 || legion.arrivalTime <= world.now()) return ERROR_CODE_CANCEL_MOVE_LEGION__NOT_MOVING;
    if (legion.cancelled) return ERROR_CODE_MOVE_LEGION__ALREADY_CANCELLED;
    const int64_t walked = world.now().ticks - legion.startTime.ticks;
    std::swap(legion.startShard, legion.destShard);
    legion.arrivalTime = {world.now().ticks + walked, world.now().kind};
    legion.startTime = world.now();
    legion.cancelled = true;
    return kAccepted;
}
