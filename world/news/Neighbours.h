#pragma once

#include "model/records/Messages.h"

class Building;
class Shard;
class World;
struct Citizen;

/// Reports to a city's other residents what a player has done for the whole city.
void reportToNeighbours(World& world, int64_t cityShardID, const Citizen& actor, Report report);
/// Adds a resident's line to the city's chat.
void addToChat(World& world, Shard& city, const Citizen& speaker, const std::string& message);
/// Reports a building's upgrade to the other players who have donated to it.
void reportToDonors(World& world, const Shard& shard, const Citizen& actor, const Building& building);
