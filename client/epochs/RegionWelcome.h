#pragma once

#include "model/rules/EmpireMapEnums.h"
#include "model/rules/ShardTypes.h"

#include <string>
#include <vector>

/// The introduction to a region that a player sees after moving there, in pictures and words.
struct RegionWelcome {
    std::string heading{};
    struct Lesson {
        std::vector<std::string> pictures;  // buildings, kinds of town or goods, or names of icons
        std::string words;
    };
    std::vector<Lesson> lessons{};
    double secondsToOpen = 5;  // until the player can close it
};
/// Returns a welcome without a heading if the region has none.
RegionWelcome welcomeTo(ProvinceZones zone);
/// Returns the region of a type of city.
ProvinceZones regionOf(ShardType type);
