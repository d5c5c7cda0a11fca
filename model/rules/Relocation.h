#pragma once

#include "model/rules/EmpireMapEnums.h"

// The prices of founding and moving cities, and the duration of marches.

/// Levels of provinces.
constexpr int kHomeland = toInt(ProvinceZones::region1Homeland);
constexpr int kInnerEmpire = toInt(ProvinceZones::region2InnerEmpire);
constexpr int kOuterEmpire = toInt(ProvinceZones::region3OuterEmpire);
constexpr int kFrontier = toInt(ProvinceZones::region4Frontier);
constexpr int kRome = toInt(ProvinceZones::region5Rome);
/// Returns the region of a city, also of one that has been lost. MapDefinition::levelOf() knows those of all places.
ProvinceZones regionOf(int64_t cityShardID);

/// The relocation points for the permission to move a city to a province of that level; -1 = points can't buy it.
/// `cityID` counts the player's cities from 0.
int getRelocationPointCost(int cityID, int destProvinceLevel);
/// The price of the move from the newcomers' island to the homeland.
inline int getRelocationPointCostForInitialMigration() { return getRelocationPointCost(0, kHomeland); }

/// The price in coins for moving a city from one place to another.
int getDenariiCostForCityMove(int64_t shard1, int64_t shard2);
/// The price in coins of another city for a player with `numberOfCities`; 2,147,483,647 = no other city is possible.
int getDenariiCostForCityFound(int provinceLevel, int numberOfCities);

/// The duration of a legion's march.
int getLegionMoveSpeedInSeconds(int64_t sourceShard, int64_t destShard, int currentEpoch);

/// The lowest number of imperial points for which a city can claim a place without an owner.
int getUnknownTownCaptureCost(int64_t shardID);
