#pragma once

#include "model/actions/Deed.h"
#include "model/records/BuildingCalls.h"
#include "model/shard/Shard.h"

/// Builds a road tile or a line of them, removes a line, or moves a tile.
struct ManageRoad : DeedOf<ManageRoadParams, Topic::City> {
    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static void grant(Player& player, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, const ReturnData& granted);
    /// Returns the price of new road in stone.
    static int priceOf(const Shard& shard, const Player& player, int numTiles);
    /// Returns a request's list of tiles: x and y of each.
    static std::vector<int32_t> batchOf(std::span<const IPoint> tiles);
};
