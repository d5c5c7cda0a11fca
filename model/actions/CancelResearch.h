#pragma once

#include "model/actions/Deed.h"
#include "model/records/ResearchCalls.h"

/// Cancels the current research or a queued one.
struct CancelResearch : DeedOf<ResearchCancelParams, Topic::Research> {
    static ErrorCodes check(const Player& player, const Params& request);
    static void grant(Player& player, const Moment& moment, const Params& request);
};
