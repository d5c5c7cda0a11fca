#pragma once

#include "model/records/Armies.h"
#include "model/records/Legions.h"
#include "model/rules/ShardIdentifier.h"

#include <vector>

// The armies that strongholds send out, and how victories reduce them.

constexpr int32_t kNoInvasionMarker = 255;  // of a raid, which comes from a stronghold

struct Invasion {
    int numberOfArmies = 0;
    int MaxNumberArmies = 0;  // not used by the game
    int armyStrength = 0;
    int MaxStrength = 0;  // not used by the game
};
/// Returns the invasion that a stronghold sends out; empty for other places.
Invasion GetInvasionNumArmiesAndStrengthFromShardID(int64_t strongholdShardID);
/// Returns whether the army comes from a stronghold, not from beyond the border.
inline bool isRaid(const ClientInvasionData& army) { return army.InvasionMarker == kNoInvasionMarker; }
/// Returns whether the barbarian army has struck and only waits to return home.
inline bool hasStruck(const ClientInvasionData& army)
{
    return army.State == InvasionStates::WaitingAfterVillageIPAttack;
}
/// Returns whether the barbarian army will strike the place.
inline bool threatens(const ClientInvasionData& army, int64_t shardID)
{
    return ShardIdentifier::isSamePlace(army.DestShard, shardID) && !hasStruck(army);
}
/// Returns whether the barbarian army stands at its target.
inline bool hasArrived(const ClientInvasionData& army)
{
    return army.State == InvasionStates::Waiting || hasStruck(army) || army.State == InvasionStates::Holding;
}
/// When an army strikes the place that it has reached, or goes home after that. A battle delays it.
DateTime endOfStay(const ClientInvasionData& army);
/// The number of armies that a victory removes from an invasion: a quarter of the initial number, or all that are left.
int countArmiesBeatenByVictory(int startingNumberArmies, int numberArmies);
/// The glory for removing the last army of an invasion.
constexpr int getGloryForInvasion(int strength) { return strength + 1; }
/// The number of victories that it takes to remove the remaining armies.
int countVictoriesLeft(int startingNumberArmies, int numberArmies);

/// Cities, towns, strongholds and sacred spaces are open to legions.
constexpr bool canLegionEnterThisShardType(int64_t shardID)
{
    using namespace ShardIdentifier;
    return isPlayerShard(shardID) || isResourceShard(shardID) || isBarbarianStrongholdShard(shardID) ||
           isSacredSpaceShard(shardID);
}

/// Returns the troops needed to fill all cohorts, with an entry for each troop.
std::vector<TroopTypes> makeTroopCreateListFromLegionFormations(const std::vector<Cohort_FormationSetup>& formations);

// Unused part of the agreed interface:

/// Adds new troops to the cohorts of their type, one after the other. Returns the number of troops that didn't fit in.
int addTroopsToFormations(std::vector<Cohort_FormationSetup>& formations, TroopTypes troop, int numToAdd);
/// The research level of the barbarians at a stone circle; 0 for a level that no map has.
int getTroopLevelFromStoneCircleMapLevel(int mapLevel);
