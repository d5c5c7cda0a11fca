#pragma once

#include "model/rules/CardEnums.h"
#include "model/shard/ShardResources.h"

#include <optional>
#include <vector>

class Shard;

// Operations on a player's slot of a city. Times are game ticks in milliseconds.

/// Updates the player's rank and the votes per day, which depend on the rank and on being the leader. If the number of
/// votes changes, the remaining time until the next vote is scaled.
void updateRankAndVotes(ShardResources slot, int rank, int64_t gameTick);

// Cards in play in a city. They occupy the first card entries of the player's slot, in any order.

struct ShardInPlayCard {
    int slot = 0;  // index of the card entry, not the player's slot
    int64_t startTick = 0;
    int64_t duration = 0;
    Cards cardType = Cards::None;
    int data = 0;
    int64_t userID = 0;  // the owner, only set for expired cards

    int64_t endTick() const { return startTick + duration; }
    bool isInPlay(int64_t gameTick) const { return endTick() >= gameTick; }
};
/// Returns false if all fifty entries are in use.
bool addCard(ShardResources slot, const ShardInPlayCard& card);
std::vector<ShardInPlayCard> getShardInPlayCards(const ShardResources& slot);
/// Removes the expired cards and returns them.
std::vector<ShardInPlayCard> removeExpiredCards(ShardResources slot, int64_t gameTick);
void cancelShardCard(ShardResources slot, const ShardInPlayCard& card, int64_t gameTick);
bool HasProductionCardInPlay(const ShardResources& slot);

// The last trade in a commodity, which is shown as a cart in the streets.

struct RecentTrade {
    int64_t tick = 0;
    bool isPurchase = false;
};
void setRecentTrade(ShardResources slot, Commodities commodity, bool isPurchase, int64_t gameTick);
std::optional<RecentTrade> getRecentTrade(const ShardResources& slot, Commodities commodity);

// Goods that other players collected in this player's suburb. The other players are identified by their forum.

/// Returns the index of another player among the fifteen others; -1 for the player's own forum and for invalid IDs.
int getCollectionDataOffsetFromForumID(const ShardResources& slot, int otherForumID);
/// Adds to what one player has collected today.
void addCurrentCollectionData(ShardResources slot, int forumID, double numCargoes);
/// Adds to what all others have collected of a commodity today, in units.
void addCollectionsByOthers(ShardResources slot, Commodities commodity, int amount);
/// Called when a forum gets a new owner. What the former one has collected still counts, but belongs to nobody.
void forgetCollector(ShardResources slot, int forumID);
/// Returns the whole cargoes that one player collected yesterday.
int getYesterdaysCollectionDataFromForumID(const ShardResources& slot, int forumID);
/// Returns the whole cargoes that all others collected yesterday.
int countCollectionCargoes(const ShardResources& slot);
/// Ends a day: today's collections become yesterday's, and their goods are written to the city's history.
void copyDailyCollectionData(Shard& shard, int slotID);
constexpr int kCommoditiesInHistory = kNumCommodities;  // fewer than SR_NUM_CollectionsStored
/// The index of a suburb's commodity in that history, VAR8_CollectionHistoryNew.
constexpr int historyIndexOf(int forumID, int commodity) { return (forumID - 1) * kCommoditiesInHistory + commodity; }

// Unused part of the agreed interface:
void clearCollectionData(ShardResources slot);
