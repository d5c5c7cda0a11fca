#pragma once

#include "model/records/Cities.h"
#include "model/rules/Player.h"

class Shard;

/// The most that a player can loot from one barbarian hut, by commodity. It depends on the producers and houses in the
/// city and on those in the vault.
std::vector<int32_t> getBattleLootCaps(const Shard& city, PlayerID player, int epoch,
                                       const std::vector<TransientUserData>& buildingsInVault);
std::vector<int32_t> getBattleLootCaps(const Shard& city, const Player& player);
/// Returns the goods that players can loot from barbarians from this epoch on. In the first one it returns none.
std::vector<Commodities> newLootOf(int epoch);
/// Lowers the limits for barbarian armies, which carry less than a hut stores.
void lowerForArmies(std::vector<int32_t>& caps);
