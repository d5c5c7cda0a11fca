#pragma once

#include "model/records/Cities.h"
#include "model/rules/Services.h"
#include "model/shard/Shard.h"

#include <array>
#include <set>

// Values that follow from the buildings of a city, for one player or for all.

int countHouses(const Shard& shard, PlayerID player);
/// Counts all of the type's kind: see isSameKind().
int countBuildingType(const Shard& shard, PlayerID player, buildingTypes type);
/// The forum's type at the level in effect, which is the previous one during an upgrade.
buildingTypes getEffectiveForumType(const Building& forum, int64_t gameTick);
/// Returns whether the player's forum has reached the level to which the guide's lesson raises it.
bool hasForumOfLesson(const Shard& shard, int64_t userID);
/// Counts the player's buildings that use or wait for a work permit, including construction sites.
int countTotalNeededWorkersForPlayer(const Shard& shard, PlayerID player);
/// The work permits of a forum; while it is upgraded, those of its present level.
int countWorkPermits(const Shard& shard, const Building& forum);
/// The work permits that the forum's owner has left. Below 0, as many are missing.
int countFreeWorkPermits(const Shard& shard, const Building& forum);
/// The types of the player's working buildings that use a commodity.
std::set<buildingTypes> areBuildingsUsingCommodity(const Shard& shard, PlayerID player, Commodities commodity);

/// Returns whether a house earns anything. One without a road doesn't, nor does one that stores an impossible number of
/// missing services.
bool isHousePaying(const Building& house);
double getTotalCoinPerHour(const Shard& shard, PlayerID player);
double getTotalPrestigePerHour(const Shard& shard, PlayerID player);
double getTotalSenatePointsPerHour(const Shard& shard, PlayerID player);
/// What the player's houses can store: whole points of prestige, but ten-thousandths of senate points.
double getTotalHousePrestigeCapacity(const Shard& shard, PlayerID player);
double getTotalHouseSenateCapacity(const Shard& shard, PlayerID player);

/// Returns whether cisterns raise what the building produces and stores.
constexpr bool gainsFromCisterns(buildingTypes type) { return type == buildingTypes::Well; }
/// What wells produce and store, in percent; 100 without a cistern.
int getCisternBonus(const Shard& shard);
int getCityLevel(const Shard& shard);
/// Returns the rank that follows; the highest one stays.
int nextRank(const Building& building, const Shard& shard, int rank);
/// For each service, from Entertainment to Justice: the percentage to which the city centre raises it. The building
/// `upgradedID` counts with one additional rank.
std::array<int, kNumServiceLayers> getCityCentreBuildValues(const Shard& shard, int upgradedID = 0);
/// The fixed part of the percentage that a building of the centre adds; the other part grows with its level. Parks
/// serve Beauty and have no fixed part.
constexpr int getCentreBaseBoost(Commodities service) { return service == Commodities::Beauty ? 0 : 10; }

// Unused part of the agreed interface:

/// The buildings that a player takes along when moving to another city.
std::vector<TransientUserData> getTransientBuildings(const Shard& shard, PlayerID player);
/// Barbarian huts and treasure huts of a sacred space.
std::vector<Building> getAllSacredSpaceBuildings(const Shard& shard);
/// Buildings of the centre that fires and riots can destroy.
std::vector<Building> getCentreFireBuildings(const Shard& shard);
