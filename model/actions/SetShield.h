#pragma once

#include "model/actions/Deed.h"
#include "model/records/ProgressCalls.h"

/// The player draws his own seal.
struct SetShield : DeedOf<SetShieldParams, Topic::Account> {
    static ErrorCodes check(const Player& player, const Params& request);
    static void grant(Player& player, const Params& request);
    /// It is seen at once.
    static Undo foretell(Player& player, const Params& request);
};
