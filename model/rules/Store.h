#pragma once

#include "base/Record.h"
#include "model/rules/EconomyEnums.h"

#include <span>

// clang-format off

RECORD(StoredGoods, Record,
    (int64_t, shardID, -1),
    (std::vector<double>, commodities, std::vector<double>(50)),
    (std::vector<double>, commodityCaps, std::vector<double>(50)))

// clang-format on

/// A player's goods in one of his cities, where a deed is paid from them and isn't done there: a legion's repair, a
/// building in a town.
struct Store : StoredGoods {
    double amountOf(Commodities commodity) const;
    double roomFor(Commodities commodity) const;
    /// Prices by commodity number. False leaves everything as it is.
    [[nodiscard]] bool pay(std::span<const double> price);
    bool has(std::span<const double> price) const;
    /// As much as has room; tells how much that was.
    double put(Commodities commodity, double amount);
    /// As much as is there.
    void take(Commodities commodity, double amount);
};
