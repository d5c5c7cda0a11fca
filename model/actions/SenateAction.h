#pragma once

#include "model/actions/Deed.h"
#include "model/politics/Alliances.h"
#include "model/politics/Senate.h"
#include "model/records/PoliticsCalls.h"

struct SenateNode;

/// All that a player does in the senate: he comes, sits, attacks, gives and leaves, and deals with the gods.
struct SenateAction : DeedOf<SenateActionParams, Topic::Senate> {
    static ErrorCodes check(const Senate& senate, const Player& player, const Alliances& alliances,
                            const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Senate& senate, const Player& player, const Moment& moment,
                           const Params& request);
    /// Power with the ruling god that a seat asks of whoever wants to take it: more than its holder has.
    static int powerNeeded(const Senate& senate, const SenateNode& target);
    static void grant(Senate& senate, Player& player, const Alliances& alliances, const Moment& moment,
                      const Params& request, ReturnData& reply);
};

constexpr int SENATE_BRIBERY_BENEFIT = 10;  // power, from each god whom he has called on

/// May he look into the hall at all?
ErrorCodes CanViewSenate(const Player& player, const Moment& moment);

/// How much power a senator can still take from others.
int roomForPower(const SenateEmpireData& seat);

/// What the gods want for power at once; 0 while he has called on none.
int bribePrice(const Player& player);
