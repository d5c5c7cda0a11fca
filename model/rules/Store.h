#pragma once

#include "base/Record.h"
#include "model/rules/EconomyEnums.h"

// clang-format off

RECORD(StoredGoods, Record,
    (int64_t, shardID, -1),
    (std::vector<double>, commodities, std::vector<double>(kNumCommodities)),
    (std::vector<double>, commodityCaps, std::vector<double>(kNumCommodities)))

// clang-format on

/// A player's goods in one city, for deeds in other places that this city pays for: the repair of a legion, a building
/// in a town.
struct Store : StoredGoods {
    double amountOf(Commodities commodity) const;
    double capOf(Commodities commodity) const;
    double roomFor(Commodities commodity) const;
    /// Adds as much as fits in, and returns that amount.
    double put(Commodities commodity, double amount);
    /// Removes the amount, or everything if there is less.
    void take(Commodities commodity, double amount);
};
