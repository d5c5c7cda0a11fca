#pragma once

#include "model/rules/Player.h"
#include "model/shard/ShardResources.h"

/// Room in a player's store in a city; what lies above its limit already may stay.
double roomFor(const Player& player, const ShardResources& resources, Commodities commodity);
double roomForCoins(const Player& player);
