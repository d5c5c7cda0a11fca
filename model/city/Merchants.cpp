#include "model/city/Merchants.h"

#include "model/city/Docks.h"
#include "model/city/Wharves.h"
#include "model/rules/Buildings.h"
#include "model/rules/TradeRules.h"

#include <algorithm>

namespace {

constexpr int kTicksBetweenShips = 12;
constexpr int kShipsForAWharf = 8;        // that fill it from empty to full
constexpr int kTicksBetweenFetches = 60;  // of goods that lie there for long

/// For the emptiest wharf that has less than half of what it holds, with what is under way to it.
struct Order {
    Commodities commodity = Commodities::nothing;
    int units = 0;
    int dockTarget = 0;
};
Order findOrder(const Shard& shard, const std::vector<ResourceShardWharfDeliveryData>& ships)
{
    Order order;
    double emptiest = 0.5;
    for (const Building& wharf : findAllWharfBuildings(shard, false)) {
        const Commodities commodity = getCommodityTypeFromBuildingType(wharf.Type());
        const double capacity = getWharfCapacityDisplay(wharf.Type(), wharf.buildingUpgradeRank());
        double stock = wharf.storedCommodities() / 10.0;
        for (const ResourceShardWharfDeliveryData& ship : ships) stock += ship.commodity == commodity ? ship.amount : 0;
        if (capacity < 1 || stock / capacity >= emptiest) continue;
        emptiest = stock / capacity;
        order = {commodity, std::max(1, int(capacity) / kShipsForAWharf), getDockTarget(wharf)};
    }
    return order;
}

}

void letMerchantsTrade(Shard& shard)
{
    const std::vector<ResourceShardWharfDeliveryData> ships = getActiveWharfDeliveries(shard);
    for (const ResourceShardWharfDeliveryData& ship : ships) {
        if (ship.journeyRatio < 1) continue;
        distributeWharfGoods(shard, ship.commodity, ship.amount * 10);
        clearWharfDeliveryData(shard, ship.slotID);
    }
    if (shard.updateID % kTicksBetweenShips == 0)
        if (const Order order = findOrder(shard, ships); order.units > 0)
            registerIncomingWharfDelivery(shard, order.commodity, order.units, order.dockTarget);

    if (shard.updateID % kTicksBetweenFetches != 0) return;
    for (Building wharf : findAllWharfBuildings(shard, false)) {
        const int half = getWharfCapacity(wharf.Type(), wharf.buildingUpgradeRank()) / 2;
        const int load = std::max(1, half / kShipsForAWharf);
        wharf.set_storedCommodities(
            std::max(std::min(half, wharf.storedCommodities()), wharf.storedCommodities() - load));
    }
}
