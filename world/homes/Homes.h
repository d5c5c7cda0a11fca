#pragma once

#include "model/records/Cities.h"
#include "model/rules/OwnershipAreas.h"
#include "model/shard/Shard.h"

#include <cstdint>
#include <vector>

class World;
struct Citizen;

/// Gives a player without a city his first one: where players begin while that has room, then in the nearest city of
/// the homeland, which is founded when nobody has come there before. False when the whole homeland is full.
bool giveHome(World& world, Citizen& citizen);
/// Whether he would find one.
bool hasFreePlot(const World& world);
/// The same for somebody new. Whoever begins on the island shall find a place on the mainland, too, when he leaves.
bool hasRoomForNewcomers(const World& world);
/// Whether there is a city in which nobody lives.
bool hasEmptyCity(const World& world);

/// Where newcomers of this island move on to.
World* mainlandOf(const World& island);

/// Where a player without a city could found one now, without paying; the liveliest cities first.
std::vector<int64_t> listOpenCities(const World& world, const Citizen& citizen);

/// Builds the forum on a plot that was held for him. `slot` = which of his cities it is; one that stands elsewhere
/// moves with all that belongs to it. False when the plot turns out to be taken.
bool settleOn(World& world, Citizen& citizen, int slot, int64_t cityShardID, int forumSlot);

/// The cities in which a player has a forum, in the order of his slots; without those that can't be read.
std::vector<UserShardEntry> listHomes(World& world, const Citizen& citizen);

/// A new forum is in no published image yet: the client writes it there himself until it is.
template <class Reply> void tellNewForum(const Shard& shard, int64_t userID, Reply& reply)
{
    const auto forum = shard.getBuildingPtr(shard.findForum(shard.findPlayer(userID)));
    if (!forum || !forum->exists()) return;
    reply.ownershipMappingPlayer = toInt(forum->Player());
    reply.ownershipMappingZone = getOwnerDataXY(shard.ShardID, forum->X(), forum->Y(), shard.provinceLevel);
    reply.newForumID = forum->buildingID;
    reply.forumData = forum->getAsByteArray();
    if (const auto slot = shard.getUserShardResources(userID)) {
        reply.forumSlot = slot->getAsByteArray();
        reply.forumTopper = slot->SR2_ForumTopper();
    }
}
