#pragma once

#include "model/actions/Deed.h"
#include "model/city/Towns.h"
#include "model/records/BuildingCalls.h"
#include "model/rules/Store.h"
#include "model/shard/Shard.h"

/// Donates goods or coins to a building of the city centre or of a town, unlocks it with imperial points, or upgrades
/// it with what has been donated.
struct BuildingDonations : DeedOf<BuildingDonationsParams> {
    /// The ID of the city whose stores the player donates from: in a town, the city that owns it.
    static int64_t cityOfStore(const Shard& shard) { return payingCityOf(shard); }
    static ErrorCodes check(const Shard& shard, const Player& player, const Store* store, const Params& request);
    static void grant(const Shard& shard, Player& player, Store& store, const Params& request, ReturnData& reply);
    /// The reply doesn't say who donated, so the user ID is passed.
    static void apply(Shard& shard, int64_t userID, const ReturnData& granted);
    static void updateStore(Store& store, const ReturnData& granted);
    static void updateStatistics(Player& player, const Params& request, const ReturnData& reply);
    /// How much of `commodityDonated` the building has received.
    static int donatedAmount(const ReturnData& reply);

    /// How much of a commodity the building holds, and how much of it the next rank costs. `needsOf` lists all
    /// commodities that can be donated, always in the same order.
    struct Need {
        Commodities commodity;
        int64_t held = 0;
        int64_t needed = 0;  // 0 = not needed

        bool isMet() const { return held >= needed; }
    };
    static std::vector<Need> needsOf(const Shard& shard, const Building& building);
    /// Returns whether the building still has to be unlocked, which takes the full price in imperial points at once.
    static bool isLocked(const Shard& shard, const Building& building);
    static bool hasHighestRank(const Shard& shard, const Building& building);
};
