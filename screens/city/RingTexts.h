#pragma once

#include "client/city/build/BuildingRing.h"

#include <string>

/// The hint of a button in a building's ring; empty for functions without one.
struct RingTip {
    std::string title;
    std::string body;
};
RingTip ringTipOf(BuildingPanelFunctions function);

/// Describes the ruin, if it is one, the price of clearing it, and the goods that the player gets. `stored` has the
/// goods for which there is room.
std::string describeClearing(const ClearableTile& clearable, const ClearableTile& stored);
