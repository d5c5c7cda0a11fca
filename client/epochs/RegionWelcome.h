#pragma once

#include "model/rules/EmpireMapEnums.h"

#include <chrono>
#include <cstdint>
#include <string>
#include <vector>

/// The introduction to a region that a player sees after moving there, in pictures and words.
struct RegionWelcome {
    std::string heading;
    struct Lesson {
        std::vector<std::string> pictures;  // names of buildings, towns, goods or icons
        std::string words;
    };
    std::vector<Lesson> lessons;
    std::chrono::seconds timeBeforeClosing{5};  // the player can't close it earlier
};
/// The heading is empty if there is no introduction to the region.
RegionWelcome welcomeTo(ProvinceZones region);
