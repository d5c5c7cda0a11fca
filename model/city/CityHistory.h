#pragma once

#include "model/shard/Shard.h"

#include <string>
#include <vector>

// The donations, upgrades and unlocked buildings of a city: a ring of entries, the oldest of which are overwritten. In
// towns, where players have no forums, entries store the user ID.

struct ShardHistory {
    int64_t amount = 0;    // for upgraded and unlocked buildings: their type
    int forumSlotID = 0;   // of the player; 0 = none; 255 = hidden
    int otherforumID = 0;  // of a second player; always 0 at present
    ShardHistoryTypes type = ShardHistoryTypes(0);
    int64_t tick = 0;  // milliseconds
    int buildingID = 0;
    Commodities Commodity = Commodities::nothing;
    buildingTypes buildingType = buildingTypes::Empty;
    int64_t userID = -1;
    std::string userName;
    std::string otherUserName;
};

/// The number of entries in the ring.
int historyCapacity(const Shard& shard);

struct Donation {
    Commodities commodity;
    int64_t amount;
};
/// Returns the slot of the last entry, or -1 if nothing was donated.
int addDonationHistory(Shard& shard, int64_t userID, int buildingID, const std::vector<Donation>& donations);
int addDonationUpgrade(Shard& shard, int64_t userID, buildingTypes type, int buildingID);
int addDonationUnlock(Shard& shard, int64_t userID, buildingTypes type, int buildingID);

constexpr int kAllBuildings = -1;  // in place of a building's ID
/// Entries of players who have left the city.
enum class HiddenEntries { Include, Skip };
/// Returns the entries of one building, or of all, newest first.
std::vector<ShardHistory> getShardHistory(const Shard& shard, int buildingID = kAllBuildings,
                                          HiddenEntries hiddenEntries = HiddenEntries::Skip);
/// Hides the entries of a forum slot, because another player may take it.
void wipeShardHistoryForForumID(Shard& shard, int forumID);

/// Entries in the form in which replies carry them. Data of another length is ignored.
Bytes getHistoryData(const Shard& shard, int startingSlot, int numSlots);
void setHistoryData(Shard& shard, std::span<const uint8_t> data, int startingSlot, int numSlots);

/// Counts the cargoes that a player has collected in the suburb of another, whatever the commodity.
void addCollectionHistory(Shard& shard, PlayerID collector, Commodities commodity, int amount, PlayerID owner);
/// The goods that all others collected from a player's suburb yesterday. addCollectionsByOthers() counts them.
struct YesterdayCommodities {
    Commodities commodity;
    int amount;
};
std::vector<YesterdayCommodities> getCollectionHistoryForYesterday(const Shard& shard, PlayerID player);
void wipeCollectionHistoryForForumID(Shard& shard, int forumID);

// Unused part of the agreed interface:
void wipeShardHistory(Shard& shard);
