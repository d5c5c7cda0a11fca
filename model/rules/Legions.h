#pragma once

#include "model/records/Legions.h"
#include "model/rules/BattleEnums.h"

#include <span>

struct Player;
enum class PlayerID : int16_t;

constexpr int kMaxCohorts = 15;      // of a legion, without its legate
constexpr int kNumLegionNames = 10;  // numbered from 1 on

/// A legion is out of action while its legate is dead, which makes the health of its fort negative, or while nothing is
/// left of the fort (0).
inline bool isAlive(const Legion& legion) { return legion.fortHealthPercent > 0; }

/// Returns whether the legion's fort is under repair.
inline bool isRepairing(const Legion& legion) { return legion.legionFortPlans && legion.legionFortPlans->repairing; }

/// Returns whether the legion is on the map of a city or another place, where it has a marker, and not on the empire
/// map.
inline bool isInCity(const Legion& legion) { return legion.currentShard > 0; }
/// Returns whether the legion is in its home city. One without a home is in none.
inline bool isAtHome(const Legion& legion) { return isInCity(legion) && legion.currentShard == legion.homeShard; }
/// Returns whether one of the player's legions is on the map of this city or another place.
bool hasLegionIn(const Player& player, int64_t shardID);
/// Returns whether the empire map shows the legion. The empire's file tells only this, not which city a legion is in.
inline bool isOnEmpireMap(const Legion& legion) { return legion.destShard != -1; }
/// Returns the place in which the legion is, or before which it stands. One on the march already counts at its end.
inline int64_t placeOf(const Legion& legion) { return isInCity(legion) ? legion.currentShard : legion.destShard; }
/// Puts a legion on the map of a city or another place, so that the empire map no longer shows it. Its marker isn't
/// placed.
void standIn(Legion& legion, int64_t shardID);
/// Puts a legion on the empire map, where it stands before a place. A marker on a city's map isn't removed.
void standBefore(Legion& legion, int64_t shardID, DateTime now);
/// Returns whether the legion is on its way between two places of the empire map. One that has just left a city stands
/// still, though its arrival time may be ahead of the player's clock.
inline bool isMarching(const Legion& legion, DateTime now)
{
    return !isInCity(legion) && legion.startShard != legion.destShard && legion.arrivalTime > now;
}

/// An empty place of the legion has no troop type; a cohort that has lost all its troops keeps its own.
inline bool hasTroopType(const Cohort_FormationSetup& cohort) { return toInt(cohort.troopType) > 0; }
inline bool hasTroops(const Cohort_FormationSetup& cohort)
{
    return cohort.currentOccupancy > 0 && hasTroopType(cohort);
}
int getTroopTotal(const Legion& legion);
inline bool hasTroops(const Legion& legion) { return getTroopTotal(legion) > 0; }
/// Returns the type of each cohort that has troops.
std::vector<TroopTypes> getTroopTypes(std::span<const Cohort_FormationSetup> cohorts);
/// Makes it a full cohort of these troops.
void fillCohort(Cohort_FormationSetup& cohort, TroopTypes troop);
/// Returns how many of the legion's places for cohorts have no troops.
int countEmptyPlaces(const Legion& legion);
/// The number of troops in percent of full cohorts.
int getHealthPercent(const Legion& legion);
/// Stores it after a change of the troops.
inline void updateHealth(Legion& legion) { legion.healthPercent = getHealthPercent(legion); }

/// Returns one of the player's own legions, or nullptr.
Legion* findLegion(Player& player, int32_t legionID);
const Legion* findLegion(const Player& player, int32_t legionID);
/// Returns whether the legion is attacking another player's city. Such a legion may only march on the defender's land
/// and around the city.
inline bool isAttackingCity(const Legion& legion) { return legion.cityPlayerTarget > 0; }
bool isAttackingCity(const Player& player, int32_t legionID);
/// Returns the number of the resident whom the legion is attacking, in the city in which it is, or `Nobody`.
inline PlayerID attackedResident(const Legion& legion) { return PlayerID(legion.cityPlayerTarget); }

/// The price of the troops that a cohort with `count` troops lacks. The price of a single troop is cut to whole coins
/// before it is multiplied.
int GetTroopCost(eTroopType type, int count, std::span<const int32_t> research);
/// The price for filling a cohort or changing its troops; only the total is cut to whole coins. Replaced troops are
/// refunded, so the price may be negative.
int getCohortCost(eTroopType oldType, int oldCount, eTroopType newType, std::span<const int32_t> research);

/// The values that a legion's marker shows on a city map.
struct LegionStrength {
    int HPs = 0;
    int maxHPs = 0;
    int strengthBand = 0;  // number of cohorts
};
/// `research` holds a level for each troop type; troops without an entry don't count.
LegionStrength GetCurrentMaxHPSAndStrengthBand(const Legion& legion, std::span<const int32_t> research);

/// Returns whether a battle keeps the legion from everything else.
inline bool isLockedInBattle(const Legion& legion, DateTime now) { return legion.battleLockTimeout > now; }
/// Returns whether the legion may act against `target`. A target in battle can only be attacked by the legion
/// that it is fighting already.
bool canDoAnythingAgainstLegion(const Legion& legion, DateTime now, const Legion* target);

// Unused part of the agreed interface:
inline bool canDoAnything(const Legion& legion, DateTime now) { return !isLockedInBattle(legion, now); }
inline bool IsFortHealthPercentAbove0AndThusLegionIsAlive(const Legion& legion) { return isAlive(legion); }
inline int FortHealthPercent(const Legion& legion)
{
    return legion.fortHealthPercent < 0 ? -legion.fortHealthPercent : legion.fortHealthPercent;
}
