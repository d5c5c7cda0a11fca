#pragma once

#include "model/actions/Deed.h"
#include "model/records/BuildingCalls.h"
#include "model/shard/Shard.h"

/// The price of clearing a tile, and the goods that it yields: none in towns.
struct Clearing {
    int commandPoints = 0;
    int wood = 0;
    int stone = 0;

    bool operator==(const Clearing&) const = default;
};
/// `goods`: scrub or fakeRuin
Clearing clearingOf(const Shard& shard, Commodities goods);

/// Prestige and senate points are collected from all houses at once.
constexpr bool isFromHouses(Commodities goods)
{
    return goods == Commodities::Prestige || goods == Commodities::SenatePoints;
}

/// Returns all houses of a player that hold at least one whole point. Prestige and senate points are stored in the same
/// unit.
std::vector<Building> housesWithPoints(const Shard& shard, PlayerID player, Commodities goods);

/// Collects what a building has ready: goods, taxes, or the prestige and senate points of all the player's houses.
/// Goods of neighbours cost more command points, and the neighbour gets the same amount. Also clears scrub and ruins.
struct CreateWorkerCommand : DeedOf<CreateWorkerCommandParams> {
    static Params orderToCollect(const Building& source, Commodities goods, int64_t cityShardID = 0);
    /// `remains`: scrub or fakeRuin.
    static Params orderToClear(IPoint tile, Commodities remains);
    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static void grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, const ReturnData& granted);
    /// Takes over the building's present data, which a refusal may contain.
    static void correct(Shard& shard, const ReturnData& refused);
};
