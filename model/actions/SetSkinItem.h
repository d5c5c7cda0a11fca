#pragma once

#include "model/actions/Deed.h"
#include "model/records/ProgressCalls.h"

/// Puts a topper that the player owns on the player's forums, or removes it if the request has no name.
struct SetSkinItem : DeedOf<SetSkinItemParams, Topic::Account> {
    static ErrorCodes check(const Player& player, const Params& request);
    static void grant(Player& player, const Params& request, ReturnData& reply);
    static void apply(Player& player, const ReturnData& granted);
};
