#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

/// Somebody who has a suburb: what his account is known by, and in which world he lives.
struct Guest {
    int worldID = 1;
    std::string id;
};

/// Fills a folder with so many people, some of them in alliances: one world after the other, each until its cities are
/// full. Takes a minute; a folder that is full already is left as it is.
std::vector<Guest> fill(const std::filesystem::path& folder, int people, int alliances);
