#pragma once

#include "model/rules/Player.h"
#include "model/shard/Shard.h"

// A player's part of a city as a whole.

/// What waits in a building that is taken down stays its owner's, also above the room that he has: coins and points …
void fetchPoints(Player& player, const Building& source);
/// Whole units of goods that wait in a workshop; other buildings keep none.
int countWaitingGoods(const Building& source);
void putIntoStore(ShardResources store, const Building& source, int amount);

/// Takes everything off the map that he has built, and frees his place. Buildings and goods, also those that nobody has
/// fetched yet, wait for the day on which his slot `cityID` has a city again; what kind of forum he had is answered.
buildingTypes takeDownSuburb(Shard& shard, Player& player, int cityID);

/// Cards that `player` has played in a city or town work on, but name nobody from now on: another player may get that
/// number. Without a player, all cards.
void forgetCardPlayers(Shard& shard, std::optional<PlayerID> player = {});

/// He has a new place: his forum is as great as it was, and his goods are back, also above their room.
void returnBelongings(Shard& shard, Player& player, int cityID, buildingTypes forumType);
