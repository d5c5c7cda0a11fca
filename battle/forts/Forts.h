#pragma once

#include "battle/forts/FortItems.h"
#include "battle/forts/FortRepair.h"
#include "model/rules/Player.h"
#include "model/shard/Shard.h"

/// A fort is a plan of walls and troops. A player has one for each barracks, fort building and forum,
/// and one for each legion.
namespace battle {

/// Returns whether the legion's plan contains more than the legate, who is always part of it.
bool hasFort(const Legion& legion);

CityDefenseSetups_Forts* findFort(Player& player, int64_t shardID, int32_t buildingID);
const CityDefenseSetups_Forts* findFort(const Player& player, int64_t shardID, int32_t buildingID);
const CityDefenseSetups_Forts* fortOfLegion(const Player& player, int32_t legionID);

/// Gives each building without a fort one with those items of the plan that the player has researched, and deletes the
/// forts of buildings that don't exist any more.
void makeMissingForts(Player& player, const Shard& city, const std::vector<CityDefenseItem>& plan = defaultCityPlans());
void makeMissingFort(Legion& legion);

/// Returns whether an enemy is in the player's suburb. Forts can still be repaired then, but not changed.
bool isUnderAttack(const Shard& city, int64_t userID);
/// Returns whether a legion from this city is attacking another one. If the player moved now, the attack would end,
/// although it has been paid for.
bool isAttackingFrom(const Player& player, int64_t cityShardID);
/// Returns whether a battle for the player's suburb, or against a legion that lives there, prevents the player from
/// moving away.
bool isInFight(const Shard& city, const Player& player, DateTime now);

// ---- Repairs. The price of an interrupted repair, and the time that it took, count towards the next one.
/// Completes a repair that has reached its end. Returns false if it is still in progress or there is none.
bool finishRepair(CityDefenseSetups_Forts& fort, DateTime now);
/// Return whether the fort is damaged and not being repaired.
bool needsRepair(const Legion& legion);
bool needsRepair(const Building& building);
/// The progress of the repair, from 0 to 1; negative without a repair.
double repairProgress(const CityDefenseSetups_Forts* fort, DateTime now);
double repairProgress(const Legion& legion, DateTime now);
int repairSecondsLeft(const CityDefenseSetups_Forts& fort, DateTime now);  // 0 without a repair
/// Interrupts the repair, because an enemy attacks.
void stopRepair(CityDefenseSetups_Forts& fort, DateTime now);

/// Update what maps show of the fort of a legion or a building.
void updateFortHealth(Legion& legion);
void showFort(Building building, const CityDefenseSetups_Forts& fort, int64_t gameTick, DateTime now);

}
