#pragma once

#include "model/rules/EmpireMapEnums.h"
#include "model/rules/ShardTypes.h"

#include <string>
#include <vector>

/// What a player is told when he comes to live in a new region: what to expect there, in pictures and words.
struct RegionWelcome {
    std::string heading{};
    struct Lesson {
        std::vector<std::string> pictures;  // as ui/controls/Icon takes them
        std::string words;
    };
    std::vector<Lesson> lessons{};
    double secondsToOpen = 5;  // then he may go in
};
/// Without a heading for a region that greets nobody.
RegionWelcome welcomeTo(ProvinceZones zone);
/// The region of a city.
ProvinceZones regionOf(ShardType type);
