#pragma once

#include "base/Find.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/Player.h"
#include "model/shard/Shard.h"

// The vault: a player's possessions outside of cities, such as buildings and goods of a lost city.

/// Returns the buildings in the vault that belong to this city.
std::vector<TransientUserData> getBuildingsInVault(const Player& player, int32_t cityID);
std::vector<TransientUserData> getBuildingsInVault(const Shard& shard, const Player& player);

/// Returns an item of the vault, or nullptr.
auto* findInVault(auto& player, int64_t itemID)
{
    return findIn(player.transientItems, itemID, &TransientUserData::ItemID);
}

/// When a captured house that the player has discarded disappears; DateTime() for the others.
inline DateTime deletionTime(const TransientUserData& item) { return {std::max<int64_t>(0, item.data)}; }
/// Houses that legions have captured and brought to one of the player's cities. A discarded house counts until it
/// disappears.
bool isCapturedHouse(const TransientUserData& item, DateTime now);
std::vector<TransientUserData> getCapturedHouses(const Player& player, int32_t cityID, DateTime now);

/// Counts the player's buildings of a type in the suburb and in the vault, as countBuildingType() does.
int countOwned(const Shard& city, const Player& player, buildingTypes type);
/// Returns whether the player can't place another building of this type in the city. A new one must leave room for
/// those in the vault; `isStored`: the building comes from there.
bool isLimitReached(const Shard& city, const Player& player, buildingTypes type, bool isStored = false);

/// Adds an item to the vault. `type` is a type of building or a commodity; `data` is the amount of goods, the ID of the
/// building or, for barracks, the ID of their legion.
TransientUserData& putIntoVault(Player& player, ItemCategory category, int type, int64_t data, int level = 0);
/// Adds a building of the shard, with the plan of its fort.
TransientUserData& putIntoVault(Player& player, int64_t shardID, const Building& building);

inline bool isBarracksOf(int32_t legionID, const TransientUserData& item)
{
    return item.ItemCategory == toInt(ItemCategory::TYPE_BUILDING) && item.ItemType == toInt(buildingTypes::Barracks) &&
           item.data == legionID;
}

/// Moves the plan of a building's fort into the vault. `itemID` is the ID of the building's item there.
void storeFortPlan(Player& player, int64_t shardID, int32_t buildingID, int64_t itemID);
/// Moves the plan back to the rebuilt building.
void restoreFortPlan(Player& player, int64_t itemID, int64_t shardID, int32_t buildingID);
