#pragma once

#include "model/actions/Deed.h"
#include "model/records/ProgressCalls.h"

/// The player puts an ornament that he owns up on his forums, or takes it down: a request without a name.
struct SetSkinItem : DeedOf<SetSkinItemParams, Topic::Account> {
    static ErrorCodes check(const Player& player, const Params& request);
    static void grant(Player& player, const Params& request, ReturnData& reply);
    static void apply(Player& player, const ReturnData& reply);
};
