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

/// Fills a folder with players, some of them in alliances. When the cities of a world are full, the next world begins.
/// Takes a minute; a folder that has been filled before is used as it is.
std::vector<Guest> fill(const std::filesystem::path& folder, int numPeople, int numAlliances);
