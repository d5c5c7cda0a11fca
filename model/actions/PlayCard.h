#pragma once

#include "model/actions/Deed.h"
#include "model/actions/Loss.h"
#include "model/records/ProgressCalls.h"
#include "model/shard/Shard.h"

#include <optional>

/// Plays a card, which takes effect at once or for some time, on the account or in a city. The account server checks
/// whether the player owns the card.
struct PlayCard : DeedOf<PlayCardParams, Topic::Cards> {
    /// The city can also be a town that belongs to the player's city.
    static ErrorCodes check(const Shard& city, const Player& player, const Moment& moment, const Params& request);
    static ErrorCodes grant(Shard& city, Player& player, const Moment& moment, const Params& request,
                            ReturnData& reply);
    static void apply(Shard& city, int64_t userID, const ReturnData& granted);
    static void updateStatistics(Player& player, const Params& request, const ReturnData& reply);

    /// A card in play that conflicts with a new one, and the result: the new card extends it, replaces it, waits behind
    /// it, or is refused.
    struct InPlay {
        Cards card;
        ErrorCodes outcome;
        DateTime::Duration timeLeft;  // see waitsForUse()
    };
    static std::optional<InPlay> findInPlay(const Shard& city, const Player& player, const Moment& moment, Cards card);

    /// What the player holds before and after a card adds goods, coins or points.
    struct Filling {
        Commodities commodity;
        double before;
        double after;
        double cap;  // infinite for prestige
    };
    static std::optional<Filling> previewFilling(const Shard& city, const Player& player, Cards card);

    /// What the player lacks for a lasting card to have any effect.
    enum class Lack {
        None,
        Store,
        Producers,
        Collectors,
        CollectorsInTime,  // none can begin a journey, or the way home, before the card has ended
        BerthInTime,       // for imports: none is free before the card has ended
        WayOffIsland,
        BuildTeams,       // all are at work until the card has ended
        ResearchPoints,   // to begin a research with
        Weapon,           // isn't researched yet
        UnlockedBuilding  // the card's building in the city centre is still locked
    };
    static Lack findLack(const Shard& city, const Player& player, const Moment& moment, Cards card);

    /// The amount that would be lost because the player's store or purse is full.
    static std::optional<Loss> findLoss(const Shard& city, const Player& player, Cards card);
    /// A card can shorten work by a number of seconds. Returns how many of them would be lost because less work is
    /// left, or 0 if no more than half would be lost.
    static int64_t findLostTime(const Shard& city, const Player& player, const Moment& moment, Cards card);
};
