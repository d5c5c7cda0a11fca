#pragma once

#include "model/Topic.h"
#include "model/actions/Moment.h"
#include "model/records/ProgressCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"
#include "model/shard/Shard.h"

/// The player plays a card that he holds: it does something at once, or works for a while on his account or in a city.
/// Whether he holds it, his account knows.
struct PlayCard {
    using Params = PlayCardParams;
    using ReturnData = PlayCard_ReturnData;
    static constexpr Topic topic = Topic::Cards;

    static ErrorCodes check(const Shard& city, const Player& player, const Moment& moment, const Params& request);
    static ErrorCodes grant(Shard& city, Player& player, const Moment& moment, const Params& request,
                            ReturnData& reply);
    static void apply(Shard& city, int64_t userID, const ReturnData& reply);

    /// The card in play that a new one would meet: it lasts longer, or gives its place. None where it has a place of
    /// its own.
    static std::optional<Cards> findRival(const Shard& city, const Player& player, const Moment& moment, Cards card);
};
