#pragma once

#include "model/Topic.h"
#include "model/actions/Deed.h"
#include "model/records/ProgressCalls.h"
#include "model/rules/Player.h"

/// The player draws his own seal.
struct SetShield {
    using Params = SetShieldParams;
    using ReturnData = SetShield_ReturnData;
    static constexpr Topic topic = Topic::Account;

    static ErrorCodes check(const Player& player, const Params& request);
    static ErrorCodes grant(Player& player, const Params& request, ReturnData& reply);
    /// It is seen at once.
    static Undo foretell(Player& player, const Params& request);
};
