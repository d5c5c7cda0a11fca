#include "client/player/PlayerForts.h"

#include "battle/forts/Forts.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "model/city/Threats.h"
#include "model/records/LegionCalls.h"
#include "net/Networking.h"

#include <algorithm>

static constexpr int64_t kBetweenRefreshes = 30'000;  // milliseconds

void PlayerForts::importForts(const std::optional<std::vector<CityDefenseSetups_Forts>>& forts)
{
    if (!forts) return;
    std::vector<CityDefenseSetups_Forts>& knownForts = m_user.Player::forts;
    std::erase_if(knownForts, [&](const CityDefenseSetups_Forts& fort) {
        return std::ranges::find(*forts, fort.shardID, &CityDefenseSetups_Forts::shardID) != forts->end();
    });
    knownForts.insert(knownForts.end(), forts->begin(), forts->end());
    m_user.context.notices.changed(Topic::Legions);
}

void PlayerForts::importFort(const CityDefenseSetups_Forts& fort)
{
    CityDefenseSetups_Forts* knownFort = battle::findFort(m_user, fort.shardID, fort.buildingID);
    if (knownFort) *knownFort = fort;
    else m_user.Player::forts.push_back(fort);
    m_user.context.notices.changed(Topic::Legions);
}

const CityDefenseSetups_Forts* PlayerForts::getBuildingFortSetup(int64_t shardID, int32_t buildingID) const
{
    CityDefenseSetups_Forts* fort = battle::findFort(m_user, shardID, buildingID);
    if (fort) battle::finishRepair(*fort, m_user.context.serverClock.getCurrentSystemTime());
    return fort;
}

void PlayerForts::triggerFortUpdate(int64_t shardID, bool forced)
{
    if (forced) m_pause.end();
    if (!m_pause.beginNextIfOver(m_user.context.clock, kBetweenRefreshes)) return;
    RefreshDefenseSetupsParams request{.thisShardID = shardID};
    m_user.context.calls.send(request, m_lifetime, [this](const RefreshDefenseSetups_ReturnData& reply) {
        if (reply.Success) importForts(reply.forts);
    });
}

void PlayerForts::fortChangeDetection_test(const Shard& city)
{
    if (m_watchedCity != city.ShardID) {
        m_watchedCity = city.ShardID;
        m_lockedBuildings.clear();
        m_lockedLegions.clear();
    }
    const PlayerID player = city.findPlayer(m_user.userID);  // PlayerID::Nobody in others' cities
    std::vector<int32_t> lockedBuildings;
    std::vector<int32_t> lockedLegions;
    if (player != PlayerID::Nobody)
        for (const Building& building : city.getPlayerBuildings(player))
            if (battle::hasFort(building.Type()) && battle::isLocked(building))
                lockedBuildings.push_back(building.buildingID);
    for (Legion& legion : m_user.Player::legions) {
        const auto marker =
            legion.currentShard == city.ShardID ? city.getEPtr(legion.currentShardEntityID) : std::nullopt;
        if (!marker || marker->E4_LegionOrArmyID() != legion.legionID) continue;
        const int secondsLocked = marker->E1_BattleLockedClock() * kSecondsPerLockStep;
        legion.battleLockTimeout =
            secondsLocked > 0 ? m_user.context.serverClock.getCurrentSystemTime() + secondsLocked * 1s : DateTime();
        if (secondsLocked > 0) lockedLegions.push_back(legion.legionID);
    }
    const auto isMissingFrom = [](const std::vector<int32_t>& locked) {
        return [&](int32_t id) { return std::ranges::find(locked, id) == locked.end(); };
    };
    // What is no longer locked has been in a battle, and only the server knows the damage.
    constexpr bool kForced = true;
    if (std::ranges::any_of(m_lockedBuildings, isMissingFrom(lockedBuildings)))
        triggerFortUpdate(city.ShardID, kForced);
    if (std::ranges::any_of(m_lockedLegions, isMissingFrom(lockedLegions))) m_user.legions.forceLegionRefillRefresh();
    m_lockedBuildings = std::move(lockedBuildings);
    m_lockedLegions = std::move(lockedLegions);
}

/// Ends repairs whose time is up.
void PlayerForts::update()
{
    const DateTime now = m_user.context.serverClock.getCurrentSystemTime();
    for (CityDefenseSetups_Forts& fort : m_user.Player::forts)
        if (battle::finishRepair(fort, now)) m_user.context.notices.changed(Topic::Legions);
}

void PlayerForts::forget()
{
    m_lifetime.end();
    m_user.Player::forts.clear();
    m_lockedBuildings.clear();
    m_lockedLegions.clear();
    m_watchedCity = -1;
    m_pause.end();
}
