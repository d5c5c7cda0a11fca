#pragma once

#include "model/rules/SenateEnums.h"

#include <cstdint>
#include <functional>
#include <map>
#include <vector>

class World;
struct Alliance;

// Otherwise the officers of alliances and houses could take an epoch's reward from others in its last minutes.

/// Carries out a change by which these alliances or some of their members may leave the house. Those who lose it keep
/// their claim to its reward for a week, except the player who has decided it.
void changeHouse(World& world, const std::vector<Alliance>& alliances, int64_t deciderID,
                 const std::function<void()>& change);

/// Returns the houses that still count for players who have lost them.
std::map<int64_t, SenateGods> listLostHouses(World& world);
