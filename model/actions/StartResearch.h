#pragma once

#include "model/Topic.h"
#include "model/actions/Moment.h"
#include "model/records/ResearchCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"

/// The player starts a research, or queues it.
struct StartResearch {
    using Params = StartResearchParams;
    using ReturnData = StartResearch_ReturnData;
    static constexpr Topic topic = Topic::Research;

    static ErrorCodes check(const Player& player, const Moment& moment, const Params& request);
    static ErrorCodes grant(Player& player, const Moment& moment, const Params& request, ReturnData& reply);
};
