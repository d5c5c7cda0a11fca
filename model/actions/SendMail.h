#pragma once

#include "model/actions/Deed.h"
#include "model/politics/Alliances.h"
#include "model/records/MessageCalls.h"

/// Sends a mail to up to 32 players, to the player's alliance or to the house.
struct SendMail : DeedOf<SendMailParams, Topic::Mail> {
    static ErrorCodes check(const Player& player, const Alliances& alliances, const Params& request);
    static void updateStatistics(Player& player, const Params& request, const ReturnData& reply);
    static constexpr bool isForHouse(MailType type)
    {
        return type == MailType::HouseAll || type == MailType::HousePrinceps;
    }
    /// Returns whether the player can send this type of mail.
    static bool maySend(MailType type, const Player& player, const Alliances& alliances);
};
