#include "client/account/Milestones.h"

#include "base/Log.h"
#include "client/account/AccountSession.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "model/empire/MapDefinition.h"
#include "model/rules/EmpireMapEnums.h"

#include <algorithm>
#include <utility>

using enum AttributionEvents;

Milestones::Milestones(ClientUserData& user, const AccountSession& session)
    : send([](AttributionEvents) {
          logOnce(LogLevel::Info, "This machine has no service that asks how far a player gets.");
      }),
      m_user(user),
      m_session(session)
{
}

void Milestones::enter(const LoginUserAccountToken_ReturnData&)
{
    if (m_session.isNewlyRegistered && m_user.IsGuestAccount) send(createUser);
}

Milestones::State Milestones::look() const
{
    const bool isInInnerEmpire = std::ranges::any_of(m_user.cities.cityData, [&](const PlayerCityData& city) {
        return city.thisShardID > 0 && m_user.currentMapDefinition &&
               m_user.currentMapDefinition->getProvinceLevel(int32_t(city.thisShardID)) ==
                   toInt(ProvinceZones::region2InnerEmpire);
    });
    return {true, m_user.rank >= 20, m_user.game.isOnFeedInWorld(), isInInnerEmpire,
            m_user.tutorial.IsTutorialFinished()};
}

void Milestones::update()
{
    const State before = std::exchange(m_known, look());
    if (!before.isKnown) return;
    if (m_known.hasRank20 && !before.hasRank20) send(rankup20);
    if (!m_known.isOnIsland && before.isOnIsland) send(migrateFromTutorial);
    if (m_known.isInInnerEmpire && !before.isInInnerEmpire) send(relocateToInnerEmpire);
    if (m_known.hasFinishedTutorial && !before.hasFinishedTutorial) send(tutorialComplete);
}
