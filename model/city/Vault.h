#pragma once

#include "model/rules/EconomyEnums.h"
#include "model/rules/Player.h"
#include "model/shard/Shard.h"

// What a player keeps that stands in no city: buildings, goods and collectors of a place that he has lost.

/// The buildings that wait for a place in this city.
std::vector<TransientUserData> getKeptBuildings(const Shard& shard, const Player& player);

/// Puts something away. `type` is the kind of building or commodity; `data` a building's number or legion, else how
/// much there is.
TransientUserData& putIntoVault(Player& player, ItemCategory category, int type, int64_t data, int level = 0);
