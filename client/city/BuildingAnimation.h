#pragma once

#include <random>
#include <string>

class Building;
struct CityViewer;

// Work that can be seen: a clip plays a few times, then the building rests.

/// The clip's name in the sprites; empty: this building has none.
std::string animationClip(const Building& building, const CityViewer& viewer);

struct AnimationCycle {
    int times;         // it plays ...
    double waitYSecs;  // ... before it rests so long
};
AnimationCycle animationCycle(const std::string& clip, double clipSeconds, std::mt19937& chance);
