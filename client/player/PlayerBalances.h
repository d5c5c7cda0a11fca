#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"

class ClientUserData;

/// The player's points and coins. Player has them, since rules ask for them; here they are kept up to date.
class PlayerBalances : public ClientPart {
public:
    explicit PlayerBalances(ClientUserData& user) : m_user(user) {}

    /// Something has changed them: the server is asked, every half minute at most.
    void lookAgain() { m_haveChanged = true; }

    void hear(const CommonReturnData& reply) override;
    void update() override;
    void forget() override;

private:
    void lookIntoBooks();

    ClientUserData& m_user;
    bool m_haveChanged = false;
    bool m_isAnswerLost = false;  // of a call that may have changed anything
    Pause m_pause;
    int64_t m_lastAnswer = 0;  // to any call; by the clock
    Lifetime m_lifetime;
};
