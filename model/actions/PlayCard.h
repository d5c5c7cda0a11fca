#pragma once

#include "model/actions/Deed.h"
#include "model/actions/Loss.h"
#include "model/empire/Places.h"
#include "model/records/ProgressCalls.h"
#include "model/shard/Shard.h"

#include <optional>

/// The player plays a card that he holds: it does something at once, or works for a while on his account or in a city.
/// Whether he holds it, his account knows.
struct PlayCard : DeedOf<PlayCardParams, Topic::Cards> {
    /// The city may also be one of the towns that belong to his.
    static ErrorCodes check(const Shard& city, const Places& places, const Player& player, const Moment& moment,
                            const Params& request);
    static ErrorCodes grant(Shard& city, Player& player, const Moment& moment, const Params& request,
                            ReturnData& reply);
    static void apply(Shard& city, int64_t userID, const ReturnData& reply);
    static void counts(Player& player, const Params& request, const ReturnData& reply);

    /// A card in play that a new one would meet, and what comes of it: it lasts longer, gives its place, goes first, or
    /// keeps the new one out.
    struct InPlay {
        Cards card;
        ErrorCodes outcome;
        int64_t secondsLeft;  // -1: until it is used
    };
    static std::optional<InPlay> findInPlay(const Shard& city, const Player& player, const Moment& moment, Cards card);

    /// What the card fills up: so much he has now and will have then.
    struct Filling {
        Commodities commodity;
        double before, after, cap;
    };
    static std::optional<Filling> foresee(const Shard& city, const Player& player, Cards card);

    /// What a card that lasts would need to do anything at all.
    enum class Lack { None, Store, Makers, Collectors };
    static Lack findLack(const Shard& city, const Player& player, Cards card);

    /// What finds no room any more when the card fills his stores.
    static std::optional<Loss> findLoss(const Shard& city, const Player& player, Cards card);
};
