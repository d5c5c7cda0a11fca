/*
 * Runs the cohorts of both players, each a brain in a numbered slot that holds the IDs of its
 * troops. A cohort is created with addUnitBrain and filled with addEntityToUnit; from then on
 * updateBrains drives it, counting down its shields, holding or ending its formation and resetting
 * it once no member is alive. Deploy orders, shields and rallies come in through separate methods
 * that pass them on to the members in the entity manager. Because slots are visited in ascending
 * order and share one random number source, that order also decides which start delay a cohort
 * draws.
 */
#include "battle/simulation/UnitManager.h"

#include "base/Find.h"
#include "battle/simulation/Simulation.h"
#include "model/rules/TacticalPowers.h"

#include <algorithm>
#include <ranges>

namespace battle {
namespace {

constexpr int kShieldsAreReady = -1;  // a value of `shieldsUP`, which otherwise counts ticks
constexpr int kMaxStartDelay = 5;     // ticks, exclusive
constexpr int kAgeOfFirstOrder = 2;   // updates until a new cohort follows an existing deploy marker

/// The IDs of a cohort's troops.
auto membersOf(const unitBrain& brain)
{
    // The view is lazy and refers to the brain's own slots, so the brain must outlive it, and a
    // slot set to 0 during a loop is skipped if the loop hasn't reached it yet.
    return brain.entities | std::views::filter([](int member) { return member != 0; });
}

}

int UnitManager::addUnitBrain(int thisPlayer, eTroopType thisTroopType, Cell base)
{
    // Slots are handed out in ascending order, and a reset one isn't used again here. The loops
    // over brains start at 1, so 0 can stand for no cohort.
    if (nextBrain >= kMaxBrains) return 0;
    const int thisBrain = nextBrain++;
    const FormationSize formation = getFormationSize(thisTroopType, thisPlayer == kDefender);

    unitBrain& brain = unitBrainList[thisBrain];
    brain.isAlive = true;
    brain.player = thisPlayer;
    brain.troopType = thisTroopType;
    brain.entType = GetEntyTypeFromTroopType(thisTroopType);
    brain.base = base;
    brain.width = formation.width;
    brain.height = formation.height;
    brain.shieldsDuration = getShieldSeconds(thisTroopType) * kTicksPerSecond;
    if (brain.shieldsDuration > 0) brain.shieldsUP = kShieldsAreReady;
    return thisBrain;
}

void UnitManager::addEntityToUnit(int thisBrain, int thisEntity)
{
    unitBrain& brain = unitBrainList[thisBrain];
    auto* freeSlot = findIn(brain.entities, 0);
    // When the cohort is full, the troop isn't told about a brain either, so the two sides stay
    // consistent.
    if (!freeSlot) return;
    *freeSlot = thisEntity;
    battleParent.entityManager.assignUnitBrain(thisEntity, thisBrain, brain.shieldsUP != 0);
}

void UnitManager::removeEntityFromUnit(int thisBrain, int thisEntity)
{
    auto& entities = unitBrainList[thisBrain].entities;
    // The slot is emptied instead of erased, so the other members keep their places and loops over
    // them aren't disturbed.
    if (auto* found = findIn(entities, thisEntity)) *found = 0;
}

bool UnitManager::isUnitActive(const unitBrain& brain) const
{
    // Slots can still hold dead troops, so each one is checked. A cohort without members counts as
    // inactive, so it must get a living troop before the next updateBrains or it is reset.
    return std::ranges::any_of(membersOf(brain),
                               [&](int member) { return battleParent.entityManager.isEntityAlive(member); });
}

void UnitManager::updateBrains()
{
    for (int thisBrain = 1; thisBrain < nextBrain; ++thisBrain) {
        unitBrain& brain = unitBrainList[thisBrain];
        if (!brain.isAlive) continue;
        if (isUnitActive(brain)) {
            updateThisBrain(thisBrain);
            continue;
        }
        // This has to come before the reset, which wipes the player, type and everActive. As the
        // slot is reset at once, a cohort gives its point only once.
        if (brain.player == kDefender && !isTroopTypeACaptain(brain.troopType) && brain.everActive)
            ++battleParent.director.bonusTacticalPoints;
        brain = {};
    }
}

void UnitManager::updateThisBrain(int thisBrain)
{
    unitBrain& brain = unitBrainList[thisBrain];
    // The stakes belong to the base, not to the troops, and are claimed in each update while a
    // member lives. A base at (10, 20) with width 4 and height 3 covers x 10 to 13 and y 20 to 22.
    if (isStakedUnit(thisBrain))  // the claim keeps attackers from standing among the stakes
        for (int y = brain.base.y; y < brain.base.y + brain.height; ++y)
            for (int x = brain.base.x; x < brain.base.x + brain.width; ++x)
                battleParent.gameMap.setAttackerClaim({x, y});

    // A count of 3 becomes 2, 1 and then 0, so the third update clears the shields. Ready shields
    // are negative and aren't counted down.
    if (brain.shieldsUP > 0 && --brain.shieldsUP == 0) clearShields(brain);  // counts the remaining ticks
    const bool isPushedOrFights = brain.eagleActive;
    // The legate is exempt only here; the timed release of defenders applies to him too.
    if (isPushedOrFights && brain.troopType != eTroopType::romanLegate) unleashUnit(thisBrain);  // ends the formation
    if (brain.player == kAttacker) updateGeneralAttackerBrain(thisBrain);
    else updateGeneralDefenderBrain(thisBrain);
}

void UnitManager::updateGeneralAttackerBrain(int thisBrain)
{
    unitBrain& brain = unitBrainList[thisBrain];
    const int tick = battleParent.director.gameTick;
    if (brain.running) {  // not the first update
        if (tick > brain.stateStartTick) calculateUnitPosition(brain);
    } else {
        // The position must be calculated before the formation ends, because the offsets of the
        // troops are stored only while it lasts.
        calculateUnitPosition(brain);
        brain.running = true;
        unleashUnit(thisBrain);
        brain.stateStartTick = tick + battleParent.gameLib.getRandomNumber(kMaxStartDelay);
    }
    // Testing for equality gives the order once, not in each later update.
    if (++brain.age == kAgeOfFirstOrder)
        battleParent.mapEditorManager.deploySingleUnit(thisBrain, getPowerTypeFromTroopType(brain.troopType));
}

void UnitManager::updateGeneralDefenderBrain(int thisBrain)
{
    unitBrain& brain = unitBrainList[thisBrain];
    const int tick = battleParent.director.gameTick;
    if (!brain.running) {
        calculateUnitPosition(brain);
        brain.running = true;
        brain.stateStartTick = tick + battleParent.gameLib.getRandomNumber(kMaxStartDelay);
    } else if (tick > brain.stateStartTick) {
        // With a first update in tick 100 and a drawn delay of 3, the formation is held through
        // tick 103 and ends in tick 104. Later calls have no effect.
        unleashUnit(thisBrain);
    }
}

void UnitManager::calculateUnitPosition(unitBrain& brain)
{
    // The limits start at the opposite edges, so the first troop replaces them. If all members are
    // dying they stay as they are, and the result is the middle of the map.
    float minX = kMapSize;
    float maxX = 0;
    float minY = kMapSize;
    float maxY = 0;
    EntityManager& entities = battleParent.entityManager;
    const auto forEachMember = [&](auto&& visit) {
        for (const int member : membersOf(brain))
            if (!entities.isLinkedEntityDying(member)) visit(entities.entityList[member]);
    };
    forEachMember([&](const entity& troop) {
        minX = std::min(minX, troop.x);
        maxX = std::max(maxX, troop.x);
        minY = std::min(minY, troop.y);
        maxY = std::max(maxY, troop.y);
    });
    // This is the middle of the bounding box, not the average: troops at x 10, 11 and 20 give 15.
    brain.x = minX + (maxX - minX) * 0.5f;
    brain.y = minY + (maxY - minY) * 0.5f;
    if (!brain.inFormation) return;
    // A second pass is needed because the offsets depend on the finished centre; the troop at x 10
    // gets -5.
    forEachMember([&](entity& troop) {
        troop.formXOfset = troop.x - brain.x;
        troop.formYOfset = troop.y - brain.y;
    });
}

void UnitManager::unleashUnit(int thisBrain)
{
    unitBrain& brain = unitBrainList[thisBrain];
    if (!brain.inFormation) return;
    brain.inFormation = false;
    for (const int member : membersOf(brain)) battleParent.entityManager.unleashEntity(member);
}

void UnitManager::deployAllUnits(int player, Cell target, int duration, eTacticalPowers deployType)
{
    for (int thisBrain = 1; thisBrain < nextBrain; ++thisBrain) {
        const unitBrain& brain = unitBrainList[thisBrain];
        if (!brain.isAlive || brain.player != player) continue;
        if (deployType == eTacticalPowers::deployAll || deployType == getPowerTypeFromTroopType(brain.troopType))
            deployUnit(thisBrain, target, duration);
    }
}

void UnitManager::deployUnit(int thisBrain, Cell target, int duration)
{
    if (!onMap(target)) return;
    EntityManager& entities = battleParent.entityManager;
    for (const int member : membersOf(unitBrainList[thisBrain])) {
        if (!entities.canDeploy(member)) continue;
        entities.preSetAsDeploying(member);
        // Each member is sent separately, so some can leave while others, for which this fails,
        // keep their state.
        if (entities.sendEntityTo(member, target, {.initialMove = true, .deployMove = true})) {
            entities.setEntityState(member, eStates::moveFreely);
            entities.setAsDeploying(member, duration, target);
        }
    }
}

void UnitManager::shieldsTriggered(int thisBrain)
{
    unitBrain& brain = unitBrainList[thisBrain];
    // The count ends at 0 and not at the ready value, so a cohort can raise its shields only once.
    if (brain.shieldsUP != kShieldsAreReady) return;
    brain.shieldsUP = brain.shieldsDuration;
    for (const int member : membersOf(brain)) battleParent.entityManager.shieldsTriggered(member);
}

void UnitManager::clearShields(const unitBrain& brain)
{
    for (const int member : membersOf(brain)) battleParent.entityManager.entityList[member].shielded = kNoShields;
}

void UnitManager::praetorianRally(int thisBrain)
{
    unitBrain& brain = unitBrainList[thisBrain];
    if (brain.rallied) return;
    brain.rallied = true;
    // One troop is enough: its rally affects all troops around it.
    if (auto members = membersOf(brain); !members.empty()) battleParent.entityManager.praetorianRally(members.front());
}

void UnitManager::clearKnifemanStatus(int thisBrain)
{
    for (const int member : membersOf(unitBrainList[thisBrain]))
        battleParent.entityManager.entityList[member].knifemanTrigger = false;
}

void UnitManager::delayDefendersFromSearchingTarget(int thisBrain)
{
    for (const int member : membersOf(unitBrainList[thisBrain])) {
        const eStates state = battleParent.entityManager.entityList[member].state;
        // Troops in other states, such as those already moving, are left alone.
        if (state == eStates::findEnemy || state == eStates::findBuilding)
            battleParent.entityManager.delayDefendersFromSearchingTarget(member);
    }
}

bool UnitManager::isStakedUnit(int thisBrain) const
{
    const unitBrain& brain = unitBrainList[thisBrain];
    return brain.player == kDefender && brain.entType != eEntType::Cavalry && brain.entType != eEntType::Sapper;
}

const unitBrain* UnitManager::findCohort(int cohortID) const
{
    // Looks up by the attacker's cohort ID, which is not the slot number. Once the cohort has been
    // reset, callers get a count of 0 or an empty list.
    return findWhere(unitBrainList,
                     [&](const unitBrain& brain) { return brain.isAlive && brain.attackingCohortID == cohortID; });
}

int UnitManager::countEntitiesInUnit(int cohortID) const
{
    const unitBrain* brain = findCohort(cohortID);
    // Counts filled slots, whether or not the troop in them is still alive.
    return brain ? int(std::ranges::distance(membersOf(*brain))) : 0;
}

std::vector<int> UnitManager::getEntitiesInUnitDamages(int cohortID) const
{
    std::vector<int> damages;
    if (const unitBrain* brain = findCohort(cohortID))
        for (const int member : membersOf(*brain))
            damages.push_back(kFullDamage - battleParent.entityManager.getHealthPercent(member));
    return damages;
}

}
