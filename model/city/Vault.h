#pragma once

#include "model/rules/EconomyEnums.h"
#include "model/rules/Player.h"
#include "model/shard/Shard.h"

// What a player keeps that stands in no city: buildings, goods and collectors of a place that he has lost.

/// The buildings that wait for a place in this city.
std::vector<TransientUserData> getKeptBuildings(const Shard& shard, const Player& player);

/// Houses that legions have brought home and that wait in one of his cities; one that is sent away counts until it
/// goes.
bool isCapturedHouse(const TransientUserData& item, DateTime now);
std::vector<TransientUserData> getCapturedHouses(const Player& player, int32_t cityID, DateTime now);

/// For one more, besides those that stand in his suburb and those that are kept for it?
bool hasRoomForAHouse(const Shard& city, const Player& player);

/// Puts something away. `type` is the kind of building or commodity; `data` a building's number or legion, else how
/// much there is.
TransientUserData& putIntoVault(Player& player, ItemCategory category, int type, int64_t data, int level = 0);

/// The plan of a fort waits with its building, by the item's number.
void keepPlan(Player& player, int64_t shardID, int32_t buildingID, int64_t item);
void returnPlan(Player& player, int64_t item, int64_t shardID, int32_t buildingID);
