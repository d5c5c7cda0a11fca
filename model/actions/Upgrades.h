#pragma once

#include "model/rules/Buildings.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"
#include "model/shard/Shard.h"

// What it takes to raise the level of a building that players own.

/// What it is once raised: the next house or forum; others keep their type and rise in rank.
buildingTypes getUpgradedType(buildingTypes type);

/// The last house of a kind needs more ground than it has.
bool needsNewPlace(buildingTypes type);

/// Mines and producers may rise to the top once their research has begun; others a step for each level of it.
int highestRank(const Player& player, buildingTypes type);

/// Goods from the city and coins from the purse; nothing when there is no higher level.
std::vector<BuildingCost> getUpgradeCosts(const Building& building, int64_t shardID);

/// Research, goods, services and builders; not the place.
ErrorCodes checkUpgrade(const Shard& shard, const Player& player, const Building& building);
