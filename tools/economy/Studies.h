#pragma once

#include "model/rules/Player.h"
#include "model/rules/ResearchEnums.h"
#include "model/shard/Shard.h"

constexpr int kPlannedHouses = 2;  // the poorest ones are raised first

/// Returns the researches that the player's houses, buildings and legion will need next, the most urgent first. Only
/// contains those that can start now. Empty if it is better to save the points.
std::vector<Researches> adviseStudies(const Shard& city, const Player& player);
