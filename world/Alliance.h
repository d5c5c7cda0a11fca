#pragma once

#include <cstdint>

class World;
struct Citizen;

/// A player belongs to an alliance from now on; -1 = to none. His cities, his legions, his seat and the city that he
/// leads show it, and applications of his that are still open end.
void setAlliance(World& world, Citizen& citizen, int32_t allianceID);

/// Tells the map who leads a city now, and by whose alliance it stands. After each change of leader.
void showCityLeader(World& world, int64_t cityShardID);
