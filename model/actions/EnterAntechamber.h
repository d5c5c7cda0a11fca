#pragma once

#include "model/Topic.h"
#include "model/actions/Moment.h"
#include "model/politics/Senate.h"
#include "model/records/PoliticsCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"

/// The player asks for a seat.
struct EnterAntechamber {
    using Params = SenateActionParams;
    using ReturnData = SenateAction_ReturnData;
    static constexpr Topic topic = Topic::Senate;

    static ErrorCodes check(const Senate& senate, const Player& player, const Moment& moment, const Params& request);
    static ErrorCodes grant(Senate& senate, Player& player, const Moment& moment, const Params& request,
                            ReturnData& reply);
    static void apply(Senate& senate, const ReturnData& reply);
};
