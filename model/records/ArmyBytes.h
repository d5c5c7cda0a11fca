#pragma once

#include "model/records/Armies.h"
#include "model/records/Legions.h"

#include <random>

// The army that defends a camp, a stronghold or a city. Damage is in percent: 0 unhurt, 100 dead.

/// As calls and reports carry it: 17 bytes, 5 for each building and 9 for each cohort.
Bytes ToArray(const ShardArmy_Army& army);
/// None for a damaged form.
std::optional<ShardArmy_Army> FromArray(std::span<const uint8_t> bytes);

bool isDamaged(const ShardArmy_Army& army);

// The game doesn't use these yet.

struct ArmyHps {
    float current = 0;
    float most = 0;
};
ArmyHps getHps(const ShardArmy_Army& army);
/// What its buildings and troops have lost, one byte each; nothing for an unhurt army.
std::optional<Bytes> getInvasionDamage(const ShardArmy_Army& army);
/// Damage that doesn't fit the army changes nothing.
void applyInvasionDamage(ShardArmy_Army& army, std::span<const uint8_t> damage);
/// The army as an attacking legion. `research` gets the level of each basic troop type; the lower a player's rank, the
/// fewer of its cohorts march against him.
Legion ToLegion(const ShardArmy_Army& army, std::vector<int32_t>& research, int playerRank, std::mt19937& random);
