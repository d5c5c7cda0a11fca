#pragma once

#include "client/city/build/BuildingRing.h"
#include "ui/Descriptions.h"

#include <string>

/// The hint of a button in a building's ring; empty for functions without one.
ui::TitledText ringTipOf(BuildingPanelFunctions function);

/// Describes what clearing the tile costs and yields, and which building a ruin was. `stored`: the same tile, but only
/// with the goods for which there is room.
std::string describeClearing(const ClearableTile& clearable, const ClearableTile& stored);
