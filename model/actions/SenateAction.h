#pragma once

#include "model/actions/Deed.h"
#include "model/politics/Alliances.h"
#include "model/politics/Senate.h"
#include "model/records/PoliticsCalls.h"

struct SenateNode;

/// All of a player's actions in the senate: entering, taking a seat, attacking, donating and leaving, and activating or
/// bribing gods.
struct SenateAction : DeedOf<SenateActionParams, Topic::Senate> {
    /// The request for an action that isn't about a seat.
    static Params orderTo(SenateActions action, SenateGods god = SenateGods::none)
    {
        return {.senateAction = action, .senateGod = god, .targetNodeID = -1};
    }
    /// The request for an action about a seat. `power` is what the player donates.
    static Params orderTo(SenateActions action, int seat, int power = 0)
    {
        return {.senateAction = action, .senateGod = SenateGods::none, .targetNodeID = seat, .data = power};
    }
    static ErrorCodes check(const Senate& senate, const Player& player, const Alliances& alliances,
                            const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Senate& senate, const Player& player, const Moment& moment,
                           const Params& request);
    /// The power with the ruling god that a seat requires. It is always more than the seat's holder has.
    static int powerNeeded(const Senate& senate, const SenateNode& target);
    static void grant(Senate& senate, Player& player, const Alliances& alliances, const Moment& moment,
                      const Params& request, ReturnData& reply);
};

constexpr int SENATE_BRIBERY_BENEFIT = 10;  // power with each active god

/// Returns the reason why the player can't see the senate at all, or kAccepted.
ErrorCodes CanViewSenate(const Player& player, const Moment& moment);

/// The amount of power that a senator can still receive from others.
int roomForPower(const SenateEmpireData& seat);

/// The price for bribing the gods; 0 without an active god.
int bribePrice(const Player& player);
/// The power that a bribe brings with the active god that has the most room for it.
int bribeBenefit(const Senate& senate, const Player& player, const Alliances& alliances);
