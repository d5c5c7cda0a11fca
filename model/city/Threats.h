#pragma once

#include "model/records/Legions.h"
#include "model/shard/Shard.h"

#include <optional>
#include <vector>

// What threatens a city, and its watch.

/// Sleeping barbarian huts in the area of a forum, the nearest first.
std::vector<Building> getInactiveBarbHutList(const Shard& shard, const Building& forum);
std::optional<Building> getBarbHutForTutorialSpawn(const Shard& shard, const Building& forum);
/// Also those that are awake or hold a treasure. `zone`: a suburb, or a lane of a sacred space.
std::vector<Building> getBarbHuts(const Shard& shard);
std::vector<Building> getBarbHutsInZone(const Shard& shard, int zone);
int countBarbHutsInZone(const Shard& shard, int zone);
bool isBarbHutPresentInZone(const Shard& shard, const Building& forum);

std::vector<Building> getStoneCircles(const Shard& shard);
int GetNumStoneCirclesInactive(const Shard& shard);
/// A stronghold gives in when its stone circles have fallen silent.
bool isStrongholdPacified(const Shard& shard);

// The city watch: up to four buildings, in the order in which they joined.
void cityWatchUpgraded(Shard& shard, const Building& watchBuilding);
struct CityWatchLevels {
    int totalLevels = 0;
    int numCohorts = 0;
};
CityWatchLevels getCityWatchLevels(const Shard& shard);

/// The watch as a legion, by which a battle knows it; none without a watch. Its troops' research is written over the
/// player's, by troop type.
constexpr int kCityWatchLegionID = 2'147'483'647;
std::optional<Legion> generateCityWatchLegion(int64_t shardID, CityWatchLevels watch,
                                              std::vector<int32_t>& attackTroopResearch);

/// Who is at the building just now. Kinds that nobody attacks keep other things in the same bytes.
std::optional<EPtr> attackerOf(const Shard& shard, const Building& building);
/// A battle for its fort has begun: it stays as it is, where it is.
bool isLockedInBattle(const Building& building);
/// The same, or an enemy has come to the suburb for its houses: nobody puts it away.
bool isFoughtFor(const Shard& shard, const Building& building);

/// Ten seconds pass: whoever was locked in a battle is free some time.
void letLocksRunOut(Shard& shard);

// Legions that fight each other
bool isPvPBattle(const Shard& shard, int attackingLegion, int defendingLegion);
void addPvPBattle(Shard& shard, int attackingLegion, int defendingLegion);
void clearPvPBattle(Shard& shard, int attackingLegion, int defendingLegion);
void clearPvPBattles(Shard& shard);

/// A sacred space comes to life again some hours later.
void triggerSacredSpaceRespawn(Shard& shard, int hours);

// The game doesn't use these yet.

struct FireRisk {
    int buildings = 0;
    int levelCounts = 0;
    int numForums = 0;
};
FireRisk countFireRiskBuildings(const Shard& shard);
/// Percent.
int getFireDepotBonus(const Shard& shard);
void cityWatchDowngradedTo0(Shard& shard, const Building& watchBuilding);
/// Is somebody still tearing the building down? If not, it is free again.
bool validateBuildingUnderAttack(Shard& shard, Building building);
/// The attacker lets go of his building.
void cancelBuildingUnderAttack(Shard& shard, EPtr attacker);
