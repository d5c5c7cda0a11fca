#pragma once

#include "model/records/Legions.h"
#include "model/rules/ShardIdentifier.h"

#include <vector>

// How legions are filled, and whom they meet.

struct Invasion {
    int numberOfArmies = 0;
    int MaxNumberArmies = 0;
    int armyStrength = 0;
    int MaxStrength = 0;
};
/// What a stronghold sends out; nothing for other places.
Invasion GetInvasionNumArmiesAndStrengthFromShardID(int64_t strongholdShardID);
/// How many of them a victory sends home: a quarter of those who came, as long as so many are left.
int countArmiesBeatenByVictory(int startingNumberArmies, int numberArmies);
/// How many more victories drive off those that are left.
int countVictoriesLeft(int startingNumberArmies, int numberArmies);

// The game doesn't use these yet.

/// Cities, villages, strongholds and sacred spaces are open to legions.
constexpr bool canLegionEnterThisShardType(int64_t shardID)
{
    using namespace ShardIdentifier;
    return isPlayerShard(shardID) || isResourceShard(shardID) || isBarbarianStrongholdShard(shardID) ||
           isSacredSpaceShard(shardID);
}

/// Puts new troops into the cohorts of their kind, one after the other. How many found no place.
int addTroopsToFormations(std::vector<Cohort_FormationSetup>& formations, TroopTypes troop, int numToAdd);
/// What it takes to fill all cohorts, a troop an entry.
std::vector<TroopTypes> makeTroopCreateListFromLegionFormations(const std::vector<Cohort_FormationSetup>& formations);
/// Research level of the barbarians at a stone circle; 0 for a level that no map has.
int getTroopLevelFromStoneCircleMapLevel(int mapLevel);
