#pragma once

#include "client/ClientPart.h"

#include <functional>
#include <string>

class AccountSession;
class ClientUserData;

enum class AttributionEvents { createUser = 1, rankup20, migrateFromTutorial, relocateToInnerEmpire, tutorialComplete };

/// Tells a phone's service who is playing and how far he gets: it knows which advertisement brought him. Other machines
/// have no such service, and nobody hears a word there.
class InstallAttributionManager : public ClientPart {
public:
    InstallAttributionManager(ClientUserData& user, AccountSession& session);

    /// What the service does, where there is one: it is started with a name for the account, and told of events.
    std::function<void(const std::string& link, const std::string& accountID)> start;
    std::function<void(const std::string& event)> send;

    void RegisterIdentityLinkAndStartAttribution();
    void SendEvent(AttributionEvents event);

    void update() override;
    void forget() override { m_known = {}; }

private:
    struct State {
        bool isKnown = false;
        bool hasRank20 = false, isOnIsland = false, isInInnerEmpire = false, hasFinishedTutorial = false;
    };
    State look() const;

    ClientUserData& m_user;
    State m_known;
};
