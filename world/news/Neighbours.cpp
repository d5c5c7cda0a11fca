#include "world/news/Neighbours.h"

#include "world/World.h"

void tellNeighbours(World& world, int64_t cityShardID, const Citizen& actor, Report report)
{
    const City* city = world.city(cityShardID);
    report.shardID = cityShardID;
    report.otherUserID = actor.userID;
    report.otherUsername = actor.userName;
    for (int slot = 1; city && slot <= ShardLayout::numPlayerSlots; ++slot) {
        const int64_t userID = city->shard.getShardResourcePtr(slot)->SR8_UserID();
        Citizen* reader = userID > 0 && userID != actor.userID ? world.citizens.find(userID) : nullptr;
        if (reader && isPerson(*reader)) world.reports.write(*reader, report, world.now());
    }
}
