#pragma once

#include "model/Topic.h"
#include "model/actions/Deed.h"
#include "model/actions/Moment.h"
#include "model/records/ResearchCalls.h"
#include "model/rules/Player.h"

/// The player puts his researches in another order: those that wait, or the running one with them.
struct ChangeResearchQueue {
    using Params = ResearchQueueChangeParams;
    using ReturnData = ResearchQueueChange_ReturnData;
    static constexpr Topic topic = Topic::Research;

    static ErrorCodes check(const Player& player, const Params& request);
    static ErrorCodes grant(Player& player, const Moment& moment, const Params& request);
    static Undo foretell(Player& player, const Params& request);
};
