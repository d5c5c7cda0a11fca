/*
 * Converts between commodities, the tiles they are extracted from and the layers of services, and
 * reads the strength of services from a table by research level. The step between commodity and
 * tile is a plain shift of enumeration numbers, so it holds only while both enumerations keep the
 * same order. A building is turned into its commodity first and from there into its layer, so one
 * without a service ends as `nothing` and then as -1.
 */
#include "model/rules/Services.h"

#include "model/rules/Buildings.h"
#include "model/rules/RuleTables.h"

using enum buildingTypes;

namespace {

RULE_ROW(ResearchLevel, (int, level), (int, serviceRangeTiles), (int, serviceAmount), (int, serviceBuildings),
         (int, forts))
const RuleTable<ResearchLevel> kResearchLevels("research-levels");

RULE_ROW(CommodityPlace, (Commodities, commodity), (bool, townOnly))
const RuleTable<CommodityPlace> kCommodities("commodities");

// The types of tiles follow the order of the commodities, but skip the two unused numbers before gold. So the distance
// between the two enumerations changes there.
constexpr int kDistanceFromWood = toInt(logicType::Wood) - toInt(Commodities::Wood);
constexpr int kDistanceFromGold = toInt(logicType::Gold) - toInt(Commodities::Gold);

}

bool IsBarbShardOnlyCommodity(Commodities commodity) { return kCommodities.rowOf(commodity).townOnly; }

logicType CommodityToLogicType(Commodities commodity)
{
    if (isBetween(commodity, Commodities::Wood, Commodities::Marble))
        return logicType(toInt(commodity) + kDistanceFromWood);
    return isBetween(commodity, Commodities::Gold, Commodities::Amber) ? logicType(toInt(commodity) + kDistanceFromGold)
                                                                       : logicType::Empty;
}

Commodities LogicTypeToCommodity(logicType type)
{
    // The range must be checked before the shift, because a cast of any other tile type would give
    // a number that belongs to no matching commodity.
    if (isBetween(type, logicType::Wood, logicType::Marble)) return Commodities(toInt(type) - kDistanceFromWood);
    return isBetween(type, logicType::Gold, logicType::Amber) ? Commodities(toInt(type) - kDistanceFromGold)
                                                              : Commodities::nothing;
}

Commodities GetCommodityFromServiceBuilding(buildingTypes type)
{
    return isServiceBuilding(type) ? getCommodityTypeFromBuildingType(type) : Commodities::nothing;
}

int BuildingTypeToServiceLayerID(buildingTypes type) { return layerOf(GetCommodityFromServiceBuilding(type)); }

int getServiceRangeFromCommodity(int serviceRangeLevel, Commodities commodity)
{
    // With 5 tiles in the table, entertainment reaches 5 and every other commodity 6.
    const int extraTiles = commodity == Commodities::Entertainment ? 0 : 1;
    return kResearchLevels[serviceRangeLevel].serviceRangeTiles + extraTiles;
}

int getServicesEffects(int level, buildingTypes type)
{
    // Types outside the two ranges below keep factor 1. With an amount of 10 in the table, a
    // medium garden supplies 20 and a large one 30.
    int factor = 1;  // larger gardens supply more
    if (isBetween(type, Gardens_Medium_1, Gardens_Medium_4)) factor = 2;
    if (isBetween(type, Gardens_Large_1, Gardens_Large_4)) factor = 3;
    return kResearchLevels[level].serviceAmount * factor;
}

int getServicesNumPlacedBuildings(int level) { return kResearchLevels[level].serviceBuildings; }
int getFortNumPlacedBuildings(int level) { return kResearchLevels[level].forts; }

// Unused part of the agreed interface:

bool IsBarbShardResourceLogicType(bool isResourceShard, int mapType)
{
    // The mask must come before the comparison: 0x0305 counts as type 5. Gold lies inside the
    // range from Wood to Amber, so it has to be excluded by name.
    const auto type = logicType(mapType & 0xFF);
    return isResourceShard && isBetween(type, logicType::Wood, logicType::Amber) && type != logicType::Gold;
}
