#pragma once

#include "model/actions/Deed.h"
#include "model/records/MessageCalls.h"

/// The player keeps somebody among his favourites, or blocks him, or takes it back.
struct ChangeContact : DeedOf<CreateUserConnectionEntryParams, Topic::Mail> {
    static ErrorCodes check(const Player& player, const Params& request);
    static Undo foretell(Player& player, const Params& request);
};
