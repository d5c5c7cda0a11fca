#include "client/city/HomeBarracks.h"

#include "model/layer/Combat.h"
#include "model/shard/Shard.h"

bool IsLegionEPTRAtHomeBuilding(const Shard& shard, const EPtr& marker)
{
    for (const Building& building : shard.getPlayerBuildings(marker.E2_Player()))
        if (building.Type() == buildingTypes::Barracks && building.B4_LegionID() == marker.E4_LegionOrArmyID())
            return tileOf(marker) == IPoint(building.X() + 2, building.Y() + 2);
    return false;
}
