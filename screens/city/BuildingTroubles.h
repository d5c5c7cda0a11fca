#pragma once

#include <string>
#include <vector>

class Building;
class Shard;
struct Player;
struct TileSpriteData;

/// Returns the first thing that keeps the player's building from working, with the remedy; for houses also the services
/// that they lack, and for barracks the legion's empty places. `tile` is the one that carries the building's sign.
std::vector<std::string> troublesOf(const Building& building, const TileSpriteData& tile, const Shard& shard,
                                    const Player& player);
