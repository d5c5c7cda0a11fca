#pragma once

#include "world/World.h"

// Researches and ranks of a player.

/// Copies the present epoch to the player's record, and updates the limits of points, which depend on it. Called before
/// anything that uses them.
void updateEpoch(const World& world, Citizen& citizen);

/// Completes the researches that are due, reports them, and starts the next ones in the queue.
void finishResearches(World& world, Citizen& citizen);

/// Copies the player's name, rank and abilities to the cities, the senate and the alliances.
void copyRankAndAbilities(World& world, const Citizen& citizen);
/// Copies the player's rank, abilities and alliance to one city.
void showInCity(const World& world, Shard& city, const Citizen& citizen);
