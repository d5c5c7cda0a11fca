#pragma once

#include <cstdint>
#include <vector>

class World;

/// Returns the simulated citizens without a city, the weakest first: in this order they were created.
std::vector<int64_t> listSenators(World& world);

/// Fills the senate of a new world. The strongest citizens have the highest seats, a few wait. Free seats between them
/// leave a way up, and the circle is left to players.
void openSenate(World& world);
