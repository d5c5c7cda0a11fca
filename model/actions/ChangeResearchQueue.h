#pragma once

#include "model/actions/Deed.h"
#include "model/records/ResearchCalls.h"

/// The player puts his researches in another order: those that wait, or the running one with them.
struct ChangeResearchQueue : DeedOf<ResearchQueueChangeParams, Topic::Research> {
    static ErrorCodes check(const Player& player, const Params& request);
    static void grant(Player& player, const Moment& moment, const Params& request);
    static Undo foretell(Player& player, const Params& request);
};
