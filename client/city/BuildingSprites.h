#pragma once

#include "client/city/CityViewer.h"
#include "client/city/SpriteCollectionStringData.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"

class Building;
class Shard;

// Which picture a building shows, by its type and rank.

/// Without a building, as menus ask, some types have no picture.
SpriteCollectionStringData GetBuildingString(buildingTypes type, int upgradeRank, const CityViewer& viewer = {},
                                             const Shard* shard = nullptr, const Building* building = nullptr);
SpriteCollectionStringData GetBuildingImageString(const Shard& shard, const Building& building,
                                                  const CityViewer& viewer);

/// The hall of its level, as it stands in the north.
SpriteCollectionStringData GetBarbarianHallSprite(buildingTypes type);
/// Wharves grow in steps of five ranks.
SpriteCollectionStringData GetWharfSprite(int rank);

/// The empty ground that a building of the type stands on.
SpriteCollectionStringData GetPlotSpriteStringCollection(buildingTypes type);
std::string GetPlotString(int buildingSize);

// From 1 to 5, the explorers' camp from 0 to 4.
int GetScaledAcademyLevel(int upgradeRank);
inline int GetScaledCourtLevel(int upgradeRank) { return GetScaledAcademyLevel(upgradeRank); }

/// Shed, farm or workshop: what stands on a town's plot. By the tile that the building needs.
int getBarbResourceBuildingPlotType(logicType logic);

/// "resource_icon_wood"; empty for what has no icon.
std::string GetCommodityImageSpriteString(Commodities commodity);
SpriteCollectionStringData GetCommodityImageCollectionSmall(Commodities commodity);
/// A cart, a boat or a pile with the goods.
SpriteCollectionStringData GetTransportCommodityImageCollection(Commodities commodity);

// The game doesn't use these yet.

inline int GetScaledBathsLevel(int upgradeRank) { return GetScaledAcademyLevel(upgradeRank); }
int GetScaledExplorersCampLevel(int upgradeRank);
