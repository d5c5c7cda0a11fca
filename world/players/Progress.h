#pragma once

#include "world/World.h"

// Researches and ranks of a player.

/// Lets the present epoch's rules apply to the player. Called before anything that depends on them.
void updateEpoch(const World& world, Citizen& citizen);

/// Completes the researches that are due, reports them, and starts the next ones in the queue.
void finishResearches(World& world, Citizen& citizen);

/// Copies the player's rank and abilities to the cities, the senate and the alliances.
void copyRankAndAbilities(World& world, const Citizen& citizen);
/// Copies the player's rank and abilities to one city.
void showInCity(const World& world, Shard& city, const Citizen& citizen);
