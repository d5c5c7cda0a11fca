/*
 * Determines how many armies a stronghold sends, how long they stay and how victories wear them
 * down, and fills cohorts with troops. The size of an invasion depends only on the type of the
 * stronghold's shard. Both victory functions share one rounding rule, so a forecast of the
 * victories left matches what each victory removes.
 */
#include "model/rules/Invasions.h"

#include "model/rules/GameSettings.h"
#include "model/rules/Legions.h"
#include "model/rules/RuleTables.h"

#include <algorithm>

namespace {

RULE_ROW(InvasionRow, (ShardType, stronghold), (int, armies), (int, mostArmies), (int, strength), (int, mostStrength))
const RuleTable<InvasionRow> kInvasions("invasions");

}

Invasion GetInvasionNumArmiesAndStrengthFromShardID(int64_t strongholdShardID)
{
    const InvasionRow& row = kInvasions.rowOf(ShardIdentifier::getType(strongholdShardID));
    return {row.armies, row.mostArmies, row.strength, row.mostStrength};
}

DateTime endOfStay(const ClientInvasionData& army)
{
    using namespace GameSettings;
    const int seconds = hasStruck(army) ? INVASIONS_HOLDING_TIME : INVASION_SPAWNER_InvasionPauseDuration;
    // The later time wins: a battle lock that ends before the regular stay changes nothing, a
    // longer one postpones the strike or the return.
    return std::max(army.EndDate + seconds * 1s, army.battleLock);
}

int countArmiesBeatenByVictory(int startingNumberArmies, int numberArmies)
{
    constexpr int kVictoriesNeeded = 4;
    // Adding 3 before the division rounds the quarter up, so four victories are always enough. Ten
    // armies fall as 3, 3, 3 and 1; five fall as 2, 2 and 1, after only three victories.
    return std::min(numberArmies, (startingNumberArmies + kVictoriesNeeded - 1) / kVictoriesNeeded);
}

int countVictoriesLeft(int startingNumberArmies, int numberArmies)
{
    int victories = 0;
    while (numberArmies > 0) {
        // At least one: without an initial number, the loop wouldn't end.
        numberArmies -= std::max(1, countArmiesBeatenByVictory(startingNumberArmies, numberArmies));
        ++victories;
    }
    return victories;
}

std::vector<TroopTypes> makeTroopCreateListFromLegionFormations(const std::vector<Cohort_FormationSetup>& formations)
{
    std::vector<TroopTypes> troops;
    // The comparison with the cap also keeps a negative difference from becoming a huge size_t.
    for (const Cohort_FormationSetup& cohort : formations)
        if (hasTroopType(cohort) && cohort.softCap > cohort.currentOccupancy)
            troops.insert(troops.end(), size_t(cohort.softCap - cohort.currentOccupancy), cohort.troopType);
    return troops;
}

// Unused part of the agreed interface:

static const RuleList kStoneCircleLevels("getTroopLevelFromStoneCircleMapLevel");

int addTroopsToFormations(std::vector<Cohort_FormationSetup>& formations, TroopTypes troop, int numToAdd)
{
    for (Cohort_FormationSetup& cohort : formations) {
        // Only cohorts that already have this troop type are filled, so an empty place without a
        // type stays empty. With 70 of 80 troops, a cohort takes 10 of 30 new ones and 20 go on to
        // the next.
        if (cohort.troopType != troop || cohort.currentOccupancy >= cohort.softCap) continue;
        const int added = std::min(numToAdd, cohort.softCap - cohort.currentOccupancy);
        cohort.currentOccupancy += added;
        numToAdd -= added;
    }
    return numToAdd;
}

int getTroopLevelFromStoneCircleMapLevel(int mapLevel) { return mapLevel < 0 ? 0 : int(kStoneCircleLevels[mapLevel]); }
