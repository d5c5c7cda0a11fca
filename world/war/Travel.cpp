#include "world/war/Travel.h"

#include "base/Find.h"
#include "model/actions/LegionOrders.h"
#include "model/city/PlayerInSlot.h"
#include "model/rules/EmpireMapEnums.h"
#include "model/rules/GameSettings.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Tiles.h"
#include "world/ScheduledEvents.h"
#include "world/maker/MapSide.h"
#include "world/war/Legions.h"
#include "world/war/SacredSpaces.h"

#include <array>

using enum ErrorCodes;
using namespace ShardIdentifier;

namespace {

/// Returns the outer end of the road on that side.
IPoint gateOfStronghold(StrongholdEntryPoint side)
{
    using enum StrongholdEntryPoint;
    const int clockwiseTurns = indexIn(std::array{North, East, South, West}, side);
    return MapSide(clockwiseTurns).turned(kStrongholdRoad.corner()).corner();  // it begins at the northern gate
}

/// Returns the tile where a legion enters a place: beside its barracks, at its owner's forum, or else at the gate that
/// `entry` names.
IPoint gateOf(const Shard& shard, const Citizen& citizen, const Legion& legion, int entry)
{
    using namespace GameSettings;
    if (const auto barracks = findBarracks(shard, shard.findPlayer(citizen.userID), legion.legionID))
        return yardOf(*barracks);
    if (const auto forum = shard.getUserForum(citizen.userID)) return centreOf(*forum);
    if (!isResourceShard(shard.ShardID)) return gateOfStronghold(StrongholdEntryPoint(entry));
    if (entry == toInt(TownEntryPoint::outpost))
        return {RESOURCE_SHARD_OUTPOST_ENTRY_POINT_X, RESOURCE_SHARD_OUTPOST_ENTRY_POINT_Y};
    return hasStoodIn(legion, shard.ShardID) ? IPoint(legion.markerX, legion.markerY)
                                             : IPoint(RESOURCE_SHARD_ENTRY_POINT_X, RESOURCE_SHARD_ENTRY_POINT_Y);
}

}

ErrorCodes enterPlace(World& world, Citizen& citizen, Legion& legion, int entry, MoveLegion_ReturnData& reply)
{
    const int64_t shardID = legion.destShard;
    City* city = world.visit(shardID);
    if (!city) return ERROR_CODE_MOVE_LEGION__LEGION_NOT_ALLOWED_IN_THIS_SHARD_TYPE;
    Shard& shard = city->shard;
    const PlayerID resident = shard.findPlayer(citizen.userID);
    const IPoint gate =
        isSacredSpaceShard(shardID) ? takeLane(world, citizen, legion) : gateOf(shard, citizen, legion, entry);
    if (!leadIn(citizen, legion, shard, gate, resident == PlayerID::Nobody ? PlayerID::Visitor : resident))
        return ERROR_CODE_MOVE_LEGION__ENTERING_SHARD_COULDNT_MAKE_EPTR;
    EPtr marker = *findMarker(shard, legion);
    // Only the owner's legions can enter towns and strongholds, so all legions there are friends.
    marker.set_E1_FriendToCity(!isSacredSpaceShard(shardID));
    reply.legionMarkerEPtr = marker.getAsByteArray();
    reply.entityID = legion.currentShardEntityID;
    reply.legion = legion;
    return kAccepted;
}

void recordHostilityAtStart(Citizen& owner, const Legion& legion, bool wasHostile)
{
    std::erase(owner.setOutHostile, legion.legionID);
    if (wasHostile) owner.setOutHostile.push_back(legion.legionID);
}

bool wasHostile(const Citizen& owner, const Legion& legion) { return contains(owner.setOutHostile, legion.legionID); }

static DateTime homecomingOf(const Legion& legion)
{
    return isComingHome(legion) ? legion.arrivalTime : DateTime::maximum();
}

DateTime nextHomecoming(const Citizen& citizen) { return earliestTime(citizen.legions, homecomingOf); }

void admitReturningLegions(World& world, Citizen& citizen)
{
    for (Legion& legion : citizen.legions) {
        if (homecomingOf(legion) > world.now()) continue;
        legion.CounterAttackReturnHomeTime = {};
        MoveLegion_ReturnData reply;  // not needed here
        // The legion enters at its barracks, so the side doesn't matter. If no tile is free there, it waits outside.
        enterPlace(world, citizen, legion, MoveLegion::kEnterHere, reply);
    }
}
