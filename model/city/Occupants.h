#pragma once

#include "model/records/Cities.h"
#include "model/shard/Shard.h"

#include <vector>

// A forum's place in a city has four numberings: the building ID, the slot that servers use (forum slot), the position
// in a list of buttons (UI slot), and the position in the empire map's picture of the city (display slot). These
// functions return -1 for an invalid number.

/// `x` and `y` are the tile in the centre of the forum.
int getForumSlotFromXY(int x, int y);
int mapUISlotIDToDisplaySlot(int uiSlot, bool isRome);
int mapForumSlotToDisplaySlot(int forumSlot, bool isRome);

/// Returns the players who have a forum in a city.
std::vector<ShardOccupancyData> listOccupants(const Shard& shard);
