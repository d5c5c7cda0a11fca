#pragma once

#include "model/actions/Deed.h"
#include "model/records/BuildingCalls.h"
#include "model/records/Empire.h"
#include "model/shard/Shard.h"

/// Assigns a commodity to an empty wharf. Later only the city's leader and deputies can change it.
struct ChangeWharfType : DeedOf<ChangeWharfTypeParams> {
    static ErrorCodes check(const Shard& shard, const Player& player, const std::vector<TradeShipment>& ships,
                            const Params& request);
    /// Returns whether the player may change a wharf of this type. Everybody may as long as it has no commodity, and on
    /// the newcomers' island.
    static bool mayChange(const Shard& shard, const ShardResources& ownSlot, buildingTypes currentType);
    static void grant(const Params& request, ReturnData& reply);
    static void apply(Shard& shard, const ReturnData& granted);
};
