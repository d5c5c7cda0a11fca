#include "model/city/Merchants.h"

#include "model/city/Docks.h"
#include "model/city/Wharves.h"
#include "model/rules/GameSettings.h"
#include "model/rules/TradeRules.h"

#include <algorithm>

namespace {

/// Unloads the ships that have arrived. Goods that don't fit stay aboard.
void unloadShips(Shard& shard)
{
    for (const ResourceShardWharfDeliveryData& ship : getActiveWharfDeliveries(shard)) {
        if (ship.journeyRatio < 1) continue;
        const double room = getWharfCapacity(shard, ship.commodity) - double(getWharfStock(shard, ship.commodity));
        const int units = std::clamp(int(room), 0, ship.amount);
        distributeWharfGoods(shard, ship.commodity, units * kTenthsPerUnit);
        if (units == ship.amount) clearWharfDeliveryData(shard, ship.slotID);
        else shard.variables().set_VAR4_WharfShipmentAmount_base(ship.slotID, ship.amount - units);
    }
}

}

void simulateMerchants(Shard& shard)
{
    unloadShips(shard);
    for (const Commodities commodity : getCombinedDisplayOrder()) {
        // Spreads the commodities over the hour.
        constexpr int kCyclesBetween = GameSettings::kCyclesPerHour / int(kNumCommodities);
        if (shard.updateID % GameSettings::kCyclesPerHour != toInt(commodity) * kCyclesBetween) continue;
        const std::vector<Building> wharves = getWharfBuildings(shard, commodity);
        const int capacity = getWharfCapacity(shard, commodity);
        const double stock = capacity - getWharfRoom(shard, commodity);  // including goods on their way
        if (wharves.empty() || capacity < 1) continue;
        const int cargoSize = getCargoSizes(commodity);
        const int dockTarget = getDockTarget(wharves.front());
        const bool isNearlyEmpty = stock * 4 < capacity;
        const bool isNearlyFull = stock * 4 > capacity * 3;
        if (isNearlyEmpty) {
            registerIncomingWharfDelivery(shard, commodity, cargoSize, dockTarget);
        } else if (isNearlyFull && !hasFreshImport(shard, commodity)) {
            takeWharfGoods(shard, commodity, cargoSize * kTenthsPerUnit);
            showShip(shard, dockTarget, commodity, shard.gameTick());
        }
    }
}
