#include "world/Travel.h"

#include "model/rules/GameSettings.h"
#include "model/rules/ShardIdentifier.h"
#include "world/Legions.h"

using enum ErrorCodes;
using namespace ShardIdentifier;

namespace {

constexpr PlayerID kVisitor{-2};  // in a place where he has no forum

/// Where a legion appears that comes into a place.
IPoint gateOf(const Shard& shard, const Citizen& citizen)
{
    const IPoint forum = shard.findForumXYForUserID(citizen.userID);
    return forum.isEmpty()
               ? IPoint(GameSettings::RESOURCE_SHARD_ENTRY_POINT_X, GameSettings::RESOURCE_SHARD_ENTRY_POINT_Y)
               : forum + IPoint(1, 1);
}

}

ErrorCodes goInside(World& world, Citizen& citizen, Legion& legion, MoveLegion_ReturnData& reply)
{
    const int64_t shardID = legion.destShard;
    City* city = world.visit(shardID);
    if (!city) return ERROR_CODE_MOVE_LEGION__LEGION_NOT_ALLOWED_IN_THIS_SHARD_TYPE;
    Shard& shard = city->shard;
    const PlayerID resident = shard.findPlayer(citizen.userID);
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
    reply.legion = legion;
    return kAccepted;
}
