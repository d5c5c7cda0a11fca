#pragma once

#include "client/city/CityViewer.h"
#include "client/city/SpriteCollectionStringData.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/CityEnums.h"
#include "model/rules/EconomyEnums.h"

class Building;
class Shard;

// Which picture a building shows, by its type and rank.

/// Menus have no `building` to pass. Exit arches and stone circles have no picture then.
SpriteCollectionStringData GetBuildingString(buildingTypes type, int upgradeRank, const CityViewer& viewer = {},
                                             const Shard* shard = nullptr, const Building* building = nullptr);
SpriteCollectionStringData GetBuildingImageString(const Shard& shard, const Building& building,
                                                  const CityViewer& viewer);

/// The barbarian hut of the type's level, in the style of the north.
SpriteCollectionStringData GetBarbarianHutSprite(buildingTypes type);
/// The arch for main roads that leave the city to the north or south, or the one for east and west.
SpriteCollectionStringData archSprite(Dircs quarter);
SpriteCollectionStringData stoneCircleSprite(bool isMain);
/// The picture of a wharf changes every five ranks.
SpriteCollectionStringData GetWharfSprite(int rank);

/// The empty ground that a building of the type stands on.
SpriteCollectionStringData GetPlotSpriteStringCollection(buildingTypes type);
std::string GetPlotString(int buildingSize);

/// Returns the number of a shrine's picture, 1 to 4. Two shrines share each.
inline int pictureOfShrine(buildingTypes shrine) { return (toInt(shrine) - toInt(buildingTypes::Shrine_1)) / 2 + 1; }

/// Returns the number of the clip that shows people at work, 1 to 5.
int GetScaledAcademyLevel(int upgradeRank);
inline int GetScaledCourtLevel(int upgradeRank) { return GetScaledAcademyLevel(upgradeRank); }
int GetScaledExplorersCampLevel(int upgradeRank);  // 0 to 4; 0 has no clip

/// Returns what a town builds on a kind of ground: 0 = a shed, 1 = a farm, 2 = a workshop.
int getBarbResourceBuildingPlotType(logicType logic);

/// For example "resource_icon_wood"; empty for commodities without an icon.
std::string GetCommodityImageSpriteString(Commodities commodity);
SpriteCollectionStringData GetCommodityImageCollectionSmall(Commodities commodity);
/// A cart, a boat or a pile with the goods.
SpriteCollectionStringData GetTransportCommodityImageCollection(Commodities commodity);

// Unused part of the agreed interface:

inline int GetScaledBathsLevel(int upgradeRank) { return GetScaledAcademyLevel(upgradeRank); }
