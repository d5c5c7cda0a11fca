#pragma once

#include "world/World.h"

// What a world has stored.

/// Changes what an account owns.
inline void changeGoods(Accounts& accounts, const std::string& name, const std::function<void(AccountGoods&)>& change)
{
    Account account = *accounts.findByName(name);
    change(account.goods);
    accounts.save(account);
}

/// Returns how many of the player's latest reports are of this type.
inline int64_t countReports(World& world, int64_t userID, ReportTypes type)
{
    return std::ranges::count(world.reports.listAfter(userID, 0), type, &ReportHeader::reportType);
}

/// Returns the player's latest report, or an empty one.
inline Report newestReport(World& world, int64_t userID)
{
    const auto headers = world.reports.listAfter(userID, 0, 1);
    return headers.empty() ? Report() : world.reports.find(userID, headers.front().reportID).value_or(Report());
}
