#pragma once

#include "client/ClientPart.h"

#include <functional>
#include <string>

class AccountSession;
class ClientUserData;

enum class AttributionEvents { createUser = 1, rankup20, migrateFromTutorial, relocateToInnerEmpire, tutorialComplete };

/// Reports the player's identity and progress to a phone's attribution service, which knows the advertisement that
/// brought the player. Other machines have no attribution service; nothing is reported there.
class InstallAttributionManager : public ClientPart {
public:
    InstallAttributionManager(ClientUserData& user, AccountSession& session);

    /// The service's functions, empty on machines without one. `start` tells the service the account's ID, under the
    /// name `link`; `send` reports an event.
    std::function<void(const std::string& link, const std::string& accountID)> start;
    std::function<void(const std::string& event)> send;

    void RegisterIdentityLinkAndStartAttribution();
    void SendEvent(AttributionEvents event);

    void update() override;
    void forget() override { m_lastState = {}; }

private:
    struct State {
        bool isKnown = false;  // false until the first update() in a world
        bool hasRank20 = false;
        bool isInInnerEmpire = false;
        bool hasFinishedTutorial = false;
    };
    State readState() const;

    ClientUserData& m_user;
    State m_lastState;
};
