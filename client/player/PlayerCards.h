#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"

class ClientUserData;

/// The account's cards that are in play. Player has the list, since rules ask for them; here it is kept up to date.
class PlayerCards : public ClientPart {
public:
    explicit PlayerCards(ClientUserData& user) : m_user(user) {}

    /// Something has changed them: the server is asked, every half minute at most.
    void lookAgain() { m_haveChanged = true; }

    void hear(const CommonReturnData& reply) override;
    void update() override;
    void forget() override;

private:
    ClientUserData& m_user;
    bool m_haveChanged = false;
    bool m_areAsked = false;
    Pause m_pause;
    Lifetime m_lifetime;
};
