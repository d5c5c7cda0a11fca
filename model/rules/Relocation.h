#pragma once

#include "model/rules/EmpireMapEnums.h"

// What it costs to found and to move cities, and how long a march takes.

/// Levels of provinces.
constexpr int kHomeland = toInt(ProvinceZones::region1Homeland),
              kInnerEmpire = toInt(ProvinceZones::region2InnerEmpire), kRome = toInt(ProvinceZones::region5Rome);

/// Points for leave to live in a province of that level; -1 = no points buy it.
int getRelocationPointCost(int cityID, int destProvinceLevel);
inline int getRelocationPointCostForInitialMigration() { return getRelocationPointCost(0, 1); }

/// Denarii.
int getDenariiCostForCityMove(int64_t shard1, int64_t shard2);
/// Denarii for one city more than a player has.
int getDenariiCostForCityFound(int provinceLevel, int numberOfCities);

int getLegionMoveSpeedInSeconds(int64_t sourceShard, int64_t destShard, int currentEpoch);

/// Imperial points that an unowned place asks for as long as nobody knows it better.
int getUnknownTownCaptureCost(int64_t shardID);
