#pragma once

#include "model/records/Cities.h"
#include "model/shard/Shard.h"

#include <vector>

// The forum places of a city go by four numbers: the building, the slot that the servers count by, the place in a list
// of buttons, and the place in the empire map's picture of the city. -1 for a number that isn't one.

int getForumSlotFromXY(int x, int y);  // the forum's middle
int mapUISlotIDToDisplaySlot(int uiSlot, bool isRome);
int mapForumSlotToDisplaySlot(int forumSlot, bool isRome);

/// Who has a forum in a city.
std::vector<ShardOccupancyData> listOccupants(const Shard& shard);
