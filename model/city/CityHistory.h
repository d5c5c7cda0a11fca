#pragma once

#include "model/shard/Shard.h"

#include <string>
#include <vector>

// What was given to a city, built up and opened there: a ring of entries, the oldest of which are written over. In a
// town, where nobody has a forum, entries name the user.

struct ShardHistory {
    int64_t amount = 0;
    int forumSlotID = 0;  // of the player; 0 = none
    int otherforumID = 0;
    ShardHistoryTypes type = ShardHistoryTypes(0);
    int64_t tick = 0;  // milliseconds
    int buildingID = 0;
    Commodities Commodity = Commodities::nothing;
    buildingTypes buildingType = buildingTypes::Empty;
    int64_t userID = -1;
    std::string userName;
    std::string otherUserName;
};

/// How many entries the ring has.
int capacityOf(const Shard& shard);

struct Donation {
    Commodities commodity;
    int64_t amount;
};
/// The slot that the last entry took; -1 = nothing was given.
int addDonationHistory(Shard& shard, int64_t userID, int buildingID, const std::vector<Donation>& donations);
int addDonationUpgrade(Shard& shard, int64_t userID, buildingTypes type, int buildingID);
int addDonationUnlock(Shard& shard, int64_t userID, buildingTypes type, int buildingID);

/// The newest first; of one building, or of all (-1).
std::vector<ShardHistory> getShardHistory(const Shard& shard, int buildingID = -1);
/// Nobody reads any more what a player has done here.
void wipeShardHistoryForForumID(Shard& shard, int forumID);

/// Entries as replies carry them. Data of another length changes nothing.
Bytes getHistoryData(const Shard& shard, int startingSlot, int numSlots);
void setHistoryData(Shard& shard, std::span<const uint8_t> data, int startingSlot, int numSlots);

/// A player has collected goods in another one's suburb.
void addCollectionHistory(Shard& shard, PlayerID player, Commodities commodity, int amount, PlayerID otherPlayer);
/// What other players collected from a player's city yesterday.
struct YesterdayCommodities {
    Commodities commodity;
    int amount;
};
std::vector<YesterdayCommodities> getCollectionHistoryForYesterday(const Shard& shard, PlayerID player);
void wipeCollectionHistoryForForumID(Shard& shard, int forumID);

// The game doesn't use this yet.
void wipeShardHistory(Shard& shard);
