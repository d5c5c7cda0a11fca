#pragma once

#include "model/actions/Deed.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/PlaceBuilding.h"
#include "model/city/Towns.h"
#include "model/rules/Store.h"

// Towns are built up by everybody who lives in the city that owns them, each with his own goods from there. What stands
// belongs to the town: nobody moves it or pulls it down.

/// A new producer on one of the town's fields.
struct BuildInTown : DeedOf<PlaceBuildingParams, Topic::City> {
    static int64_t storeOf(const Shard& town) { return payingCityOf(town); }
    static ErrorCodes check(const Shard& town, const Player& player, const Store* store, const Params& request);
    static ErrorCodes grant(const Shard& town, Player& player, Store& store, const Params& request, ReturnData& reply);
    static void apply(Shard& town, const ReturnData& granted) { PlaceBuilding::apply(town, granted); }
    static void settle(Store& store, const ReturnData& granted);
};

/// A producer of the town rises by a level.
struct RaiseInTown : DeedOf<MoveBuildingParams, Topic::City> {
    static int64_t storeOf(const Shard& town) { return payingCityOf(town); }
    static ErrorCodes check(const Shard& town, const Player& player, const Store* store, const Params& request);
    static void grant(const Shard& town, Player& player, Store& store, const Params& request, ReturnData& reply);
    static void apply(Shard& town, const ReturnData& granted);
    static void settle(Store& store, const ReturnData& granted);
    static void counts(Player& player, const Params& request, const ReturnData& reply);
};
