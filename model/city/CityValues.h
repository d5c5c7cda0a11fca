#pragma once

#include "model/records/Cities.h"
#include "model/rules/Services.h"
#include "model/shard/Shard.h"

#include <array>

// What the buildings of a city come to, for one player or for all.

int countHouses(const Shard& shard, PlayerID player);
/// Shrines count together, and so do gardens and statues.
int countBuildingType(const Shard& shard, PlayerID player, buildingTypes type);
/// What a forum still gives while its next level is being built.
buildingTypes getForumAtWork(const Building& forum, int64_t gameTick);
/// Work permits that his buildings use or wait for, those under construction too.
int countTotalNeededWorkersForPlayer(const Shard& shard, PlayerID player);
/// Types of the player's working buildings that use a commodity, one entry a building.
std::vector<buildingTypes> areBuildingsUsingCommodity(const Shard& shard, PlayerID player, Commodities commodity);

/// Has a road and lacks no more services than there are: only such houses pay.
bool isHousePaying(const Building& house);
double getTotalCoinPerHour(const Shard& shard, PlayerID player);
double getTotalPrestigePerHour(const Shard& shard, PlayerID player);
double getTotalSenatePointsPerHour(const Shard& shard, PlayerID player);
/// What the houses hold: whole prestige, but ten-thousandths of senate points.
double getTotalHousePrestigeCapacity(const Shard& shard, PlayerID player);
double getTotalHouseSenateCapacity(const Shard& shard, PlayerID player);

/// Percent of what wells make: 100 without a cistern.
int getCisternBonus(const Shard& shard);
int getCityLevel(const Shard& shard);
/// Percent of each service, Entertainment … Justice. `upgraded` names a building that counts with a rank more.
std::array<int, kNumServiceLayers> getCityCentreBuildValues(const Shard& shard, int upgraded = 0);

// The game doesn't use these yet.

/// What a player takes along when he moves to another city.
std::vector<TransientUserData> getTransientBuildings(const Shard& shard, PlayerID player);
/// Camps and treasures of a sacred space.
std::vector<Building> getAllSacredSpaceBuildings(const Shard& shard);
/// Buildings of the centre that fire and riots can destroy.
std::vector<Building> getCentreFireBuildings(const Shard& shard);
