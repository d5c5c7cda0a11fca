#pragma once

#include "model/Topic.h"
#include "model/actions/Moment.h"
#include "model/empire/Places.h"
#include "model/politics/Alliances.h"
#include "model/records/PoliticsCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"
#include "model/shard/Shard.h"

/// The leader of a city, or a deputy, sends a part of its glory to houses of its citizens. Until it arrives it stays in
/// the city, where it can be stolen.
struct DonateGloryToHouse {
    using Params = DonateGloryToHouseParams;
    using ReturnData = DonateGloryToHouse_ReturnData;
    static constexpr Topic topic = Topic::Politics;

    static ErrorCodes check(const Shard& shard, const Player& player, const Places& places, const Alliances& alliances,
                            const Moment& moment, const Params& request);
    static ErrorCodes grant(const Shard& shard, Player& player, const Places& places, const Params& request,
                            ReturnData& reply);
    static void apply(Shard& shard, int64_t userID, const ReturnData& reply);
};
