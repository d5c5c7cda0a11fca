/*
 * Once a day, a citizen who represents the city picks the good that fills its wharves most, and
 * ships it from the first dock that accepts the order.
 */
#include "base/Share.h"
#include "model/actions/DockExport.h"
#include "model/city/Docks.h"
#include "model/city/Wharves.h"
#include "model/records/TradeCalls.h"
#include "world/citizens/Turn.h"

#include <algorithm>

namespace {

double fillLevelOf(const Shard& city, Commodities commodity)
{
    return shareOf(getWharfStock(city, commodity), getWharfCapacity(city, commodity));
}

}

/// Ships the goods that fill the city's wharves most, once a day, so that there is room again.
void exportGoods(Turn& turn)
{
    // The fill level must exceed this: 50 of 100 stays, 51 of 100 is shipped.
    constexpr double kFullEnough = 0.5;
    const int64_t cityShardID = homeOf(turn.citizen);
    if (cityShardID < 1 || !turn.representsCity()) return;
    turn.everyDays(1, "export", [&] {
        const City* city = turn.world.cities.read(cityShardID);
        if (!city) return false;
        std::vector<Commodities> wharfGoods = getWharfCommodityScrollOrder(city->shard, Commodities::nothing);
        std::erase_if(wharfGoods, [&](Commodities commodity) { return hasFreshImport(city->shard, commodity); });
        // Of equally full goods the first in scroll order wins. If none is left, this is end(), so
        // the check below must come before the dereference.
        const auto fullest = std::ranges::max_element(
            wharfGoods, {}, [&](Commodities commodity) { return fillLevelOf(city->shard, commodity); });
        // Without well-filled wharves there is nothing to do today.
        if (fullest == wharfGoods.end() || fillLevelOf(city->shard, *fullest) <= kFullEnough) return true;
        DockExportParams ship{.thisShardID = cityShardID, .commodity = *fullest};
        // A dock that can take nothing or refuses the order leads to the next, so at most one
        // order succeeds.
        for (int dockTarget = 1; dockTarget <= kNumDocks; ++dockTarget) {
            ship.dockTarget = dockTarget;
            ship.amount = DockExport::maxCargoes(city->shard, dockTarget, *fullest);
            if (ship.amount > 0 && turn.call(ship).Success) return true;
        }
        return false;
    });
}
