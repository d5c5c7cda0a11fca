#pragma once

#include "client/empire/EmpireViewEnums.h"

#include <algorithm>

/// Returns the view's height at a step of the zoom, in map units.
constexpr double heightAt(eZoomDistances distance) { return 30. * toInt(distance); }

/// Returns the opacity of things that appear when the view is less high than a step of the zoom.
inline double shownBelow(eZoomDistances distance, double height)
{
    const double limit = heightAt(distance);
    return std::clamp((limit - height) / (limit * .15) + .5, 0., 1.);
}
