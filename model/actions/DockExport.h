#pragma once

#include "model/actions/Deed.h"
#include "model/empire/Market.h"
#include "model/records/TradeCalls.h"
#include "model/shard/Shard.h"

/// The player ships goods from his city's wharves to its capital. They take a place in the dock's queue; a ship that
/// has nobody before it sails at once.
struct DockExport : DeedOf<DockExportParams> {
    static int64_t marketOf(const Shard& shard, const Moment& moment)
    {
        return marketOfCity(moment.map, shard.ShardID);
    }
    static ErrorCodes check(const Shard& shard, const Player& player, const Market& market, const Moment& moment,
                            const Params& request);
    static void grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, int64_t userID, const ReturnData& granted);
    static void counts(Player& player, const Params& request, const ReturnData& reply);

    /// Cargoes that one ship of the dock can take just now.
    static int mostOf(const Shard& shard, int dockTarget, Commodities commodity);
    /// Units of the goods that fall to who ships so many cargoes.
    static int commissionOf(const Player& player, Commodities commodity, int cargoes);
};
