#pragma once

#include "model/actions/Deed.h"
#include "model/empire/Places.h"
#include "model/politics/Alliances.h"
#include "model/records/PoliticsCalls.h"
#include "model/shard/Shard.h"

/// Sends a part of a city's glory to houses of its citizens. Only the city's leader and deputies can do this. Until the
/// glory arrives, it stays in the city, where it can be stolen.
struct DonateGloryToHouse : DeedOf<DonateGloryToHouseParams, Topic::Politics> {
    static ErrorCodes check(const Shard& shard, const Player& player, const Places& places, const Alliances& alliances,
                            const Moment& moment, const Params& request);
    static void grant(const Shard& shard, const Places& places, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, int64_t userID, const ReturnData& granted);
};
