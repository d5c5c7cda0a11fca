#pragma once

#include "client/empire/EmpireViewEnums.h"

#include <algorithm>
#include <cmath>

/// Returns the view's height at a step of the zoom, in map units.
constexpr double heightAt(eZoomDistances distance)
{
    constexpr double kUnit = 30;  // map units; the values of eZoomDistances are heights in this unit
    return kUnit * toInt(distance);
}

/// Returns the zoom at which a place's picture appears.
constexpr eZoomDistances zoomOfPicture(bool isVillage)
{
    return isVillage ? eZoomDistances::barbVillageSprites : eZoomDistances::playerCitySprites;
}

/// Returns the opacity of things that appear when the view is less high than a step of the zoom; .5 at the step itself.
inline double opacityBelow(eZoomDistances distance, double height)
{
    const double limit = heightAt(distance);
    const double fadeLength = limit * 0.15;
    return std::clamp((limit - height) / fadeLength + 0.5, 0.0, 1.0);
}

// Heights of the view in map units: close to a place, and with the land around it.
constexpr double kCloseUp = 110;  // up to here, pictures have their own size
constexpr double kWithSurroundings = 170;

/// Returns the scale of pictures. `growth`: 0 = they stay on the map's scale, 1 = on the screen's.
inline double scaleOfPictures(double height, double growth)
{
    return std::pow(std::max(1.0, height / kCloseUp), growth);
}
/// Shadows fade from a close-up on, until they are gone at twice its height.
inline double opacityOfShadows(double height) { return std::clamp(2 - height / kCloseUp, 0.0, 1.0); }
