/*
 * Picks the one countdown to show at a building, with the seconds left and the share of the time
 * that has passed. `of` tries the causes in a fixed order: glory delivery for the column, then
 * demolition, battle lock and repair. A default timer means that there is nothing to show. Game
 * ticks are milliseconds, so they are converted before whole seconds are taken.
 */
#include "client/city/build/BuildingStateTimer.h"

#include "base/Share.h"
#include "client/city/CityViewer.h"
#include "client/world/GameTick.h"
#include "model/city/Threats.h"
#include "model/rules/Buildings.h"
#include "model/rules/GloryRules.h"
#include "model/shard/Shard.h"

#include <algorithm>

namespace {

/// Returns the countdown of the delivery of glory to the houses; an empty one if none is under way.
BuildingStateTimer ofDelivery(const ShardVariables& city, int64_t gameTick)
{
    const auto remaining = (city.VAR5_GloryDonationEndTime() - gameTick) * 1ms;
    // Less than a second would be cut to 0 by the division below, so it counts as finished.
    if (city.VAR1_GloryDonationMode() != GloryDonationMode::inDelivery || remaining < 1s) return {};
    const auto duration = getGloryDurationFromPercentInHours(city.VAR1_GloryDonationPercent()) * 1h;
    return {sState::gloryDelivery, remaining / 1s, shareOf(duration - remaining, duration)};
}

}

BuildingStateTimer BuildingStateTimer::ofBattle(int64_t secondsLeft, int battleDurationInSeconds)
{
    // With 20 seconds left of 60, the bar stands at 40 of 60.
    return {sState::combat, secondsLeft, shareOf(battleDurationInSeconds - secondsLeft, battleDurationInSeconds)};
}

BuildingStateTimer BuildingStateTimer::of(const Building& building, const Shard& shard, PlayerID viewer,
                                          int64_t gameTick, int battleDurationInSeconds)
{
    const buildingTypes type = building.Type();
    // The column holds the city's glory.
    if (type == buildingTypes::Vavurod_column) return ofDelivery(shard.variables(), gameTick);
    const bool canBeDemolished = canAiDestroyOrLegionPillageBuilding(type);
    if (!canBeDemolished && !hasFort(type) && !isBarbBuilding(type)) return {};

    const auto attacker = attackerOf(shard, building);
    if (canBeDemolished && attacker && attacker->E4_ActionDuration() > 0) {
        const auto elapsed = (gameTick - attacker->E5_ActionStartTick()) * 1ms;
        const auto duration = attacker->E4_ActionDuration() * 1ms;
        // A demolition whose time is up shows nothing, not even a battle lock. Otherwise 30,500 of
        // 90,000 ticks leave 59.5 seconds, shown as 59.
        if (elapsed >= duration) return {};
        return {sState::demolition, (duration - elapsed) / 1s, shareOf(elapsed, duration)};
    }
    if (const int64_t seconds = secondsLeftOfLock(shard, secondsLocked(building), gameTick); seconds > 0)
        return ofBattle(seconds, battleDurationInSeconds);
    // Demolition and battle are shown to every viewer, a repair only to those who count as the
    // building's player.
    if (!CityViewer{viewer}.is(building.Player()) || !hasFort(type)) return {};
    const int64_t seconds = secondsUntil(building.B5_RepairCompleteTime(), gameTick);
    return seconds > 0 ? BuildingStateTimer{sState::repair, seconds, kNoBar} : BuildingStateTimer();
}

int64_t GetTimeTillBuildingDemotion(const Building& building, const Shard& shard, int64_t gameTick)
{
    const auto attacker = attackerOf(shard, building);
    // -1 means that no demolition is under way. The lower bound below keeps overdue ones from
    // going under it.
    if (!attacker || !canAiDestroyOrLegionPillageBuilding(building.Type())) return -1;
    return std::max<int64_t>(-1,
                             secondsUntil(attacker->E5_ActionStartTick() + attacker->E4_ActionDuration(), gameTick));
}
