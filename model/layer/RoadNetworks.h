#pragma once

#include "model/layer/LayerData.h"
#include "model/shard/Shard.h"

#include <bitset>

// What the roads of a city join. People and carts walk on them in the four main directions, and through forums.

using BuildingSet = std::bitset<ShardLayout::kNumBuildings>;

constexpr int CALCCOMMANDPOINTCOST_error_no_route = 999'999;
constexpr int CALCCOMMANDPOINTCOST_error_no_building = 9'999'999;

/// Sixteen short roads join the forums to the city; they stay. Rome has eight of its own.
bool isRoadTileDeletable(int x, int y, bool isRome);

/// Every building that touches the road network of a forum. Ask again after a road or a building has changed.
BuildingSet calcConnectedProductionBuildings(LayerData& data, const Shard& shard, const Building& forum);

/// Tells every house whether it has a road, if the shard asks for it (VAR1_HouseConnectionsRecalc).
void rebuildHouseConnections(LayerData& data, Shard& shard);

/// Command points for fetching goods from a building to another: those of neighbours cost more.
int getCommandPointCostOfGoods(const Building& startBuilding, const Building& destBuilding, int cpReduction);
/// The same, if a road leads there.
int calcCommandPointCost(LayerData& data, const Shard& shard, const Building& startBuilding,
                         const Building& destBuilding, int cpReduction);

/// The road tiles beside a building, from where its people set out. A forum's own tiles count.
std::vector<IPoint> getBuildingRoadStartsForWalkers(const Shard& shard, int mapX, int mapY, int size);

// The game doesn't use these yet.

/// Would a house there reach a forum of the player?
bool spreadHouseToForumViaRoad(LayerData& data, const Shard& shard, buildingTypes houseType, int x, int y,
                               PlayerID player);
bool spreadRoadMovement(LayerData& data, const Shard& shard, IPoint from, IPoint to, int maximum);
