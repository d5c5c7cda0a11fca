#pragma once

#include <random>
#include <string>

class Building;
struct CityViewer;

// Animation of a working building: a clip plays a few times, then pauses.

/// The clip's name in the sprites; empty if the building has none.
std::string animationClip(const Building& building, const CityViewer& viewer);

struct AnimationCycle {
    int times;  // how often the clip plays before the pause
    double pauseSeconds;
};
AnimationCycle animationCycle(const std::string& clip, double clipSeconds, std::mt19937& random);
