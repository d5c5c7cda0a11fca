#include "model/city/Occupants.h"

#include "base/Find.h"
#include "base/ValueAt.h"
#include "model/shard/Tiles.h"

#include <span>

namespace {

/// The forum slot of each UI slot, in ordinary cities and in Rome.
constexpr int uiForumSlotMappings[] = {0, 1, 6, 8, 10, 11, 12, 13, 15, 14, 9, 7, 5, 4, 3, 2};
constexpr int uiForumSlotMappings_rome[] = {0, 3, 5, 6, 7, 4, 2, 1};

/// The position of each forum slot on the map of Rome and of other cities: the tile in the centre of the forum.
constexpr IPoint playerStartOrder_rome[] = {{32, 49},  {49, 81},  {49, 129}, {80, 49},
                                            {81, 112}, {112, 32}, {112, 80}, {129, 112}};
constexpr IPoint playerStartOrder[] = {{20, 49},  {44, 49},  {49, 69},   {49, 93},  {49, 117}, {49, 141},
                                       {68, 49},  {69, 112}, {92, 49},   {93, 112}, {112, 20}, {112, 44},
                                       {112, 68}, {112, 92}, {117, 112}, {141, 112}};

}

int mapUISlotIDToDisplaySlot(int uiSlot, bool isRome)
{
    return isRome ? valueAt(uiForumSlotMappings_rome, uiSlot, -1) : valueAt(uiForumSlotMappings, uiSlot, -1);
}

int mapForumSlotToDisplaySlot(int forumSlot, bool isRome)
{
    return isRome ? indexIn(uiForumSlotMappings_rome, forumSlot) : indexIn(uiForumSlotMappings, forumSlot);
}

int getForumSlotFromXY(IPoint centre)
{
    // No position occurs in both lists.
    const std::span<const IPoint> cities[] = {playerStartOrder, playerStartOrder_rome};
    for (const auto& positions : cities)
        if (const int slot = indexIn(positions, centre); slot >= 0) return slot;
    return -1;
}

std::vector<ShardOccupancyData> listOccupants(const Shard& shard)
{
    std::vector<ShardOccupancyData> occupants;
    for (const ShardResources& owner : shard.getResidents()) {
        const IPoint centre = centreOf(*shard.getBuildingPtr(owner.ID));
        occupants.push_back({.forumSlot = int16_t(getForumSlotFromXY(centre)),
                             .rank = owner.SR2_Rank(),
                             .userID = owner.SR8_UserID(),
                             .shardID = shard.ShardID});
    }
    return occupants;
}
