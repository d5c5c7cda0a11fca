#pragma once

#include "model/actions/Deed.h"
#include "model/actions/Figures.h"
#include "model/records/ResearchCalls.h"

/// Starts a research, or queues it.
struct StartResearch : DeedOf<StartResearchParams, Topic::Research> {
    static ErrorCodes check(const Player& player, const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment);
    static void grant(Player& player, const Moment& moment, const Params& request);
    /// Queues the research. If none is running, the client starts it at once, as it does with every queued research.
    static Undo predict(Player& player, const Params& request);
};
