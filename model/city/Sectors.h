#pragma once

#include "model/layer/IPoint.h"
#include "model/rules/CityEnums.h"
#include "model/shard/Shard.h"

// A city has four quarters around its centre. Positions relative to a forum, such as the way to the first house, are
// given for the south-east quarter and rotated for the others. The waterways near a building tell its quarter; `None` =
// the building has none nearby.

Dircs FindForumSector(const Shard& shard, const Building& forum);
/// Finds the quarter by the position alone. The centre counts as south-east.
Dircs FindBuildingSector(const Building& building);

/// Returns the tile at a distance from the centre of the forum.
IPoint GetMapPosRelativeToForum(const Shard& shard, const Building& forum, IPoint distanceFromForum);
/// Returns the topmost tile, as seen on the screen, of a building to be placed there.
IPoint GetBuildingTopTileRelativeToForum(const Shard& shard, const Building& forum, IPoint distanceFromForum,
                                         buildingTypes type);

// Unused part of the agreed interface:

Dircs FindWharfSector(const Shard& shard, const Building& wharf);
Dircs FindCentreBuildingSector(const Shard& shard, const Building& centreBuilding);
/// Returns the leftmost tile, as seen on the screen, of a building to be placed there.
IPoint GetBuildingLeftTileRelativeToForum(const Shard& shard, const Building& forum, IPoint distanceFromForum,
                                          buildingTypes type);
