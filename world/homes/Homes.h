#pragma once

#include "model/records/Cities.h"
#include "model/records/CommonReturnData.h"
#include "model/rules/ErrorCodes.h"
#include "model/shard/Shard.h"
#include "model/shard/Tiles.h"

#include <cstdint>
#include <vector>

class World;
struct Citizen;

/// Given to Places::occupantsFor() for somebody who has no ID in this world yet: all reserved plots count as taken.
constexpr int64_t kNewcomer = -1;

/// Returns the first plot of the city that is neither taken nor reserved; 0 = none.
int findPlotForNewcomer(const World& world, const Shard& city);
/// Gives a plot to a player who has none. The world's first city is filled first, then the cities around it, which are
/// founded when needed. Returns false when the whole homeland is full.
bool giveHome(World& world, Citizen& citizen);
/// Returns whether giveHome() would find a plot.
bool hasFreePlot(const World& world);
/// Returns whether a new player can join, which ends with the last epoch. One free plot in the main world is kept for
/// each newcomer on the island, who moves there later.
bool hasRoomForNewcomers(const World& world);
/// Returns whether there is a city without residents.
bool hasEmptyCity(const World& world);
/// Returns whether less than a quarter of the homeland's plots is free.
bool isShortOfPlots(const World& world);

/// Returns the world to which newcomers of this island move.
World* mainWorldOf(const World& island);
/// Returns the world's island for newcomers, or nullptr if there is none.
World* islandOf(const World& mainWorld);
/// Returns the other world of the two, or nullptr.
World* counterpartOf(const World& world);

/// Returns the cities in which the player's `relocationFund` suffices for a new home, the most populated first.
std::vector<int64_t> listOpenCities(const World& world, const Citizen& citizen);

/// Builds the forum of the player's home with this PlayerCityData::ID on the plot at `forumSlot`. If that home is in
/// another place, it moves with all that belongs to it. Returns false when there is no such plot or somebody lives on
/// it.
bool settleOn(World& world, Citizen& citizen, int64_t cityShardID, int forumSlot, int cityID);

/// Returns the cities in which a player has a forum, in the order of `cityData`, without unreadable ones.
std::vector<UserShardEntry> listHomes(World& world, const Citizen& citizen);
/// Returns `shardID` if the player has a store there, otherwise the player's first city.
int64_t findCityWithStore(World& world, const Citizen& citizen, int64_t shardID);

/// Refuses a call because the player's city exists, but can't be read.
template <class Reply> void refuseUnreadableCity(Reply& reply)
{
    setError(reply, ErrorCodes::ERROR_CODE_GENERIC_UNKNOWN_ERROR,
             "Your city in this world can't be read. Nothing of it has been changed.");
}

/// Adds a new forum to a reply. The client shows it from there until the city's next image is published.
template <class Reply> void addNewForum(const Shard& shard, int64_t userID, Reply& reply)
{
    const auto forum = shard.getUserForum(userID);
    if (!forum) return;
    reply.ownershipMappingPlayer = toInt(forum->Player());
    reply.ownershipMappingZone = shard.getZone(tileOf(*forum));
    reply.newForumID = forum->buildingID;
    reply.forumData = forum->getAsByteArray();
    if (const auto slot = shard.getUserShardResources(userID)) {
        reply.forumSlot = slot->getAsByteArray();
        reply.forumTopper = slot->SR2_ForumTopper();
    }
}
