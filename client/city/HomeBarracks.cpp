#include "client/city/HomeBarracks.h"

#include "model/layer/Combat.h"
#include "model/shard/Shard.h"
#include "model/shard/Tiles.h"

bool IsLegionEPTRAtHomeBuilding(const Shard& shard, const EPtr& legion)
{
    constexpr IPoint kYard(2, 2);  // the tile within the barracks where the legion stands
    for (const Building& building : shard.getPlayerBuildings(legion.E2_Player()))
        if (building.Type() == buildingTypes::Barracks && building.B4_LegionID() == legion.E4_LegionOrArmyID())
            return tileOf(legion) == tileOf(building) + kYard;
    return false;
}
