// Placing troops on the battlefield, the effects of the player's inputs, and the end of the battle.

#include "base/ValueAt.h"
#include "battle/forts/FortItems.h"
#include "battle/simulation/Simulation.h"
#include "model/rules/TacticalPowers.h"

namespace battle {

void EntityManager::importDefenderCohorts(const ShardArmy_Army& army)
{
    int cohortID = kFirstDefendingCohort;
    for (const ShardArmy_Cohorts& cohort : elementsOf(army.cohorts)) {
        // Cohorts without a position are counted, too, because the losses are listed the same way.
        const int thisCohort = cohortID++;
        if (isUnplaced(cohort)) continue;

        const auto type = eTroopType(cohort.type);
        const int thisBrain = battleParent.unitManager.addUnitBrain(kDefender, type, {cohort.x, cohort.y});
        battleParent.unitManager.registerAttackingCohortID(thisBrain, thisCohort);  // defenders have one, too
        const FormationSize size = getFormationSize(type, /*asDefenders=*/true);
        bool anyAlive = false;
        // The index is the position in the formation as well as in the damage list. Troop 3
        // therefore keeps its own cell and wounds even if troops 0 to 2 are dead.
        for (int troop = 0; troop < size.troops; ++troop) {
            const int damage = (*cohort.damage)[troop];
            if (damage >= kFullDamage) continue;  // leaves the position empty
            const Cell cell = cellInFormation({cohort.x, cohort.y}, size, troop);
            const int thisEntity = placeEntity(type, cohort.level, cell, kDefender, kAnyDefender, damage);
            if (thisEntity == 0) continue;
            battleParent.unitManager.addEntityToUnit(thisBrain, thisEntity);
            anyAlive = true;
        }
        // The unit exists even if none of its troops could be placed, so it has to be excluded
        // explicitly.
        if (!anyAlive) battleParent.unitManager.setUnitAsNeverActive(thisBrain);
    }
}

void EntityManager::importAttackers(AttackingArmy army, int cohortsToPlace)
{
    m_attackers = std::move(army);
    // Only ever lengthens the list. Added entries are level 0, which placeEntity() raises to 1 for
    // troops.
    m_attackers.researches.resize(std::max(m_attackers.researches.size(), kAttackerResearches));
    placedFormations.assign(m_attackers.formations.size(), false);
    numTotalCohortsToPlace = cohortsToPlace;
}

int EntityManager::researchLevel(size_t index) const { return valueAt(m_attackers.researches, index, 1); }

// Carries out the inputs that are due and drops them from the queue. At tick 40 an input for tick
// 38 still takes effect, while one for tick 41 stays queued.
void EntityManager::processEvents()
{
    const int tick = battleParent.director.gameTick;
    // Processing an input doesn't add others, so erasing while iterating is safe.
    std::erase_if(inplay_tacticals, [&](const TacticalSetup& tactical) {
        if (tactical.triggerTick > tick) return false;
        processEvent(tactical);
        return true;
    });
}

void EntityManager::processEvent(const TacticalSetup& tactical)
{
    // Whole cells are enough for cohorts, so the fraction is cut off here. placeTacticalPower()
    // divides as float instead: an input at 2.5 cells puts a cohort in cell 2 but a power at 2.5.
    const Cell cell(tactical.x / kInputUnits, tactical.y / kInputUnits);
    switch (tactical.powerType) {
    case eTacticalPowers::place_centurion: placeCaptain(cell); break;
    case eTacticalPowers::retreatFromBattleDefender: defenderRetreated = true; break;
    case eTacticalPowers::retreatFromBattle:
        // Retreats only set a flag, which testForGameOver() evaluates. The attacker's is dropped
        // if the director doesn't permit it; the defender's has no such condition.
        if (battleParent.director.canRetreat()) attackerRetreated = true;
        break;
    default:
        if (const auto cohort = getPlacedCohort(tactical.powerType)) placeFormation(*cohort, cell);
        else placeTacticalPower(tactical);
    }
    // New troops may lie behind the old limit, and loops up to maxEntities, such as the one in
    // getNextEntityForDisplay(), would miss them.
    calcMaxEntities();
}

void EntityManager::placeTacticalPower(const TacticalSetup& tactical)
{
    battleParent.mapEditorManager.placeMapElement(tactical.powerType, float(tactical.x) / kInputUnits,
                                                  float(tactical.y) / kInputUnits, kAttacker,
                                                  researchLevel(getTacticalPowerResearchIndex(tactical.powerType)));
    battleParent.director.handleAttackerInactivity(/*attackerInactive=*/false);
}

void EntityManager::placeCaptain(Cell cell)
{
    placeCohort(kCaptain, m_attackers.captainType, /*numTroops=*/1, cell);
    placedCenturion = true;
}

// An index outside the army is ignored before anything is counted. Unlike the captain, a formation
// also adds one to the director's bonusTacticalPoints.
void EntityManager::placeFormation(size_t formation, Cell cell)
{
    if (formation >= m_attackers.formations.size()) return;
    const Cohort_FormationSetup& cohort = m_attackers.formations[formation];
    placeCohort(int(formation), eTroopType(cohort.troopType), cohort.currentOccupancy, cell);
    placedFormations[formation] = true;
    ++battleParent.director.bonusTacticalPoints;
}

void EntityManager::placeCohort(int formation, eTroopType type, int numTroops, Cell cell)
{
    // Two numberings meet here. The unit is registered with the number for the losses, so
    // formation 0 becomes 2, formation 3 becomes 5 and the captain -1, whereas the troops
    // themselves get the plain `formation` in placeEntity().
    const int cohortID = formation == kCaptain ? kCaptainsCohort : kFirstAttackingCohort + formation;
    const int thisBrain = battleParent.unitManager.addUnitBrain(kAttacker, type, cell);
    battleParent.unitManager.registerAttackingCohortID(thisBrain, cohortID);

    const int level = researchLevel(toInt(convertSBattleTroopsTypeToBasicTypes(type)));
    const FormationSize size = getFormationSize(type, /*asDefenders=*/false);
    // A cohort below full strength fills the first positions; troops beyond the size of the
    // formation are left out. With 12 troops and 9 positions, 9 are placed.
    for (int troop = 0; troop < std::min(numTroops, size.troops); ++troop) {
        const Cell troopCell = cellInFormation(cell, size, troop);
        const int thisEntity = placeEntity(type, level, troopCell, kAttacker, formation, /*damage=*/0);
        if (thisEntity != 0) battleParent.unitManager.addEntityToUnit(thisBrain, thisEntity);
    }

    // Counts cohorts, not troops, and does so even if no slot was free. testForGameOver() can only
    // declare the attackers beaten for lack of troops once this reaches 0.
    --numTotalCohortsToPlace;
    battleParent.director.handleAttackerInactivity(/*attackerInactive=*/false);
    battleParent.director.firstTroopPlaced = true;
}

// The order of the tests decides ties: if both sides retreat, the defender wins, and if the
// defender's captain falls together with the last attackers, the attacker wins.
int EntityManager::testForGameOver()
{
    if (attackerRetreated) return kDefender;
    // A defender without a captain has lost from the start. The slot remains valid for this test
    // after deleteEntity(), because a free slot counts as dying and isn't given to another troop.
    if (defenderRetreated || enemyBossEntity == 0 || isLinkedEntityDying(enemyBossEntity)) return kAttacker;
    if (numAttackersAlive == 0 && numTotalCohortsToPlace == 0) return kDefender;
    battleParent.director.handleAttackerInactivity(numAttackersAlive == 0);
    return 0;
}

}
