#pragma once

#include "model/actions/Deed.h"
#include "model/records/ResearchCalls.h"

/// The player takes back a research that runs or waits.
struct CancelResearch : DeedOf<ResearchCancelParams, Topic::Research> {
    static ErrorCodes check(const Player& player, const Params& request);
    static void grant(Player& player, const Moment& moment, const Params& request);
};
