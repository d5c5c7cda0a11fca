#pragma once

#include "model/records/Cities.h"
#include "model/shard/Shard.h"

#include <vector>

// The places for forums in a city have two numberings: servers use the forum slot, panels the UI slot. These functions
// return -1 for an invalid number.

/// `centre` is the tile in the centre of the forum.
int getForumSlotFromXY(IPoint centre);
/// Returns the forum slot.
int mapUISlotIDToDisplaySlot(int uiSlot, bool isRome);
/// Returns the UI slot.
int mapForumSlotToDisplaySlot(int forumSlot, bool isRome);

/// Returns the players who have a forum in a city.
std::vector<ShardOccupancyData> listOccupants(const Shard& shard);
