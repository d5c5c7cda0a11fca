#pragma once

#include "model/actions/Deed.h"
#include "model/empire/Places.h"
#include "model/politics/Alliances.h"
#include "model/records/TradeCalls.h"
#include "model/shard/Shard.h"

// Collectors, who are trained in a city's compound and fetch goods from towns and villages.

/// Trains another collector.
struct MakeExplorers : DeedOf<MakeExplorersParams, Topic::Explorers> {
    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    /// Returns the numbers in the refusal's text.
    static Figures figures(ErrorCodes refusal, const Shard& shard, const Player& player);
    static void grant(Player& player, const Params& request, ReturnData& reply);
    static void apply(Player& player, const Params& request, const ReturnData& granted);

    /// The maximum number of collectors, which is the rank of the best compound in the player's city; 0 = no compound.
    /// During an upgrade the previous rank counts.
    static int maxCollectors(const Shard& shard, const Player& player);
};

/// Sends a party to fetch goods from a place.
struct SendExplorers : DeedOf<SendExplorersParams, Topic::Explorers> {
    static ErrorCodes check(const Shard& shard, const Player& player, const Places& places, const Alliances& alliances,
                            const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Places& places, const Moment& moment, const Params& request);
    static void grant(Player& player, const Places& places, const Moment& moment, const Params& request,
                      ReturnData& reply);

    /// Returns whether a place is closed to the city's collectors, because another city of another house owns it.
    /// Places without an owner or house are open to everyone.
    static bool refusesCollectors(const Places& places, const Alliances& alliances, int64_t cityShardID,
                                  int64_t target);
    /// The units that a party can carry from a place with `cargoes` available cargoes. The amount is reserved for the
    /// party when it leaves.
    static int unitsFor(const Player& player, const Explorer& party, int cargoes);
};

/// Calls a party back that hasn't arrived yet.
struct CancelExplorers : DeedOf<CancelExplorersParams, Topic::Explorers> {
    static ErrorCodes check(const Player& player, const Params& request);
    static void grant(Player& player, const Moment& moment, const Params& request, ReturnData& reply);
};
