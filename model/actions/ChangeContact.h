#pragma once

#include "model/actions/Deed.h"
#include "model/records/MessageCalls.h"

/// Adds a player to the favourites or to the blocked players, or removes the player.
struct ChangeContact : DeedOf<CreateUserConnectionEntryParams, Topic::Mail> {
    static ErrorCodes check(const Player& player, const Params& request);
    static Undo predict(Player& player, const Params& request);
    /// Repeats the change: meanwhile the answer to a letter may have replaced the contacts by an older list.
    static void apply(Player& player, const ReturnData& reply);
};
