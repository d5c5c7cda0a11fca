#pragma once

#include "model/actions/Deed.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/PlaceBuilding.h"
#include "model/city/Towns.h"
#include "model/rules/Store.h"

// Buildings of towns. All residents of the city that owns a town can build there, and pay with their goods in that
// city. The buildings belong to the town and can't be moved or removed.

/// Builds a producer on a field of the town.
struct BuildInTown : DeedOf<PlaceBuildingParams, Topic::City> {
    static int64_t cityOfStore(const Shard& town) { return payingCityOf(town); }
    static ErrorCodes check(const Shard& town, const Player& player, const Store* store, const Params& request);
    static ErrorCodes grant(const Shard& town, Player& player, Store& store, const Params& request, ReturnData& reply);
    static void apply(Shard& town, const ReturnData& granted) { PlaceBuilding::apply(town, granted); }
    static void updateStore(Store& store, const ReturnData& granted);
};

/// Upgrades a producer of the town.
struct UpgradeInTown : DeedOf<MoveBuildingParams, Topic::City> {
    static int64_t cityOfStore(const Shard& town) { return payingCityOf(town); }
    static ErrorCodes check(const Shard& town, const Player& player, const Store* store, const Params& request);
    static void grant(const Shard& town, Player& player, Store& store, const Params& request, ReturnData& reply);
    static void apply(Shard& town, const ReturnData& granted);
    static void updateStore(Store& store, const ReturnData& granted);
    static void updateStatistics(Player& player, const Params& request, const ReturnData& reply);
};
