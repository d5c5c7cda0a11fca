/*
 * Finds a player's legions, moves them between city maps and the empire map, and derives health,
 * strength and prices from their cohorts. A legion's position is spread over several shard fields,
 * which the inline tests of the header read, so the two functions that place a legion set these
 * together. Troop totals are counted anew from the cohorts on each call, while the stored health
 * percentage changes only through updateHealth().
 */
#include "model/rules/Legions.h"

#include "base/Find.h"
#include "model/rules/Player.h"
#include "model/rules/Troops.h"

#include <algorithm>
#include <utility>

Legion* findLegion(Player& player, int32_t legionID)
{
    // Reuses the const search. Casting the const away is allowed because the player passed in
    // isn't const.
    return const_cast<Legion*>(findLegion(std::as_const(player), legionID));
}

const Legion* findLegion(const Player& player, int32_t legionID)
{
    return findIn(player.legions, legionID, &Legion::legionID);
}

bool hasLegionIn(const Player& player, int64_t shardID)
{
    return contains(player.legions, shardID, &Legion::currentShard);
}

bool isAttackingCity(const Player& player, int32_t legionID)
{
    const Legion* legion = findLegion(player, legionID);
    // An unknown legion number counts as not attacking.
    return legion && isAttackingCity(*legion);
}

int getHealthPercent(const Legion& legion)
{
    int room = 0;
    for (const Cohort_FormationSetup& cohort : elementsOf(legion.formations)) room += cohort.softCap;
    // Without any room the legion counts as fully healthy, which also avoids a division by zero.
    // Otherwise the percentage is cut: 310 troops in room for 400 give 77.
    return room ? getTroopTotal(legion) * 100 / room : 100;
}

void standIn(Legion& legion, int64_t shardID)
{
    legion.currentShard = legion.activeShard = shardID;
    // isOnEmpireMap() tests the destination for -1, so an old destination would keep the legion
    // visible there.
    legion.startShard = legion.destShard = -1;
}

void standBefore(Legion& legion, int64_t shardID, DateTime now)
{
    // Equal start and destination mean standing still for isMarching(), whatever the times say.
    legion.startShard = legion.destShard = shardID;
    legion.startTime = legion.arrivalTime = now;
    // placeOf() prefers the current shard while it is positive, so it must be cleared for the
    // destination to count.
    legion.currentShard = legion.activeShard = legion.currentShardEntityID = -1;
    legion.cancelled = false;
}

std::vector<TroopTypes> getTroopTypes(std::span<const Cohort_FormationSetup> cohorts)
{
    std::vector<TroopTypes> types;
    for (const Cohort_FormationSetup& cohort : cohorts)
        if (hasTroops(cohort)) types.push_back(cohort.troopType);
    return types;
}

void fillCohort(Cohort_FormationSetup& cohort, TroopTypes troop)
{
    cohort.troopType = troop;
    // Sets the cap as well, since the old one may belong to another troop type. The legion's
    // stored health isn't touched; updateHealth() has to follow.
    cohort.softCap = cohort.currentOccupancy = getFormationNumTroops(eTroopType(troop));
}

int getTroopTotal(const Legion& legion)
{
    int total = 0;
    for (const Cohort_FormationSetup& cohort : elementsOf(legion.formations)) total += cohort.currentOccupancy;
    return total;
}

int countEmptyPlaces(const Legion& legion)
{
    const auto isEmpty = [](const Cohort_FormationSetup& cohort) { return !hasTroops(cohort); };
    return int(std::ranges::count_if(elementsOf(legion.formations), isEmpty));
}

LegionStrength GetCurrentMaxHPSAndStrengthBand(const Legion& legion, std::span<const int32_t> research)
{
    LegionStrength strength;
    strength.strengthBand = int(elementsOf(legion.formations).size());
    for (const Cohort_FormationSetup& cohort : elementsOf(legion.formations)) {
        const int type = toInt(cohort.troopType);
        // The cast turns a negative type into a huge number, so this one test skips it along with
        // types beyond the end. Such cohorts still count in the strength band.
        if (size_t(type) >= research.size()) continue;
        const int healthOfOne = int(getMaxHPS(eTroopType(type), research[type]));
        strength.HPs += cohort.currentOccupancy * healthOfOne;
        // The maximum uses the full size of the troop type, not the cohort's softCap as
        // getHealthPercent() does.
        strength.maxHPs += getFormationNumTroops(eTroopType(type)) * healthOfOne;
    }
    return strength;
}

bool canDoAnythingAgainstLegion(const Legion& legion, DateTime now, const Legion* target)
{
    // Without a target, or with one that isn't in battle, only the legion's own lock matters.
    if (!target || !isLockedInBattle(*target, now)) return !isLockedInBattle(legion, now);
    return isLockedInBattle(legion, now) && target->empireEnemyLegionID == legion.legionID;  // they fight each other
}

int GetTroopCost(eTroopType type, int count, std::span<const int32_t> research)
{
    const int numMissing = getFormationNumTroops(type) - count;
    // At 2.5 coins each, 10 missing troops cost 20 here but 25 in getCohortCost(), which cuts
    // after multiplying.
    return int(getTroopCoinCost(type, research)) * numMissing;
}

int getCohortCost(eTroopType oldType, int oldCount, eTroopType newType, std::span<const int32_t> research)
{
    const auto coins = [&](eTroopType type, int count) { return int(getTroopCoinCost(type, research) * float(count)); };
    const int full = getFormationNumTroops(newType);
    if (oldType == newType) return coins(newType, full - oldCount);
    // The refund covers only the troops still there, at the current price: replacing 40 troops at
    // 2 coins with 80 at 3 costs 240 - 80 = 160. An empty place has no old type to refund.
    return coins(newType, full) - (toInt(oldType) > 0 ? coins(oldType, oldCount) : 0);
}
