#include "model/city/Merchants.h"

#include "model/city/Docks.h"
#include "model/city/Wharves.h"
#include "model/rules/TradeRules.h"

namespace {

constexpr int kTicksOfAnHour = 360;

void unloadShips(Shard& shard)
{
    for (const ResourceShardWharfDeliveryData& ship : getActiveWharfDeliveries(shard)) {
        if (ship.journeyRatio < 1) continue;
        distributeWharfGoods(shard, ship.commodity, ship.amount * 10);
        clearWharfDeliveryData(shard, ship.slotID);
    }
}

/// With what is on its way.
int unitsOf(const Shard& shard, Commodities commodity)
{
    int units = int(getWharfLevel(shard, commodity));
    for (const ResourceShardWharfDeliveryData& ship : getActiveWharfDeliveries(shard))
        if (ship.commodity == commodity) units += ship.amount;
    return units;
}

}

void letMerchantsTrade(Shard& shard)
{
    unloadShips(shard);
    for (const Commodities commodity : getCombinedDisplayOrder()) {
        constexpr int between = kTicksOfAnHour / 50;  // so that they don't all come at once
        if (shard.updateID % kTicksOfAnHour != toInt(commodity) * between) continue;
        const std::vector<Building> wharves = getWharfBuildings(shard, commodity);
        const int capacity = getWharfCapacity(shard, commodity), units = unitsOf(shard, commodity);
        if (wharves.empty() || capacity < 1) continue;
        const int cargo = getCargoSizes(commodity), dockTarget = getDockTarget(wharves.front());
        if (units * 4 < capacity) {
            registerIncomingWharfDelivery(shard, commodity, cargo, dockTarget);
        } else if (units * 4 > capacity * 3) {
            takeWharfGoods(shard, commodity, cargo * 10);
            showShip(shard, dockTarget, commodity, shard.gameTick());
        }
    }
}
