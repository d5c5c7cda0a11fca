#include "client/city/HomeBarracks.h"

#include "model/layer/Combat.h"
#include "model/shard/Shard.h"

bool IsLegionEPTRAtHomeBuilding(const Shard& shard, const EPtr& marker)
{
    constexpr IPoint kYard(2, 2);  // the tile within the barracks where the legion stands
    for (const Building& building : shard.getPlayerBuildings(marker.E2_Player()))
        if (building.Type() == buildingTypes::Barracks && building.B4_LegionID() == marker.E4_LegionOrArmyID())
            return tileOf(marker) == IPoint(building.X(), building.Y()) + kYard;
    return false;
}
