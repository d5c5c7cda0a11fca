#pragma once

#include "model/empire/MapDefinition.h"
#include "model/empire/Places.h"
#include "model/rules/GameSettings.h"

// What a city can lay hands on, and who stands in its way.

/// A stronghold that nobody has dominated keeps everybody from the villages beside it in its province. -1: none does.
int64_t lockingStronghold(const Places& places, const MapDefinition& map, int64_t shardID);
bool isLockedByStronghold(const Places& places, const MapDefinition& map, int64_t shardID);

/// A place can be claimed from a city whose ground reaches it. Strongholds and capitals are open to everybody.
bool canClaimFrom(const Places& places, const MapDefinition& map, int64_t cityShardID, int64_t targetShardID);

/// The legions before a place that can fight.
struct Camp {
    bool hasAttackers = false, hasDefenders = false;  // of anybody
    bool hasOwnAttackers = false, hasOwnDefenders = false;
};
/// `legions`: the player's own. What `places` knows of them may be older.
Camp lookAtCamp(const Places& places, int64_t userID, const std::vector<Legion>& legions, int64_t shardID,
                DateTime now);

/// What besiegers take from a place's points at noon and at midnight: the longer they have been at it, the more. One
/// defender before it keeps them all.
int getIPDecay(int attackers, int defenders, int timesBefore);
/// Villages are too small for a siege.
bool canBeBesieged(int64_t shardID);
constexpr int kSecondsBetweenDecays = GameSettings::IP_DECAY_PERIOD_INHOURS * 3600;
