#pragma once

#include "model/rules/Buildings.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"
#include "model/shard/Shard.h"

// Rules for upgrading buildings that players own.

/// Returns whether the building had a lower level, to which it can return.
bool hasLowerLevel(const Building& building);
/// Undoes the present upgrade in the record that `building` gives access to.
void revertUpgrade(Building building);

/// Returns whether the next house is larger and needs another place.
bool needsNewPlace(buildingTypes type);

/// Returns whether the building can grow further with the player's present research.
bool hasNextLevel(const Player& player, const Building& building);

/// The goods and coins that the building's next level costs; empty if there is no higher level.
std::vector<BuildingCost> getUpgradeCosts(const Building& building, int64_t shardID);

/// What the player pays for the upgrade. If the newcomers' guide asks for it, the price can be lower than the costs.
std::vector<BuildingCost> getUpgradePrice(const Shard& shard, const Player& player, const Building& building);

/// The urban points (`relocationPoints`) that an upgrade of the building to its next level earns.
int urbanPointsFor(const Building& building, int epoch);

/// The duration of the player's next upgrade of the building, with the cards in play; 0 = it is finished at once.
std::chrono::seconds getUpgradeTime(const Shard& shard, const Player& player, const Building& building);

/// Checks research, price, services and build teams, but not the place.
ErrorCodes checkUpgrade(const Shard& shard, const Player& player, const Building& building);
