#pragma once

#include "client/ClientPart.h"

#include <functional>

class AccountSession;
class ClientUserData;

enum class AttributionEvents { createUser = 1, rankup20, migrateFromTutorial, relocateToInnerEmpire, tutorialComplete };

/// How far a player gets, for services that tell who brought him here. Only phones have such; elsewhere `send` says so
/// in the log once.
class Milestones : public ClientPart {
public:
    Milestones(ClientUserData& user, const AccountSession& session);

    std::function<void(AttributionEvents event)> send;

    void enter(const LoginUserAccountToken_ReturnData&) override;
    void update() override;
    void forget() override { m_known = {}; }

private:
    struct State {
        bool isKnown = false;
        bool hasRank20 = false, isOnIsland = false, isInInnerEmpire = false, hasFinishedTutorial = false;
    };
    State look() const;

    ClientUserData& m_user;
    const AccountSession& m_session;
    State m_known;
};
