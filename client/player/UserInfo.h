#pragma once

#include "client/Act.h"
#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "model/records/SessionCalls.h"

/// Asks the server about a player, and learns the player's rank from the answer. An answer of the last two minutes is
/// used again.
inline void askAboutUser(Client& client, int64_t userID, const Lifetime& owner,
                         std::function<void(const GetUserInfoData_ReturnData&)> then)
{
    constexpr auto kMaxAge = 2min;
    client.ask(
        CallKind::question(), GetUserInfoDataParams{.targetUserID = userID}, owner,
        [&client, userID, then = std::move(then)](const GetUserInfoData_ReturnData& reply) {
            if (reply.Success && reply.userInfo) client.user.names.setUserRanks(userID, reply.userInfo->rank);
            then(reply);
        },
        kMaxAge);
}
