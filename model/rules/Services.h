#pragma once

#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"

// Commodities, and the services that buildings provide for the houses around them.

/// True for what forums store.
constexpr bool isGoods(Commodities commodity)
{
    return commodity > Commodities::nothing && commodity < Commodities::Entertainment;
}
inline auto allGoods() { return allBetween(Commodities::Wood, Commodities(kNumCommodities - 1)); }
constexpr bool isService(Commodities commodity)
{
    return isBetween(commodity, Commodities::Entertainment, Commodities::Justice);
}
/// True for wood, stone, iron and clay, and for `nothing`.
constexpr bool isPrimaryCommodity(Commodities commodity) { return commodity < Commodities::Marble; }
/// Produced only in towns.
bool IsBarbShardOnlyCommodity(Commodities commodity);

/// The kind of tile that a commodity is extracted from; Empty for others.
logicType CommodityToLogicType(Commodities commodity);
/// The reverse; `nothing` for other tiles.
Commodities LogicTypeToCommodity(logicType type);

constexpr int kNumServiceLayers = 8;
/// Returns the number of a service's layer, from 0, and -1 for goods.
constexpr int layerOf(Commodities service)
{
    return isService(service) ? toInt(service) - toInt(Commodities::Entertainment) : -1;
}
constexpr Commodities serviceOf(int layer) { return Commodities(toInt(Commodities::Entertainment) + layer); }

/// Return `nothing` and -1 for buildings that provide no service.
Commodities GetCommodityFromServiceBuilding(buildingTypes type);
int BuildingTypeToServiceLayerID(buildingTypes type);

/// The reach of a service in tiles, by research level. Entertainment reaches one tile less than the others.
int getServiceRangeFromCommodity(int serviceRangeLevel, Commodities commodity);
/// The amount that a building supplies. Gardens with an edge of two or three tiles count double or triple.
int getServicesEffects(int level, buildingTypes type);
/// The number of buildings of a type that a research level allows.
int getServicesNumPlacedBuildings(int level);
int getFortNumPlacedBuildings(int level);

// Unused part of the agreed interface:

/// True for all goods, and for `nothing`.
constexpr bool isForumCommodity(Commodities commodity) { return commodity < Commodities::Entertainment; }

/// Returns whether a town shows an icon on tiles of this type: on all raw materials except gold. `mapType` is a
/// logicType in the low byte; the other bytes are ignored.
bool IsBarbShardResourceLogicType(bool isResourceShard, int mapType);
