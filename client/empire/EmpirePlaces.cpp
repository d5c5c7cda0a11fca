/*
 * Answers questions about single places of the map by looking up their state in the shared Things
 * at each call, so nothing is cached here. The methods start from shardID and go through status(),
 * the list of claims or the barbarians, so `things` must be set before those are called.
 */
#include "client/empire/EmpirePlaces.h"

#include "base/Find.h"
#include "client/Things.h"
#include "model/city/Occupants.h"
#include "model/empire/SacredSpaces.h"
#include "model/rules/Buildings.h"
#include "model/rules/ShardIdentifier.h"

using namespace ShardIdentifier;

const Place& CommonMapShardData::status() const
{
    // Static, so that the returned reference stays valid after the call.
    static const Place kUnknown{.cargoes = 0};  // nothing can be collected there
    const Place* place = things->places.find(shardID);
    return place ? *place : kUnknown;
}

ShardClaim CommonMapShardData::siege() const
{
    const auto* claim = findWhere(things->highestClaims, [this](const ShardClaim& candidate) {
        return isSamePlace(shardID, candidate.targetShardID);
    });
    return claim ? *claim : ShardClaim();
}

bool CommonMapShardData::barbPresence(DateTime now) const { return things->places.areBarbariansAt(shardID, now); }

int VillageMapData::cityLevelBand() const { return getCityLevelBand(status().cityLevel); }

int VillageMapData::activePlayerCount() const
{
    // In a sacred space, each player's legion has a lane of its own.
    return isPlayerShard(shardID) ? int(status().residents.size()) : countLanesInUse(status());
}

int VillageMapData::numPlayersCanExit() const { return countUsedUpLanes(status()); }

std::array<std::optional<ShardOccupancyData>, ShardLayout::kNumPlayerSlots> VillageMapData::occupancyData() const
{
    // A resident whose slot has no display position (a negative one) is left out; of two at the
    // same position, the later one stays.
    decltype(occupancyData()) shown;
    for (const ShardOccupancyData& occupant : status().residents)
        if (const int position = mapForumSlotToDisplaySlot(occupant.forumSlot, isRome(shardID)); position >= 0)
            shown[position] = occupant;
    return shown;
}

Commodities VillageMapData::CommodityType() const { return GetCommodityFromShardType(type); }
