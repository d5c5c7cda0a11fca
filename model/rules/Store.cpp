/*
 * Changes the goods of a city so that put() never fills beyond the cap and take() never leaves
 * less than 0.
 */
#include "model/rules/Store.h"

#include "base/ValueAt.h"

#include <algorithm>

double Store::amountOf(Commodities commodity) const { return valueAt(commodities, commodity); }

double Store::capOf(Commodities commodity) const { return valueAt(commodityCaps, commodity); }

double Store::roomFor(Commodities commodity) const { return std::max(0.0, capOf(commodity) - amountOf(commodity)); }

double Store::put(Commodities commodity, double amount)
{
    // With 90 stored, a cap of 100 and 20 offered, 10 are added. A negative amount or a store
    // above its cap adds 0.
    const double added = std::max(0.0, std::min(amount, roomFor(commodity)));
    if (added > 0) commodities[size_t(commodity)] += added;
    return added;
}

void Store::take(Commodities commodity, double amount)
{
    if (const auto index = size_t(commodity); index < commodities.size())
        commodities[index] = std::max(0.0, commodities[index] - amount);
}
