#pragma once

#include "model/layer/IPoint.h"
#include "model/rules/CityEnums.h"
#include "model/shard/Shard.h"

// A city has four quarters round its centre. What is told for one of them, such as the way from the forum to the first
// house, is turned for the others. `None`: no water tells where the building lies.

Dircs FindForumSector(const Shard& shard, const Building& forum);

/// The tile at a distance from the middle of the forum.
IPoint GetMapPosRelativeToForum(const Shard& shard, const Building& forum, IPoint distanceFromForum);
/// Where a building that shall stand there has its topmost and its leftmost tile, as seen on the screen.
IPoint GetBuildingTopTileRelativeToForum(const Shard& shard, const Building& forum, IPoint distanceFromForum,
                                         buildingTypes type);

// The game doesn't use these yet.

Dircs FindBuildingSector(const Building& building);
Dircs FindWharfSector(const Shard& shard, const Building& wharf);
Dircs FindCentreBuildingSector(const Shard& shard, const Building& centreBuilding);
IPoint GetBuildingLeftTileRelativeToForum(const Shard& shard, const Building& forum, IPoint distanceFromForum,
                                          buildingTypes type);
