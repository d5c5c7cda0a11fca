#pragma once

#include "model/records/Cities.h"
#include "model/rules/Player.h"

class Shard;

/// The most that one battle against a barbarian hut brings home, by commodity: what the player's stores and houses in
/// the city can take in, and those that he keeps for it.
std::vector<int32_t> getBattleLootCaps(const Shard& city, PlayerID player, int epoch,
                                       const std::vector<TransientUserData>& keptBuildings);
/// An army carries less than lies in a hut.
void lowerForArmies(std::vector<int32_t>& caps);
