#pragma once

#include "model/layer/LayerData.h"
#include "model/shard/Shard.h"
#include "model/shard/Tiles.h"

// The connections between buildings by road. People and carts move in the four main directions, also across forums.

constexpr int CALCCOMMANDPOINTCOST_error_no_route = 999'999;
constexpr int CALCCOMMANDPOINTCOST_error_no_building = 9'999'999;

/// Sixteen short roads connect the forums to the city and can't be deleted. Rome has eight of its own.
bool isRoadTileDeletable(IPoint tile, bool isRome);
/// Returns whether the tile has a road that the player may remove.
bool isRemovableRoad(const Shard& shard, PlayerID player, IPoint tile);

/// Returns all buildings beside the road network of a forum. The result is valid until a road or building changes.
BuildingSet calcConnectedProductionBuildings(LayerData& data, const Shard& shard, const Building& forum);

/// Updates the road connection of every house, if the shard requests it (VAR1_HouseConnectionsRecalc).
void rebuildHouseConnections(LayerData& data, Shard& shard);

/// The command points for moving goods between two buildings. They are fewer if both belong to the same player and one
/// of them makes goods.
int getCommandPointCostOfGoods(const Building& startBuilding, const Building& destBuilding, int cpReduction);
/// The same if a road connects the buildings, otherwise an error value.
int calcCommandPointCost(LayerData& data, const Shard& shard, const Building& startBuilding,
                         const Building& destBuilding, int cpReduction);

/// Returns whether a house or workshop at this place would have a road to a forum of the player.
bool spreadHouseToForumViaRoad(LayerData& data, const Shard& shard, buildingTypes type, IPoint corner, PlayerID player);

/// Returns the road tiles beside a building, where its people start walking. Tiles of a forum count as road.
std::vector<IPoint> getBuildingRoadStartsForWalkers(const Shard& shard, IPoint corner, int size);

/// Searches for the shortest way along roads, with at most `maximum` steps. Returns whether there is one, which is then
/// in `data`.
bool spreadRoadMovement(LayerData& data, const Shard& shard, IPoint from, IPoint to, int maximum);
