// The survivors of both armies, and a hash of the whole state.

#include "base/Find.h"
#include "battle/forts/FortItems.h"
#include "battle/simulation/Simulation.h"
#include "model/records/ArmyBytes.h"
#include "model/rules/Legions.h"

#include <algorithm>
#include <bit>

namespace battle {
namespace {

/// Adds up the troops of each type, in the order in which the types first appear.
void addResult(std::vector<BattleResults>& results, eTroopType type, int starting, int ending)
{
    // Cohorts of the same type share one row: two cohorts of 80 and 60 troops with 50 and 0
    // survivors become one row with 140 and 50.
    auto* row = findIn(results, type, &BattleResults::troopType);
    if (!row) results.push_back({type, starting, ending});
    else {
        row->starting += starting;
        row->ending += ending;
    }
}

/// FNV-1a, but with 32 bits in each step instead of 8.
class StateHash {
public:
    // Without the conversion to uint32_t, a negative value would be sign-extended to 64 bits and
    // flip the upper half of the hash, too.
    void add(int value) { m_hash = (m_hash ^ uint32_t(value)) * 0x100000001b3u; }
    void add(float value) { add(std::bit_cast<int32_t>(value)); }
    template <class... Values> void add(Values... values) { (add(values), ...); }
    uint64_t value() const { return m_hash; }

private:
    uint64_t m_hash = 0xcbf29ce484222325u;
};

}

// Tells an army that has withdrawn from one that was wiped out: numAttackersAlive is 0 for both,
// but the first still has living troops in the list.
bool SBattles::areOutOfAmmunition() const
{
    const EntityManager& entities = m_simulation->entityManager;
    // Troops in the state `retreating` are back where they were placed, and numAttackersAlive leaves them out.
    return entities.numAttackersAlive == 0 && std::ranges::any_of(entities.entityList, [](const entity& troop) {
               return troop.isAlive && troop.player == kAttacker && troop.state == eStates::retreating;
           });
}

// A legate who was never placed can't have fallen, so he counts as alive.
bool SBattles::isLegateAlive() const
{
    return !isPlaced(kCaptain) || m_simulation->unitManager.countEntitiesInUnit(kCaptainsCohort) > 0;
}

std::vector<BattleResults> SBattles::getAttackerResults() const
{
    const UnitManager& units = m_simulation->unitManager;
    std::vector<BattleResults> results;
    if (m_simulation->setup.hasLegate) {
        results.push_back({m_simulation->entityManager.attackers().captainType, 1, isLegateAlive() ? 1 : 0});
    }
    const auto& formations = m_simulation->setup.formations;
    for (int i = 0; i < int(formations.size()); ++i) {
        if (!hasTroops(formations[i])) continue;
        const int troops = formations[i].currentOccupancy;
        // A cohort that was never placed has lost nobody: with 80 troops its row gets 80 and 80.
        const int survivors = isPlaced(i) ? units.countEntitiesInUnit(kFirstAttackingCohort + i) : troops;
        addResult(results, eTroopType(formations[i].troopType), troops, survivors);
    }
    return results;
}

std::vector<BattleResults> SBattles::getDefenderResults() const
{
    std::vector<BattleResults> results;
    int cohortID = kFirstDefendingCohort;
    for (const ShardArmy_Cohorts& cohort : elementsOf(m_simulation->setup.defenders.cohorts)) {
        const auto type = eTroopType(cohort.type);
        const int starting = countLiving(cohort);
        // The ID has to advance for cohorts without living troops, too, because cohort IDs follow
        // the positions in the list.
        const int survivors = m_simulation->unitManager.countEntitiesInUnit(cohortID++);
        if (starting > 0) addResult(results, type, starting, survivors);
    }
    return results;
}

// Writes the outcome into the caller's records. They must have the order of the battle's setup, as
// they are matched by position alone. Formations that are empty or were never placed keep their
// occupancy.
void SBattles::getBattleResultsData(ShardArmy_Army& defenders, std::vector<Cohort_FormationSetup>& formations,
                                    bool& captainAlive) const
{
    const UnitManager& units = m_simulation->unitManager;
    captainAlive = isLegateAlive();
    for (int i = 0; i < int(formations.size()); ++i)
        if (hasTroops(formations[i]) && isPlaced(i))
            formations[i].currentOccupancy = units.countEntitiesInUnit(kFirstAttackingCohort + i);

    // Each cohort starts out entirely dead, then the damages of its survivors fill the slots from
    // the front. Three survivors with damage 0, 10 and 40 take slots 0 to 2, and the rest keep
    // kFullDamage. Survivors beyond the last slot are dropped.
    const Bytes allDead(kTroopsWithDamage, kFullDamage);
    int cohortID = kFirstDefendingCohort;
    if (defenders.cohorts)
        for (ShardArmy_Cohorts& cohort : *defenders.cohorts) {
            cohort.damage = allDead;
            size_t troop = 0;
            for (const int damage : units.getEntitiesInUnitDamages(cohortID++))
                if (troop < cohort.damage->size()) (*cohort.damage)[troop++] = uint8_t(damage);
        }
    m_simulation->buildingManager.retrievePostBattleShardArmyInfo(defenders);
}

// Equal states give equal hashes if the objects have the same order in their lists, because each
// step depends on the previous ones. The position in the random numbers counts as well, so runs
// can differ before their troops do.
uint64_t SBattles::stateHash() const
{
    const Simulation& battle = *m_simulation;
    StateHash hash;
    hash.add(battle.director.gameTick, battle.director.gameOver, battle.gameLib.randomBufferPtr);
    for (int i = 1; i < battle.entityManager.maxEntities; ++i) {  // slot 0 is never used
        const entity& troop = battle.entityManager.entityList[i];
        // Values left over in dead entries don't count, but the slot of a living troop does.
        if (troop.isAlive)
            hash.add(i, troop.Id, toInt(troop.state), troop.x, troop.y, troop.HPs, troop.speed, troop.facing,
                     troop.targetEntity, troop.fightingEntity, troop.shielded, troop.counterSpeed);
    }
    for (const building& structure : battle.buildingManager.buildingList)
        if (structure.isAlive) hash.add(structure.Id, structure.HPs, structure.buildingState, structure.updateClock);
    for (const shooter& weapon : battle.shooterManager.shooterList)
        if (weapon.isAlive)
            hash.add(toInt(weapon.state), weapon.ammunition, weapon.targetEntity, weapon.targetBuilding);
    for (const fly& object : battle.flyManager.flyList)
        if (object.isAlive) hash.add(object.unique, toInt(object.state), object.x, object.height, object.y);
    for (const unitBrain& cohort : battle.unitManager.unitBrainList)
        if (cohort.isAlive) hash.add(cohort.attackingCohortID, cohort.x, cohort.y, cohort.shieldsUP);
    return hash.value();
}

}
