#pragma once

#include "model/records/Armies.h"
#include "model/records/Legions.h"

#include <random>

// The army that defends a camp, a stronghold or a city. Damage is in percent: 0 unhurt, 100 dead.

/// The form used in calls and reports: 17 bytes, then 5 more for each building and 9 for each cohort.
Bytes ToArray(const ShardArmy_Army& army);
/// Returns nothing if the bytes are incomplete.
std::optional<ShardArmy_Army> FromArray(std::span<const uint8_t> bytes);

/// Returns an army with empty lists.
ShardArmy_Army emptyArmy();
/// Adds an unhurt cohort to the list, which must exist.
ShardArmy_Cohorts& addCohort(ShardArmy_Army& army, uint8_t type, uint8_t x, uint8_t y, uint8_t level);

bool isDamaged(const ShardArmy_Army& army);
int countLiving(const ShardArmy_Cohorts& cohort);  // troops

// Unused part of the agreed interface:

struct ArmyHps {
    float current = 0;
    float maximum = 0;
};
ArmyHps getHps(const ShardArmy_Army& army);
/// The damage of buildings and troops, one byte each; nothing for an undamaged army.
std::optional<Bytes> getInvasionDamage(const ShardArmy_Army& army);
/// Damage data that doesn't match the army is ignored.
void applyInvasionDamage(ShardArmy_Army& army, std::span<const uint8_t> damage);
/// Returns the army as an attacking legion and sets the level of each basic troop type in `research`. Fewer cohorts
/// attack players of low rank.
Legion ToLegion(const ShardArmy_Army& army, std::vector<int32_t>& research, int playerRank, std::mt19937& random);
