#pragma once

#include "model/actions/Deed.h"
#include "model/records/MessageCalls.h"

/// Adds a player to the favourites or to the blocked players, or removes the player.
struct ChangeContact : DeedOf<CreateUserConnectionEntryParams, Topic::Mail> {
    static ErrorCodes check(const Player& player, const Params& request);
    static Undo predict(Player& player, const Params& request);
    /// Makes the change again after `predict`. A reply to SendMail replaces all contacts, so it may have undone the
    /// change meanwhile.
    static void apply(Player& player, const Params& request, const ReturnData& granted);
};
