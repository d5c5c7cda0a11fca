#pragma once

#include "model/Topic.h"
#include "model/actions/Deed.h"
#include "model/records/MessageCalls.h"
#include "model/rules/Player.h"

/// The player keeps somebody among his favourites, or blocks him, or takes it back.
struct ChangeContact {
    using Params = CreateUserConnectionEntryParams;
    using ReturnData = CreateUserConnectionEntry_ReturnData;
    static constexpr Topic topic = Topic::Mail;

    static ErrorCodes check(const Player& player, const Params& request);
    static Undo foretell(Player& player, const Params& request);
};
