#pragma once

#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"

// Commodities, and the services that buildings give to the houses around them.

constexpr bool isForumCommodity(Commodities commodity) { return commodity < Commodities::Entertainment; }
constexpr bool isService(Commodities commodity)
{
    return commodity >= Commodities::Entertainment && commodity <= Commodities::Justice;
}
constexpr bool isPrimaryCommodity(Commodities commodity) { return commodity < Commodities::Marble; }
/// Made in towns only.
bool IsBarbShardOnlyCommodity(Commodities commodity);

/// The tile that stands for a commodity; Empty for others.
logicType CommodityToLogicType(Commodities commodity);
/// And back; nothing for others.
Commodities LogicTypeToCommodity(logicType type);

constexpr int kNumServiceLayers = 8;

/// nothing and -1 for other buildings.
Commodities GetCommodityFromServiceBuilding(buildingTypes type);
int BuildingTypeToServiceLayerID(buildingTypes type);

/// Tiles that a service reaches, by research level. All but entertainment reach one further.
int getServiceRangeFromCommodity(int serviceRangeLevel, Commodities commodity);
/// What a building supplies. Gardens of two and three tiles count double and threefold.
int getServicesEffects(int level, buildingTypes type);
/// How many buildings of a kind a research level allows.
int getServicesNumPlacedBuildings(int level);
int getFortNumPlacedBuildings(int level);

// The game doesn't use these yet.

/// The low byte of a tile's type counts. Gold shows nowhere.
bool IsBarbShardResourceLogicType(bool isResourceShard, int mapType);
