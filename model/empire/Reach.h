#pragma once

#include "model/empire/MapDefinition.h"
#include "model/empire/Places.h"
#include "model/rules/GameSettings.h"

// The places that a city can claim, and the legions that prevent it.

/// A stronghold prevents claims on the neighbouring towns and villages of its province until it is dominated. Returns
/// the one that prevents claims on this place, or -1.
int64_t lockingStronghold(const Places& places, const MapDefinition& map, int64_t shardID);
bool isLockedByStronghold(const Places& places, const MapDefinition& map, int64_t shardID);

/// Returns whether a place is close enough to the city's territory to be claimed, and not locked by a stronghold.
/// Strongholds and capitals can be claimed by all cities.
bool canClaimFrom(const Places& places, const MapDefinition& map, int64_t cityShardID, int64_t targetShardID);

/// Which legions with an intact fort stand before a place.
struct LegionsAt {
    // Legions of any player
    bool hasAttackers = false;
    bool hasDefenders = false;
    // The player's own legions
    bool hasOwnAttackers = false;
    bool hasOwnDefenders = false;

    bool isBesieged() const { return hasAttackers && !hasDefenders; }
};
/// `legions` are the player's own legions, which may be newer than their copies in `places`.
LegionsAt describeLegionsAt(const Places& places, int64_t userID, const std::vector<Legion>& legions, int64_t shardID,
                            DateTime now);

/// Owned towns, strongholds and capitals can be besieged, villages and cities can't.
bool canBeBesieged(const Place& place);
/// Returns the number of imperial points that a place loses to besieging legions at noon and at midnight. The loss
/// grows with the number of losses so far, but never includes the last point; a single defender prevents it.
int getIPDecay(const Places& places, const Place& place, DateTime now);
constexpr auto kTimeBetweenDecays = GameSettings::IP_DECAY_PERIOD_INHOURS * 1h;
