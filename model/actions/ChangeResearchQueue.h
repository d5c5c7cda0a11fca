#pragma once

#include "model/actions/Deed.h"
#include "model/records/ResearchCalls.h"

/// Changes the order of the queued researches, which may include the current one.
struct ChangeResearchQueue : DeedOf<ResearchQueueChangeParams, Topic::Research> {
    static ErrorCodes check(const Player& player, const Params& request);
    static void grant(Player& player, const Moment& moment, const Params& request);
    static Undo predict(Player& player, const Params& request);

    /// Returns the present order of the queue, without the current research.
    static std::vector<int32_t> orderOf(const Player& player);
};
