#pragma once

#include "model/rules/Store.h"

#include <optional>

class World;
struct Citizen;

/// Returns the player's goods in a city and their limits, nothing when the player doesn't live there.
std::optional<Store> readStore(World& world, const Citizen& citizen, int64_t cityShardID);
/// Writes the goods back after a deed has changed them.
void writeStore(World& world, const Citizen& citizen, const Store& store);
