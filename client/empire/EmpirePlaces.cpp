#include "client/empire/EmpirePlaces.h"

#include "model/rules/ShardIdentifier.h"

Commodities VillageMapData::CommodityType() const { return ShardIdentifier::GetCommodityFromShardType(type); }

bool VillageMapData::canBeEntered() const
{
    using namespace ShardIdentifier;
    return isBetween(type, 11, 18) || isBarbarianStrongholdVillageType(type) || isSacredSpaceVillageType(type) ||
           isResourceVillageType(type);
}
