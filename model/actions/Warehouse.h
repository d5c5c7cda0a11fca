#pragma once

#include "model/rules/Player.h"
#include "model/shard/ShardResources.h"

/// The most that a player can store of a commodity in each of his cities, or of coins in his purse.
double GetCommodityStorageCap(const Player& player, Commodities commodity);

/// Room in a player's store in a city; what lies above its limit already may stay.
double roomFor(const Player& player, const ShardResources& resources, Commodities commodity);
double roomForCoins(const Player& player);
