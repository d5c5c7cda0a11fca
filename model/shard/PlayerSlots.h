#pragma once

#include "model/rules/CardEnums.h"
#include "model/shard/ShardResources.h"

#include <optional>
#include <vector>

class Shard;

// What happens in a player's slot of a city. Times are game ticks in milliseconds.

/// A new rank, or a new leader. When the votes of a day change, what is left of the wait for the next one changes with
/// them.
void updateRankAndVotes(ShardResources resources, int rank, int64_t gameTick);

// Cards in play in a city. They fill the slot's entries from the first, in no order.

struct ShardInPlayCard {
    int slot = 0;  // entry
    int64_t startTick = 0;
    int64_t duration = 0;
    Cards cardType = Cards::None;
    int data = 0;
    int64_t userID = 0;  // the owner's, in cards that have run out
};
/// False when all fifty entries are taken.
bool addCard(ShardResources resources, const ShardInPlayCard& card);
std::vector<ShardInPlayCard> getShardInPlayCards(const ShardResources& resources);
/// Takes out the cards whose time is over, and answers them.
std::vector<ShardInPlayCard> removeExpiredCards(ShardResources resources, int64_t gameTick);
void cancelShardCard(ShardResources resources, const ShardInPlayCard& card, int64_t gameTick);
bool HasProductionCardInPlay(const ShardResources& resources);

// The last trade in a commodity; it sends a cart through the streets.

struct RecentTrade {
    int64_t tick = 0;
    bool buy = false;
};
void setRecentTrade(ShardResources resources, Commodities commodity, bool buy, int64_t gameTick);
std::optional<RecentTrade> getRecentTrade(const ShardResources& resources, Commodities commodity);

// What other players have collected in this one's suburb. They go by the number of their forum.

/// The other's place among the fifteen others; -1 for the player himself and for numbers that no forum has.
int getCollectionDataOffsetFromForumID(const ShardResources& resources, int otherForumID);
void addCurrentCollectionData(ShardResources resources, int forumID, double numCargoes);
void addCollectionsByOthers(ShardResources resources, Commodities commodity, int amount);
/// Whole cargoes yesterday.
int getYesterdaysCollectionDataFromForumID(const ShardResources& resources, int forumID);
int countCollectionCargoes(const ShardResources& resources);
/// A day has ended: today's collections become yesterday's, and their goods go into the city's history.
void copyDailyCollectionData(Shard& shard, int slotID);

// The game doesn't use this yet.
void clearCollectionData(ShardResources resources);
