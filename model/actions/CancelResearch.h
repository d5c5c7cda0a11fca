#pragma once

#include "model/Topic.h"
#include "model/actions/Moment.h"
#include "model/records/ResearchCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"

/// The player takes back a research that runs or waits.
struct CancelResearch {
    using Params = ResearchCancelParams;
    using ReturnData = ResearchCancel_ReturnData;
    static constexpr Topic topic = Topic::Research;

    static ErrorCodes check(const Player& player, const Params& request);
    static ErrorCodes grant(Player& player, const Moment& moment, const Params& request);
};
