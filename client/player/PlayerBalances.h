#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"

class ClientUserData;

/// Keeps the player's points and coins up to date. They are stored in Player, since rules read them.
class PlayerBalances : public ClientPart {
public:
    explicit PlayerBalances(ClientUserData& user) : m_user(user) {}

    /// Marks the balances as outdated. The server is asked every half minute at most.
    void markOutdated() { m_areOutdated = true; }

    void onReply(const CommonReturnData& reply) override;
    void update() override;
    void forget() override;

private:
    void refreshPossessions();

    ClientUserData& m_user;
    bool m_areOutdated = false;
    bool m_isAnswerLost = false;  // of a call that may have changed something
    Pause m_pause;
    Pause m_silence;  // since the last answer to any call
    Lifetime m_lifetime;
};
