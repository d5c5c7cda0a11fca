/*
 * Links the account with the service after a login, then compares successive snapshots of the
 * player's state to report milestones at the moment they are reached. The constructor hooks into
 * the session's `identified` callback, while update() takes and compares the snapshots. After
 * forget() the next snapshot serves only as a new starting point.
 */
#include "client/account/InstallAttributionManager.h"

#include "base/Log.h"
#include "client/account/AccountSession.h"
#include "client/player/ClientUserData.h"
#include "model/empire/MapDefinition.h"
#include "model/rules/Belongings.h"
#include "model/rules/Relocation.h"

#include <algorithm>
#include <utility>

using enum AttributionEvents;

namespace {

const char* nameOf(AttributionEvents event)
{
    // Without a default label, a compiler can warn about an event that has no name here.
    switch (event) {
    case createUser: return "CREATE_USER";
    case rankup20: return "RANK_UP_20";
    case migrateFromTutorial: return "MIGRATE_FROM_TUTORIAL";
    case relocateToInnerEmpire: return "RELOCATE_INNER_EMPIRE";
    case tutorialComplete: return "TUTORIAL_COMPLETE";
    }
    return "";
}

}

InstallAttributionManager::InstallAttributionManager(ClientUserData& user, AccountSession& session) : m_user(user)
{
    // The session keeps a pointer to this object in the callback, so it mustn't call it after this
    // object is gone.
    session.identified = [this](bool isNewGuest) {
        // The account is linked first, so that the service already knows it when the first event
        // arrives.
        RegisterIdentityLinkAndStartAttribution();
        if (isNewGuest) SendEvent(createUser);
    };
}

void InstallAttributionManager::RegisterIdentityLinkAndStartAttribution()
{
    if (start) start("game_account_id", std::to_string(m_user.profileAccountID));
    else logOnce(LogLevel::Info, "This machine has no service that knows which advertisement brought the player.");
}

void InstallAttributionManager::SendEvent(AttributionEvents event)
{
    if (send) send(nameOf(event));
}

InstallAttributionManager::State InstallAttributionManager::readState() const
{
    // One city in the inner empire is enough; a player without cities gets false.
    const bool isInInnerEmpire = std::ranges::any_of(
        foundedCities(m_user), [&](int64_t city) { return m_user.map().levelOf(city) == kInnerEmpire; });
    constexpr int kReportedRank = 20;
    return {.isKnown = true,
            .hasRank20 = m_user.rank >= kReportedRank,
            .isInInnerEmpire = isInInnerEmpire,
            .hasFinishedTutorial = m_user.tutorial.IsTutorialFinished()};
}

void InstallAttributionManager::update()
{
    // The snapshot is stored before the return below, which makes the first one the baseline. A
    // player who arrives with rank 25 causes no event; one who rises from 19 to 22 between two
    // updates causes one.
    const State before = std::exchange(m_lastState, readState());
    if (!before.isKnown) return;
    if (m_lastState.hasRank20 && !before.hasRank20) SendEvent(rankup20);
    // Nothing remembers what was sent: if the player loses the last city there and later founds
    // another, the event is sent again.
    if (m_lastState.isInInnerEmpire && !before.isInInnerEmpire) SendEvent(relocateToInnerEmpire);
    if (m_lastState.hasFinishedTutorial && !before.hasFinishedTutorial) SendEvent(tutorialComplete);
}
