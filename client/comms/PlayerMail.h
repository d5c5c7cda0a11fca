#pragma once

#include "client/ClientPart.h"
#include "client/Notices.h"
#include "model/records/SessionCalls.h"

#include <utility>

/// Letters to the player, and whom he knows or doesn't want to hear of.
class PlayerMail : public ClientPart {
public:
    explicit PlayerMail(Notices& notices) : m_notices(notices) {}

    bool newMailAvailable = false;
    std::vector<UserConnectionInfo> userConnectionList;

    void enter(const LoginUserAccountToken_ReturnData& reply) override
    {
        userConnectionList = reply.userConnections.value_or(std::vector<UserConnectionInfo>());
    }
    void hear(const CommonReturnData& reply) override
    {
        if (reply.newMail && !std::exchange(newMailAvailable, true)) m_notices.changed(Topic::Mail);
    }
    void forget() override
    {
        newMailAvailable = false;
        userConnectionList.clear();
    }

private:
    Notices& m_notices;
};
