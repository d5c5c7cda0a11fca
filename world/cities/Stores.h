#pragma once

#include "model/rules/Store.h"

#include <optional>

class World;
struct Citizen;

/// What a player has in a city, and has room for. None where he doesn't live.
std::optional<Store> readStore(World& world, const Citizen& citizen, int64_t cityShardID);
/// What a deed has taken from there or brought.
void writeStore(World& world, const Citizen& citizen, const Store& store);
