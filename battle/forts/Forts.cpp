/*
 * Manages the forts of a player's buildings and legions: creating and finding them, running their
 * repairs and publishing their state. A repair is in progress while `repairing` is set, and ends
 * either in finishRepair(), which removes damage, or in stopRepair(), which credits money and time
 * to the `banked` fields that later bills deduct. The health that maps show is a copy in the
 * legion or the building, so updateFortHealth() or showFort() has to run after a fort changes.
 * needsRepair() reads only these copies.
 */
#include "battle/forts/Forts.h"

#include "base/Find.h"
#include "base/Share.h"
#include "model/city/Threats.h"
#include "model/rules/Buildings.h"
#include "model/rules/Legions.h"

#include <algorithm>
#include <utility>

namespace battle {
namespace {

/// 0 to 100; negative if the legate is dead.
int healthOf(const CityDefenseSetups_Forts& fort)
{
    const int health = calcFortHealth(fort, elementsOf(fort.damageData), /*applyDefeatedFortMath=*/true);
    // Small damage may cost no fort points. Only an undamaged fort, which can be changed, has 100.
    return health == 100 && isDamaged(fort) ? 99 : health;
}

}

bool hasFort(const Legion& legion)
{
    return legion.legionFortPlans && unpacked(*legion.legionFortPlans).itemList->size() > 1;
}

const CityDefenseSetups_Forts* findFort(const Player& player, int64_t shardID, int32_t buildingID)
{
    return findWhere(player.forts, [&](const CityDefenseSetups_Forts& fort) {
        return fort.shardID == shardID && fort.buildingID == buildingID;
    });
}

CityDefenseSetups_Forts* findFort(Player& player, int64_t shardID, int32_t buildingID)
{
    // The cast is valid because `player` itself isn't const. as_const() selects the other
    // overload; without it this function would call itself.
    return const_cast<CityDefenseSetups_Forts*>(findFort(std::as_const(player), shardID, buildingID));
}

const CityDefenseSetups_Forts* fortOfLegion(const Player& player, int32_t legionID)
{
    // An unknown legion and a legion without a plan both give null.
    const Legion* legion = findLegion(player, legionID);
    return legion && legion->legionFortPlans ? &*legion->legionFortPlans : nullptr;
}

void makeMissingForts(Player& player, const Shard& city, const std::vector<CityDefenseItem>& plan)
{
    const std::vector<Building> buildings = city.getUserBuildings(player.userID);
    // Also removes the fort of a building whose type no longer has one. The test for the city
    // comes first because `buildings` lists only this city, and forts elsewhere would otherwise be
    // deleted. Erasing and adding can invalidate pointers that findFort() returned earlier.
    std::erase_if(player.forts, [&](const CityDefenseSetups_Forts& fort) {
        return fort.shardID == city.ShardID && std::ranges::none_of(buildings, [&](const Building& building) {
                   return building.buildingID == fort.buildingID && hasFort(building.Type());
               });
    });
    for (const Building& building : buildings) {
        // An existing fort keeps its plan, even if the player has researched more items since.
        if (!hasFort(building.Type()) || findFort(player, city.ShardID, building.buildingID)) continue;
        const auto items =
            allWhere(plan, [&](const CityDefenseItem& item) { return isFortItemUsable(item.type, player.researches); });
        CityDefenseSetups_Forts fort{.userID = player.userID,
                                     .shardID = city.ShardID,
                                     .buildingID = building.buildingID,
                                     .setupData = writeFortPlan(items)};
        player.forts.push_back(std::move(fort));
    }
}

void makeMissingFort(Legion& legion)
{
    const auto planWithLegateAt = [](Cell cell) { return writeFortPlan(std::vector{makeFortItem(kLegateItem, cell)}); };
    // The cohorts form up around (32, 8). Earlier versions placed the legate nine rows in front of them, alone.
    static const Bytes kNewPlan = planWithLegateAt({32, 6});
    // The bytes are compared as a whole, so a plan with any other item or another position of the
    // legate is kept.
    static const Bytes kFormerPlan = planWithLegateAt(kFortLegateDefault);
    if (!legion.legionFortPlans) {
        CityDefenseSetups_Forts& fort = legion.legionFortPlans.emplace();
        fort.userID = legion.UserID;
        fort.legionID = legion.legionID;
    }
    auto& plan = legion.legionFortPlans->setupData;
    if (!plan || *plan == kFormerPlan) plan = kNewPlan;
}

bool isUnderAttack(const Shard& city, int64_t userID)
{
    const auto slot = city.getUserShardResources(userID);
    return slot && slot->isUnderAttack();
}

bool isAttackingFrom(const Player& player, int64_t cityShardID)
{
    return std::ranges::any_of(player.legions, [=](const Legion& legion) {
        return legion.homeShard == cityShardID && isAttackingCity(legion);
    });
}

bool isInFight(const Shard& city, const Player& player, DateTime now)
{
    // What counts is the legion's home, not where it is now: a legion fighting far away also keeps
    // the player here.
    const auto isLocalAndFighting = [&](const Legion& legion) {
        return legion.homeShard == city.ShardID && isLockedInBattle(legion, now);
    };
    return isUnderAttack(city, player.userID) || std::ranges::any_of(player.legions, isLocalAndFighting) ||
           std::ranges::any_of(city.getUserBuildings(player.userID),
                               [](const Building& building) { return isLockedInBattle(building); });
}

bool finishRepair(CityDefenseSetups_Forts& fort, DateTime now)
{
    // A repair whose end is exactly `now` is complete.
    if (!fort.repairing || fort.repairEndTime > now) return false;
    fort.repairing = false;
    partialRepairFort(fort);
    // A partial repair can leave damage. The banked amounts are then kept for the next bill.
    if (!isDamaged(fort)) {  // payments for interrupted repairs don't count for later damage
        for (const FortCostPart& part : kFortCostParts) fort.*part.banked = 0;
        fort.banked_Time = 0;
    }
    return true;
}

// A dead legate makes the percentage negative, which also counts as damaged. Since healthOf()
// turns 100 into 99 for a damaged fort, slight damage is noticed too.
bool needsRepair(const Legion& legion) { return legion.fortHealthPercent < 100 && !isRepairing(legion); }

bool needsRepair(const Building& building)
{
    // A completion time of 0 is what showFort() writes when no repair is in progress.
    return building.B1_isFortDamaged() && building.B5_RepairCompleteTime() == 0;
}

double repairProgress(const CityDefenseSetups_Forts* fort, DateTime now)
{
    // Requiring the end to be after the start keeps shareOf() from getting an empty time span.
    const bool isRepairing = fort && fort->repairing && fort->repairEndTime > fort->repairStartTime;
    return isRepairing ? shareOf(now - fort->repairStartTime, fort->repairEndTime - fort->repairStartTime) : -1;
}

double repairProgress(const Legion& legion, DateTime now)
{
    return legion.legionFortPlans ? repairProgress(&*legion.legionFortPlans, now) : -1;
}

int repairSecondsLeft(const CityDefenseSetups_Forts& fort, DateTime now)
{
    // An overdue repair that hasn't been finished yet gives 0, not a negative number.
    return fort.repairing ? std::max(0, int((fort.repairEndTime - now) / 1s)) : 0;
}

void stopRepair(CityDefenseSetups_Forts& fort, DateTime now)
{
    // A repair that has already reached its end is completed instead of interrupted, so it removes
    // its damage and isn't credited as well.
    if (finishRepair(fort, now) || !fort.repairing) return;
    for (const FortCostPart& part : kFortCostParts) fort.*part.banked += fort.*part.spent;
    // A repair of 600 seconds with 240 left adds 360. This must happen before `repairing` is
    // cleared, because repairSecondsLeft() would then return 0 and the full 600 would be credited.
    // Several interruptions add up.
    fort.banked_Time += std::max(0, fort.repair_Cost_Time - repairSecondsLeft(fort, now));
    fort.repairing = false;
}

void updateFortHealth(Legion& legion)
{
    if (const auto& fort = legion.legionFortPlans) legion.fortHealthPercent = healthOf(*fort);
}

/// `building` is a view of the city's data, which this changes.
void showFort(Building building, const CityDefenseSetups_Forts& fort, int64_t gameTick, DateTime now)
{
    const int health = healthOf(fort);  // negative if the legate is dead
    // A health of -30 is shown as 70 percent damage and, by the next line, as destroyed.
    building.set_B1_FortDamaged(uint8_t(100 - std::abs(health)));
    building.set_B1_FortDestroyed(health < 1);
    // Game ticks are milliseconds here, so 240 seconds left give gameTick + 240,000.
    building.set_B5_RepairCompleteTime(fort.repairing ? gameTick + repairSecondsLeft(fort, now) * 1s / 1ms : 0);
}

}
