/*
 * Carries out the tactical powers that have been placed on the map. placeMapElement() adds an
 * element to a list, and updateMapElements() advances its clock once per call, runs the function
 * for its type and drops it when its time is up. These functions start effects at fixed clock
 * values: they spawn visible objects through the fly manager and separately apply damage, healing
 * or sabotage through the other managers. Deployment markers differ in that their time stands
 * still until the first troop is placed, and that a new one replaces older ones.
 */
#include "battle/simulation/MapEditorManager.h"

#include "base/Find.h"
#include "battle/simulation/Simulation.h"
#include "model/rules/TacticalPowers.h"

#include <algorithm>

namespace battle {
namespace {

constexpr float kVolleyOrigin = 100;  // missiles start in this row, beyond the attacker's edge of the map
// In ticks
constexpr int kHealPeriod = 30;
constexpr int kVolleyPeriod = 30;
constexpr int kFirstVolleyHit = 60;  // when the missiles land

// Hits fall on the clock values 60, 90, 120 and so on. The first condition is needed because the
// remainder is also 0 for 30, where the difference is -30.
bool volleyHits(int clock) { return clock >= kFirstVolleyHit && (clock - kFirstVolleyHit) % kVolleyPeriod == 0; }

}

void MapEditorManager::placeMapElement(eTacticalPowers type, float xPos, float yPos, int player, int level)
{
    // Must come before the new element is added, or the new one would be removed as well.
    if (isDeployPower(type)) removeDeployMarkers(type);
    // A power that isn't researched has level 0, but the effect of level 1.
    const TacticalPowerEffect effect = getTacticalPowerEffect(type, std::max(1, level));
    mapElementList.push_back({.type = type,
                              .player = player,
                              .x = xPos,
                              .y = yPos,
                              .timeLeft = effect.ticks,
                              .fullDuration = effect.ticks,
                              .effect = effect.value});
}

void MapEditorManager::removeDeployMarkers(eTacticalPowers type)
{
    // deployAll replaces the markers of all deployment powers, but a marker for a single kind
    // leaves deployAll in place. deploySingleUnit() relies on this when it falls back to
    // deployAll.
    std::erase_if(mapElementList, [&](const mapElement& element) {
        const bool isReplaced =
            element.type == type || (type == eTacticalPowers::deployAll && isDeployPower(element.type));
        if (!isReplaced) return false;
        battleParent.flyManager.killFly(element.flyID);
        battleParent.flyManager.killFly(element.flyID2);
        return true;
    });
}

void MapEditorManager::updateMapElements()
{
    for (mapElement& element : mapElementList) {
        // The clock advances before the update and timeLeft falls after it. An element with 30
        // ticks therefore sees 30 left in its first update and 1 in its last, and is then erased.
        ++element.updateClock;
        switch (element.type) {
        case eTacticalPowers::arrowVolley: updateArrowVolley(element); break;
        case eTacticalPowers::artillaryVolley: updateArtillaryVolley(element); break;
        case eTacticalPowers::sabotage: updateSabotage(element); break;
        case eTacticalPowers::rally: updateRally(element); break;
        case eTacticalPowers::heal: updateHeal(element); break;
        default: updateDeploy(element);
        }
        --element.timeLeft;
    }
    std::erase_if(mapElementList, [](const mapElement& element) { return element.timeLeft < 1; });
}

int MapEditorManager::spawnMarker(const mapElement& element, eFlyType type, float radius)
{
    // Converts ticks to the seconds that the fly manager expects; the cast keeps fractions of a
    // second.
    return battleParent.flyManager.spawnMarker(type, element.x, element.y, radius,
                                               float(element.fullDuration) / kTicksPerSecond);
}

void MapEditorManager::updateDeploy(mapElement& element)
{
    const eFlyType marker = ConvertTacticalPowerToFlyType(element.type);
    if (!element.shown) element.flyID = spawnMarker(element, marker, GetFlyTypeRadius(marker));
    element.shown = true;
    // The marker for healing waits for the first troop because its lifetime starts counting as
    // soon as it's spawned.
    if (!element.begun && battleParent.director.firstTroopPlaced) {
        element.begun = true;
        if (element.effect > 0)
            element.flyID2 = spawnMarker(element, eFlyType::heal, GetFlyTypeRadius(eFlyType::deployHealEffect));
    }
    if (!element.begun) ++element.timeLeft;  // updateMapElements() subtracts it again, so no time passes yet

    if (element.updateClock == 1)
        battleParent.unitManager.deployAllUnits(kAttacker, cellOf(element.x, element.y), element.timeLeft,
                                                element.type);
    // Due at the clock values 1, 31, 61 and so on. The duration is capped by the remaining time:
    // with 12 ticks left, 12 is passed instead of 30.
    if (element.effect > 0 && element.updateClock % kHealPeriod == 1)
        battleParent.entityManager.healAllEntitiesInRadius(element.x, element.y, kAttacker,
                                                           GetFlyTypeRadius(eFlyType::deployHealEffect),
                                                           std::min(kHealPeriod, element.timeLeft), element.effect);
}

void MapEditorManager::deploySingleUnit(int thisUnit, eTacticalPowers deployPowerType)
{
    // The marker for the unit's own kind takes precedence over deployAll. Without either, the unit
    // isn't deployed.
    const auto* marker = findIn(mapElementList, deployPowerType, &mapElement::type);
    if (!marker) marker = findIn(mapElementList, eTacticalPowers::deployAll, &mapElement::type);
    if (marker) battleParent.unitManager.deployUnit(thisUnit, cellOf(marker->x, marker->y), marker->timeLeft);
}

void MapEditorManager::throwMissile(const mapElement& volley, eFlyType type, float startHeight, float endHeight)
{
    // Start and target share the same x, so the missile flies straight along its column. It gets
    // no damage, because the update functions of the volleys apply that by the clock,
    // independently of where missiles land.
    const auto offset = battleParent.gameLib.getRandomXYInRadius(GetFlyTypeRadius(type));
    const float x = volley.x + offset.x;
    battleParent.flyManager.spawnFly({.type = type,
                                      .x = x,
                                      .y = kVolleyOrigin,
                                      .heightOfset = startHeight,
                                      .target = {x, endHeight, volley.y + offset.y}});
}

void MapEditorManager::updateArrowVolley(const mapElement& element)
{
    const float radius = GetFlyTypeRadius(eFlyType::arrowVolley);
    constexpr int kArrowTicks = 24;
    constexpr int kArrowsPerTick = 2;
    constexpr int kFirepotsIgniteTick = 120;  // the third hit
    // Two arrows in each of the first 24 ticks make 48 in total.
    for (int arrow = 0; arrow < kArrowsPerTick && element.updateClock <= kArrowTicks; ++arrow)
        throwMissile(element, eFlyType::arrowVolley, /*startHeight=*/20, /*endHeight=*/0.1f);
    if (element.updateClock == 1) spawnMarker(element, eFlyType::arrowVolleyVis, radius);
    if (!volleyHits(element.updateClock)) return;
    // Lies behind the check for a hit, so kFirepotsIgniteTick has to be one of the hit ticks, or
    // the fire pots would not be triggered.
    if (element.updateClock == kFirepotsIgniteTick)
        battleParent.buildingManager.triggerFirepotsInArea(element.x, element.y, radius);
    battleParent.entityManager.damageAllEntitiesInRadiusArrowVolley(element.x, element.y, radius, element.effect);
}

void MapEditorManager::updateArtillaryVolley(const mapElement& element)
{
    const float radius = GetFlyTypeRadius(eFlyType::artillaryVolley);
    constexpr int kThrowTicks = 50;
    constexpr int kThrowPeriod = 5;
    // Throws at the clock values 5, 10 and so on up to 45, which makes nine boulders.
    if (element.updateClock < kThrowTicks && element.updateClock % kThrowPeriod == 0)
        throwMissile(element, eFlyType::artillaryVolley, /*startHeight=*/30, /*endHeight=*/0);
    if (element.updateClock == 1) spawnMarker(element, eFlyType::artillaryVolleyVis, radius);
    if (volleyHits(element.updateClock))
        battleParent.buildingManager.damageAllBuildingsInRadiusCatapultVolley(element.x, element.y, radius,
                                                                              element.effect);
}

void MapEditorManager::updateSabotage(const mapElement& element)
{
    // The whole effect is handed over in the first update, with its full duration. Later updates
    // have nothing to do until the element expires.
    if (element.updateClock != 1) return;
    const float radius = GetFlyTypeRadius(eFlyType::sabotageEffect);
    spawnMarker(element, eFlyType::sabotageEffect, radius);
    battleParent.entityManager.sabotageAllEntitiesInRadius(element.x, element.y, kDefender, radius,
                                                           element.fullDuration);
    battleParent.gameMap.sabotageAllBuildingsInRadius(element.x, element.y, radius, element.fullDuration);
}

void MapEditorManager::updateRally(const mapElement& element)
{
    const float radius = GetFlyTypeRadius(eFlyType::rally);
    constexpr int kEffectTick = 20;
    if (element.updateClock == 1) spawnMarker(element, eFlyType::rally, radius);
    // Passes the full duration rather than the remaining time, although the marker has been shown
    // since clock value 1. An element that lasts fewer than 20 ticks would expire without this
    // effect.
    if (element.updateClock == kEffectTick)
        battleParent.entityManager.rallyAllEntitiesInRadius(element.x, element.y, element.player, radius,
                                                            element.fullDuration, element.effect);
}

void MapEditorManager::updateHeal(const mapElement& element)
{
    const float radius = GetFlyTypeRadius(eFlyType::heal);
    if (element.updateClock == 1) spawnMarker(element, eFlyType::heal, radius);
    // Works in the same pulses as in updateDeploy(), but from the first update on, without waiting
    // for a troop.
    if (element.updateClock % kHealPeriod == 1)
        battleParent.entityManager.healAllEntitiesInRadius(element.x, element.y, kAttacker, radius,
                                                           std::min(kHealPeriod, element.timeLeft), element.effect);
}

}
