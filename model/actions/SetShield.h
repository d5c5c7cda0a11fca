#pragma once

#include "model/actions/Deed.h"
#include "model/records/ProgressCalls.h"

/// Sets the player's shield design.
struct SetShield : DeedOf<SetShieldParams, Topic::Account> {
    static ErrorCodes check(const Player& player, const Params& request);
    static void grant(Player& player, const Params& request);
    /// Shows the new design immediately.
    static Undo predict(Player& player, const Params& request);
};
