/*
 * Stores the forts of buildings in Player::forts and finds out when they need to be asked for
 * again. fortChangeDetection_test() reduces each update of the displayed city to a short list of
 * forts and compares it with the list before. If a battle seems to have ended, it asks for the
 * city's forts or, for a legion, has PlayerLegions ask for the legions. Repairs end without the
 * server, by its clock, in update() or when a fort is looked up.
 */
#include "client/player/PlayerForts.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "battle/forts/Forts.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "model/city/PlayerInSlot.h"
#include "model/city/Threats.h"
#include "model/layer/Combat.h"
#include "model/records/LegionCalls.h"
#include "model/rules/Buildings.h"
#include "net/Networking.h"

#include <algorithm>
#include <cstdlib>

namespace {

constexpr auto kBetweenQuestions = 30s;

}

void PlayerForts::importForts(const List<CityDefenseSetups_Forts>& forts)
{
    if (!forts) return;
    std::vector<CityDefenseSetups_Forts>& knownForts = m_user.Player::forts;
    // Drops all known forts of each city in the list, not just those that are sent again. If
    // buildings 10 and 11 of a city are known and the reply has only 10, then 11 is gone. Cities
    // that the list doesn't mention keep their forts.
    std::erase_if(knownForts, [&](const CityDefenseSetups_Forts& fort) {
        return contains(*forts, fort.shardID, &CityDefenseSetups_Forts::shardID);
    });
    append(knownForts, *forts);
    m_user.context.notices.changed(Topic::Legions);
}

void PlayerForts::importFort(const CityDefenseSetups_Forts& fort)
{
    if (auto* knownFort = battle::findFort(m_user, fort.shardID, fort.buildingID)) *knownFort = fort;
    else m_user.Player::forts.push_back(fort);
    m_user.context.notices.changed(Topic::Legions);
}

const CityDefenseSetups_Forts* PlayerForts::getBuildingFortSetup(int64_t shardID, int32_t buildingID) const
{
    CityDefenseSetups_Forts* fort = battle::findFort(m_user, shardID, buildingID);
    // Changes the stored fort, although the method is const, so a caller needn't wait for the next
    // update() to see it repaired.
    if (fort) battle::finishRepair(*fort, m_user.context.serverClock.getCurrentSystemTime());
    return fort;
}

void PlayerForts::triggerFortUpdate(int64_t shardID, bool forced)
{
    // Ending the pause makes the next line succeed and start a new one, so a forced question also
    // delays the unforced ones after it. The pause is shared by all cities.
    if (forced) m_pause.end();
    if (!m_pause.restartIfOver(m_user.context.clock, kBetweenQuestions)) return;
    const RefreshDefenseSetupsParams request{.thisShardID = shardID};
    m_user.context.calls.send(CallKind::refresh(Topic::Legions), request, m_lifetime,
                              [this](const RefreshDefenseSetups_ReturnData& reply) {
                                  if (reply.Success) importForts(reply.forts);
                              });
}

bool PlayerForts::hasBattleEnded(const std::vector<WatchedFort>& before, const std::vector<WatchedFort>& now)
{
    // Goes through the former forts only: one that is new in `now` has nothing to be compared
    // with. After a change of city the former list is empty, so the first update never asks.
    return std::ranges::any_of(before, [&](const WatchedFort& former) {
        const auto* current = findIn(now, former.id, &WatchedFort::id);
        // A fort that has disappeared matters only if it was in a battle; otherwise it was simply
        // removed.
        if (!current) return former.isLocked;
        // A battle shorter than a cycle ends between two updates, so only the damage shows it.
        return current->damage > former.damage || (former.isLocked && !current->isLocked);
    });
}

void PlayerForts::fortChangeDetection_test(const Shard& city)
{
    // Damage and locks can only be compared within one city, so a new city starts with empty
    // lists.
    if (setIfDifferent(m_watchedCity, city.ShardID)) {
        m_buildings.clear();
        m_legions.clear();
    }
    constexpr int kBeaten = 100;  // added to the damage of a beaten fort
    std::vector<WatchedFort> buildings;
    std::vector<WatchedFort> legions;
    if (city.isHomeOf(m_user.userID))
        for (const Building& building : city.getUserBuildings(m_user.userID))
            if (hasFort(building.Type()))
                buildings.push_back({building.buildingID, isLockedInBattle(building),
                                     building.B1_FortDamaged() + (building.B1_FortDestroyed() ? kBeaten : 0)});
    for (Legion& legion : m_user.Player::legions) {
        const auto marker = findMarker(city, legion);
        // Legions without a marker in this city keep their timeout and aren't watched.
        if (!marker) continue;
        const int seconds = secondsLocked(*marker);
        // The marker tells the seconds left, but the legion stores the time of the end. An empty
        // DateTime means that it isn't locked.
        legion.battleLockTimeout =
            seconds > 0 ? m_user.context.serverClock.getCurrentSystemTime() + seconds * 1s : DateTime();
        // 0 if the fort is destroyed, negative if the legate is dead
        const int health = marker->E1_FortHealthPercent();
        // Health 80 with a living legate gives damage 20; -60 with a dead one gives 40 + 100 =
        // 140. So a legate's death raises the damage even if the fort's health stays the same.
        legions.push_back({legion.legionID, seconds > 0, 100 - std::abs(health) + (isAlive(*marker) ? 0 : kBeaten)});
    }
    if (hasBattleEnded(m_buildings, buildings)) triggerFortUpdate(city.ShardID, /*forced=*/true);
    if (hasBattleEnded(m_legions, legions)) m_user.legions.forceLegionRefillRefresh();
    // Only now, since both comparisons above need the lists of the last update.
    m_buildings = std::move(buildings);
    m_legions = std::move(legions);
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
    m_user.Player::forts.clear();
    m_buildings.clear();
    m_legions.clear();
    // Makes the next city count as a new one.
    m_watchedCity = -1;
    m_pause.end();
}
