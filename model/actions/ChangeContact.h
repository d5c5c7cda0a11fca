#pragma once

#include "model/actions/Deed.h"
#include "model/records/MessageCalls.h"

/// Adds a player to the favourites or to the blocked players, or removes the player.
struct ChangeContact : DeedOf<CreateUserConnectionEntryParams, Topic::Mail> {
    static ErrorCodes check(const Player& player, const Params& request);
    static Undo predict(Player& player, const Params& request);
    /// Repeats what `predict` has changed. The reply to SendMail contains all contacts, and may have undone the change.
    static void apply(Player& player, const Params& request, const ReturnData& reply);
};
