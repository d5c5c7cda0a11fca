#pragma once

#include <cstdint>
#include <vector>

class World;

/// Returns the simulated citizens without a city, the weakest first: in this order they were created.
std::vector<int64_t> listSenators(World& world);

/// Fills the senate of a new world: each citizen sits in the row that suits the rank, and a few wait. The circle is
/// left to players.
void openSenate(World& world);

/// Lets about eight senators vote for the tribute hall's next goods. There are three goods to choose from, others each
/// day, so that a player's vote often decides.
void voteForTribute(World& world);
