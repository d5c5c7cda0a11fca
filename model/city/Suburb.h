#pragma once

#include "model/rules/Player.h"
#include "model/shard/Shard.h"

// What happens to a whole suburb, which is a player's part of a city.

/// Gives the coins and points stored in a building to the owner, even above the owner's limits. Called before the
/// building is removed.
void collectStoredPoints(Player& player, const Building& source);
/// Whole units of goods that wait in a workshop; other buildings keep none.
int countWaitingGoods(const Building& source);
/// Adds goods of the kind that `source` makes to the store.
void addGoods(ShardResources store, const Building& source, int amount);

/// A forum that moves with its owner.
struct MovedForum {
    buildingTypes type = buildingTypes::Empty;  // Empty = there was none
    int32_t secondsLeft = 0;                    // until its upgrade is complete
};

/// Removes all buildings of the player from the map and frees the player's slot. Buildings and goods, including those
/// still in producers, stay in the vault until the player has a new place for this suburb. `cityID` is the suburb's
/// PlayerCityData::ID, which stays the same there.
MovedForum moveSuburbToVault(Shard& shard, Player& player, int cityID);

/// Removes the player from the cards played in a city or town, because another player may get the same number. The
/// cards stay in effect. Without `player` it applies to all cards.
void clearCardOwners(Shard& shard, std::optional<PlayerID> player);

/// Restores the player's possessions in a new place: the level of the forum, and the goods, even above their capacity.
void restoreFromVault(Shard& shard, Player& player, int cityID, const MovedForum& forum);
