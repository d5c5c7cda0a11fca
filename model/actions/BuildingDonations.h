#pragma once

#include "model/actions/Deed.h"
#include "model/city/Towns.h"
#include "model/records/BuildingCalls.h"
#include "model/rules/Store.h"
#include "model/shard/Shard.h"

/// The player gives goods or coins to a building of the city's centre or of one of its towns, unlocks it with imperial
/// points, or has it built up with what all have given.
struct BuildingDonations : DeedOf<BuildingDonationsParams> {
    /// Whose goods they are: those that he has there; in a town, what he has in the city that owns it.
    static int64_t storeOf(const Shard& shard) { return payingCityOf(shard); }
    static ErrorCodes check(const Shard& shard, const Player& player, const Store* store, const Params& request);
    static void grant(const Shard& shard, Player& player, Store& store, const Params& request, ReturnData& reply);
    /// The reply doesn't tell whose goods they were.
    static void apply(Shard& shard, int64_t userID, const ReturnData& granted);
    static void settle(Store& store, const ReturnData& granted);
    static void counts(Player& player, const Params& request, const ReturnData& reply);

    /// What a building holds and its next rank takes, of all that can be given; always in the same order.
    struct Need {
        Commodities commodity;
        int64_t held = 0;
        int64_t needed = 0;  // 0: not asked for

        bool isMet() const { return held >= needed; }
    };
    static std::vector<Need> needsOf(const Shard& shard, const Building& building);
    /// Nobody has opened it yet: that takes imperial points, all at once.
    static bool isLocked(const Shard& shard, const Building& building);
};
