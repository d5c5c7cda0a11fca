#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

/// A player with a suburb: the account's key and the world.
struct Guest {
    int worldID = 1;
    std::string id;
};

/// Creates a world with players in a folder, some of them in alliances. When its cities are full, another world begins.
/// Takes a minute; a folder that has been filled before is used as it is. Returns all players.
std::vector<Guest> fill(const std::filesystem::path& folder, int numPeople, int numAlliances);
