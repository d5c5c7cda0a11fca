#pragma once

#include "model/layer/IPoint.h"
#include "model/records/Legions.h"
#include "model/rules/ErrorCodes.h"
#include "model/shard/Shard.h"

#include <optional>
#include <vector>

// The dangers to a city, and its watch. A `zone` is a suburb, or a lane of a sacred space.

/// Returns the inactive barbarian huts in the zone of a forum, nearest first.
std::vector<Building> getInactiveBarbHutList(const Shard& shard, const Building& forum);
/// Returns the nearest of them, which the guide uses for a lesson.
std::optional<const Building> getBarbHutForTutorialSpawn(const Shard& shard, const Building& forum);
inline std::optional<Building> getBarbHutForTutorialSpawn(Shard& shard, const Building& forum)
{
    return getBarbHutForTutorialSpawn(std::as_const(shard), forum);
}
/// Returns the barbarians beside a forum, who never move. The guide uses them for the first battle. `forum` is the tile
/// where the forum stands, or stood.
std::optional<const EPtr> getGuidesBarbarians(const Shard& shard, IPoint forum);
void removeGuidesBarbarians(Shard& shard, IPoint forum);
/// Returns all huts, also active ones and treasure huts.
std::vector<Building> getBarbHuts(const Shard& shard);
std::vector<Building> getBarbHutsInZone(const Shard& shard, int zone);
int countBarbHutsInZone(const Shard& shard, int zone);
/// Treasure huts don't count here.
bool isBarbHutPresentInZone(const Shard& shard, const Building& forum);

std::vector<Building> getStoneCircles(const Shard& shard);
int GetNumStoneCirclesInactive(const Shard& shard);
/// A stronghold is pacified when all of its stone circles are inactive.
bool isStrongholdPacified(const Shard& shard);
bool isMainCircleSilent(const Shard& shard);
/// Returns what the silence of its circles makes of a stronghold: it is dominated without the greater one.
strongholdState stateByCircles(const Shard& shard);

// The city watch: up to four buildings, in the order in which they joined.

/// Adds a building with a rank to the watch, unless it is part of it already. Other buildings change nothing.
void cityWatchUpgraded(Shard& shard, const Building& watchBuilding);
struct CityWatchLevels {
    int totalLevels = 0;
    int numCohorts = 0;
};
constexpr int kMaxWatchCohorts = 4;  // the fourth has archers
CityWatchLevels getCityWatchLevels(const Shard& shard);
/// The game time from which a resident can use the watch again, once a day; 0 = they haven't used it.
int64_t cityWatchReadyTime(const ShardResources& resident);
/// Returns kAccepted if the watch can fight for a resident, otherwise the reason why not.
ErrorCodes checkCityWatch(const Shard& shard, const ShardResources& resident, int64_t gameTick);

constexpr int kCityWatchLegionID = 2'147'483'647;
/// The city watch fights without a legate.
inline bool hasLegate(const Legion& legion) { return legion.legionID != kCityWatchLegionID; }
/// Returns the watch as a legion, in which form it takes part in battles, or nothing if there is no watch. Writes the
/// research levels of its troops into `attackTroopResearch`, by troop type.
std::optional<Legion> generateCityWatchLegion(int64_t shardID, CityWatchLevels watch,
                                              std::vector<int32_t>& attackTroopResearch);

/// Returns the entity that is attacking the building. Types that can't be attacked store other values in the same
/// bytes.
std::optional<const EPtr> attackerOf(const Shard& shard, const Building& building);
/// Returns whether there is a battle for the building's fort, or for a building of barbarians. Meanwhile the building
/// can't be moved, and its fort can't be changed or repaired.
bool isLockedInBattle(const Building& building);
/// One step of `BattleLockedClock`, as long as a cycle.
constexpr int kSecondsPerLockStep = GameSettings::fullSimCyclePeriod * 1ms / 1s;
/// Return for how long a battle keeps an army or a building busy; 0 = it doesn't.
inline int secondsLocked(const EPtr& army) { return army.E1_BattleLockedClock() * kSecondsPerLockStep; }
inline int secondsLocked(const Building& building) { return building.B1_BattleLockedClock() * kSecondsPerLockStep; }
/// Returns how many of the seconds that a lock had at the city's last update are left.
int64_t secondsLeftOfLock(const Shard& shard, int secondsLocked, int64_t gameTick);
/// Returns whether the building is locked in battle or, for a house, whether its suburb is under attack. Such buildings
/// can't be put into the vault.
bool isContested(const Shard& shard, const Building& building);

/// Returns the slot of the resident whom the legion attacks in this city.
std::optional<const ShardResources> slotUnderAttack(const Shard& shard, const Legion& attacker);
inline std::optional<ShardResources> slotUnderAttack(Shard& shard, const Legion& attacker)
{
    return slotUnderAttack(std::as_const(shard), attacker);
}
/// Returns whether the legion attacks this resident in this city.
bool isAttackingResident(const Legion& attacker, const Shard& shard, PlayerID resident);

/// Counts the battle locks of buildings and legions down. Called once a cycle.
void countDownBattleLocks(Shard& shard);

// Legions that fight each other
bool isPvPBattle(const Shard& shard, int attackingLegion, int defendingLegion);
void addPvPBattle(Shard& shard, int attackingLegion, int defendingLegion);
void clearPvPBattle(Shard& shard, int attackingLegion, int defendingLegion);
void clearPvPBattles(Shard& shard);

/// Lets the huts and treasures of a sacred space return after some hours.
void triggerSacredSpaceRespawn(Shard& shard, std::chrono::hours time);

// Unused part of the agreed interface:

struct FireRisk {
    int buildings = 0;
    int levelCounts = 0;  // the sum of the buildings' levels
    int numForums = 0;
};
FireRisk countFireRiskBuildings(const Shard& shard);
/// Percent.
int getFireDepotBonus(const Shard& shard);
void cityWatchDowngradedTo0(Shard& shard, const Building& watchBuilding);
/// Returns whether an attacker is still destroying the building. If not, the building is released.
bool validateBuildingUnderAttack(Shard& shard, Building building);
/// Makes an attacker stop destroying its building.
void cancelBuildingUnderAttack(Shard& shard, EPtr attacker);
