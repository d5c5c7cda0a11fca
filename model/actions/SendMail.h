#pragma once

#include "model/actions/Deed.h"
#include "model/politics/Alliances.h"
#include "model/records/MessageCalls.h"

/// The player writes to up to 32 others, to his alliance or to his house.
struct SendMail : DeedOf<SendMailParams, Topic::Mail> {
    static ErrorCodes check(const Player& player, const Alliances& alliances, const Params& request);
    static void counts(Player& player, const Params& request, const ReturnData& reply);
    /// Whether he may write to all of them at once.
    static bool mayWriteTo(MailType kind, const Player& player, const Alliances& alliances);
};

/// As players count them.
int countCharacters(std::string_view text);
