#include "model/actions/ChangeWharfType.h"

#include "base/Find.h"
#include "model/actions/ImportExport.h"
#include "model/city/Wharves.h"
#include "model/rules/Buildings.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TradeRules.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

/// Returns whether a ship is bringing goods for which the city has only one wharf.
bool isOnlyWharfForShip(const Shard& shard, Commodities commodity, const std::vector<TradeShipment>& ships)
{
    const auto needsWharf = [&](const TradeShipment& ship) {
        return ImportExport::isBringing(ship, shard.ShardID, commodity);
    };
    return std::ranges::any_of(ships, needsWharf) && getWharfBuildings(shard, commodity).size() < 2;
}

}

ErrorCodes ChangeWharfType::check(const Shard& shard, const Player& player, const std::vector<TradeShipment>& ships,
                                  const Params& request)
{
    const auto ownSlot = shard.getUserShardResources(player.userID);
    const auto wharf = shard.findBuilding(request.buildingID);
    if (!ownSlot || !wharf || !isWharf(wharf->Type())) return ERROR_CODE_CHANGEWHARFTYPE__NO_VALID_BUILDING;
    if (!isWharf(request.buildType)) return ERROR_CODE_CHANGEWHARFTYPE__INVALID_TYPE;
    if (wharf->buildingUpgradeRank() < 1) return ERROR_CODE_CHANGEWHARFTYPE__NOT_UPGRADED_TO_LEVEL_1;
    const Commodities commodity = getCommodityTypeFromBuildingType(wharf->Type());
    if (wharf->storedCommodities() != 0 ||
        contains(getActiveWharfDeliveries(shard), commodity, &ResourceShardWharfDeliveryData::commodity) ||
        isOnlyWharfForShip(shard, commodity, ships))
        return ERROR_CODE_CHANGEWHARFTYPE__NO_ROOM_FOR_COMMODITIES;
    if (!mayChange(shard, *ownSlot, wharf->Type())) return ERROR_CODE_CHANGEWHARFTYPE__ONLY_LEADER_DEPUTY_CAN_CHANGE;
    const bool isAvailable =
        request.buildType == buildingTypes::Wharf_Empty ||
        isCommodityAvailableForRank(getCommodityTypeFromBuildingType(request.buildType), player.rank);
    return isAvailable ? kAccepted : ERROR_CODE_CHANGEWHARFTYPE__RANK_TOO_LOW;
}

bool ChangeWharfType::mayChange(const Shard& shard, const ShardResources& ownSlot, buildingTypes currentType)
{
    const bool isLeaderOrDeputy = ownSlot.HasAuthorityToEvictOtherPlayers();
    return isLeaderOrDeputy || currentType == buildingTypes::Wharf_Empty ||
           ShardIdentifier::isFeedInShard(shard.ShardID);
}

void ChangeWharfType::grant(const Params& request, ReturnData& reply)
{
    reply.buildingID = request.buildingID;
    reply.newType = request.buildType;
}

void ChangeWharfType::apply(Shard& shard, const ReturnData& granted)
{
    auto wharf = shard.findBuilding(granted.buildingID);
    if (!wharf || !isWharf(wharf->Type())) return;
    const Commodities commodity = getCommodityTypeFromBuildingType(wharf->Type());
    const int amount = wharf->storedCommodities();
    wharf->set_Type(granted.newType);
    wharf->set_storedCommodities(0);
    if (amount > 0)
        distributeWharfGoods(shard, commodity, amount);  // goods that have arrived meanwhile go to other wharves
}
