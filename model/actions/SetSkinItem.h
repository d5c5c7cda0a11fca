#pragma once

#include "model/Topic.h"
#include "model/records/ProgressCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"

/// The player puts an ornament that he owns up on his forums, or takes it down: a request without a name.
struct SetSkinItem {
    using Params = SetSkinItemParams;
    using ReturnData = SetSkinItem_ReturnData;
    static constexpr Topic topic = Topic::Account;

    static ErrorCodes check(const Player& player, const Params& request);
    static ErrorCodes grant(Player& player, const Params& request, ReturnData& reply);
    static void apply(Player& player, const ReturnData& reply);
};
