#pragma once

#include <string>
#include <vector>

class Building;
struct Player;
class Shard;
struct TileSpriteData;

/// What keeps a building from doing its work, and what helps; of a house of his, also the services that it lacks. A
/// line each. `tile`: the one that shows its sign.
std::vector<std::string> troublesOf(const Building& building, const TileSpriteData& tile, const Shard& shard,
                                    const Player& player);
