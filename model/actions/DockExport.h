#pragma once

#include "model/actions/Deed.h"
#include "model/empire/Market.h"
#include "model/records/TradeCalls.h"
#include "model/shard/Shard.h"

/// Ships goods from the wharves of the player's city to the capital. They take a place in the dock's queue; if it was
/// empty, the ship departs at once.
struct DockExport : DeedOf<DockExportParams> {
    /// Returns the ID of the capital that the city trades with.
    static int64_t marketOf(const Shard& shard, const Moment& moment)
    {
        return marketOfCity(moment.map, shard.ShardID);
    }
    static ErrorCodes check(const Shard& shard, const Player& player, const Market& market, const Moment& moment,
                            const Params& request);
    static void grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, int64_t userID, const ReturnData& granted);
    static void updateStatistics(Player& player, const Params& request, const ReturnData& reply);

    static bool hasFreePlace(const Shard& shard, int dockTarget);
    /// The number of cargoes that one ship can take at present. `dockTarget` is the number of the dock, 1 … 4.
    static int maxCargoes(const Shard& shard, int dockTarget, Commodities commodity);
    /// The player's commission for a number of cargoes, in units of the goods.
    static int commissionOf(const Player& player, Commodities commodity, int cargoes);
};
