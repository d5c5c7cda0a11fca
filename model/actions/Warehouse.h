#pragma once

#include "model/rules/Player.h"
#include "model/shard/Shard.h"

/// The most that a player can store of a commodity in a city, by his research and the cards that he has in play there.
double GetCommodityStorageCap(const Shard& shard, const Player& player, Commodities commodity);
/// The most coins that his purse holds.
double getPurseCap(const Player& player);

/// Room in a player's store in a city; what lies above its limit already may stay.
double roomFor(const Shard& shard, const Player& player, Commodities commodity);
double roomForCoins(const Player& player);
