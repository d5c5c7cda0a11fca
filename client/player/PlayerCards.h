#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"

class ClientUserData;

/// Keeps the account's cards in play up to date. They are stored in Player, since rules read them.
class PlayerCards : public ClientPart {
public:
    explicit PlayerCards(ClientUserData& user) : m_user(user) {}

    /// Marks the cards as outdated. The server is asked every half minute at most.
    void markOutdated() { m_haveChanged = true; }

    void onReply(const CommonReturnData& reply) override;
    void update() override;
    void forget() override;

private:
    ClientUserData& m_user;
    bool m_haveChanged = false;
    bool m_isAsking = false;
    Pause m_pause;
    Lifetime m_lifetime;
};
