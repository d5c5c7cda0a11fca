#pragma once

#include "client/empire/EmpireViewEnums.h"

#include <algorithm>

/// How much of the map the picture is high, in map units, at a step of the zoom.
constexpr double heightAt(eZoomDistances distance) { return 30. * toInt(distance); }

/// Things appear while the player comes nearer than that: 0 to 1.
inline double shownBelow(eZoomDistances distance, double height)
{
    const double limit = heightAt(distance);
    return std::clamp((limit - height) / (limit * .15) + .5, 0., 1.);
}
