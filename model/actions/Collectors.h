#pragma once

#include "model/actions/Deed.h"
#include "model/empire/Places.h"
#include "model/politics/Alliances.h"
#include "model/records/TradeCalls.h"
#include "model/shard/Shard.h"

// Collectors: each city's camp trains some, and they fetch goods from towns and villages.

/// Trains one more.
struct MakeExplorers : DeedOf<MakeExplorersParams, Topic::Explorers> {
    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static Figures figures(ErrorCodes refusal, const Shard& shard, const Player& player);
    static void grant(Player& player, const Params& request, ReturnData& reply);
    static void apply(Player& player, const Params& request, const ReturnData& granted);

    /// As many as his city's best camp has levels; 0 = there is none. One that is being raised goes on as it was.
    static int mostIn(const Shard& shard, const Player& player);
};

/// Sends a party for the goods of a place.
struct SendExplorers : DeedOf<SendExplorersParams, Topic::Explorers> {
    static ErrorCodes check(const Shard& shard, const Player& player, const Places& places, const Alliances& alliances,
                            const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Places& places, const Moment& moment, const Params& request);
    static void grant(Player& player, const Places& places, const Moment& moment, const Params& request,
                      ReturnData& reply);

    /// A house turns the collectors of all others away; what nobody holds, or no house, is open to everybody.
    static bool isTurnedAway(const Places& places, const Alliances& alliances, int64_t cityShardID, int64_t target);
    /// What a party can carry off from a place that has so many cargoes for it, in units. It is promised this when it
    /// sets out.
    static int unitsFor(const Player& player, const Explorer& party, int cargoes);
};

/// Calls a party back that hasn't arrived yet.
struct CancelExplorers : DeedOf<CancelExplorersParams, Topic::Explorers> {
    static ErrorCodes check(const Player& player, const Params& request);
    static void grant(Player& player, const Moment& moment, const Params& request, ReturnData& reply);
};
