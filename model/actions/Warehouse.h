#pragma once

#include "model/rules/Buildings.h"
#include "model/rules/Player.h"
#include "model/rules/Store.h"
#include "model/shard/Shard.h"

#include <optional>

/// The capacity for a commodity in a city, by the player's research and the player's cards in play there.
double GetCommodityStorageCap(const Shard& shard, const Player& player, Commodities commodity);
/// The capacity of the player's purse in coins.
double getPurseCap(const Player& player);

/// What the player has of goods in this city, or of coins or points.
double amountHeld(const Shard& city, const Player& player, Commodities commodity);
/// The same where the goods come from `payer`.
double amountHeld(const Store& payer, const Player& player, Commodities commodity);
/// What the player has for a price in a city or town. A town's goods come from `payer`; while the client doesn't know
/// that store, there is enough.
double amountHeldFor(const BuildingCost& cost, const Shard& place, const Player& player,
                     const std::optional<Store>& payer);
/// The capacity of the same store, or of the purse; unlimited while the client doesn't know the store.
double storageCapFor(Commodities commodity, const Shard& place, const Player& player,
                     const std::optional<Store>& payer);

/// Returns the player's goods in this city, with the capacity for each; nothing if the player has no suburb here.
std::optional<Store> storeIn(const Shard& city, const Player& player);
/// The free capacity of a player's store in a city; 0 if the store is overfull, as after a card has ended.
double roomFor(const Shard& shard, const Player& player, Commodities commodity);
/// Returns how many of these units the store has room for.
int countFitting(const Shard& shard, const Player& player, Commodities commodity, int units);
double roomForCoins(const Player& player);
double roomForImperialPoints(const Player& player);
/// Puts goods into a player's store in a city as far as it has room. Returns how many whole units it was.
int putIntoStore(Shard& shard, const Player& player, Commodities commodity, int amount);
