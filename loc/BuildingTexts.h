#pragma once

#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"

#include <string>

/// "Grain farm"; a type without a name says so with its number.
std::string getBuildingName(buildingTypes type);

/// What a building is for, with its own name and that of its goods filled in; empty where there is nothing to say.
/// `isInTown`: in a village of a resource, where docks and stone circles serve something else.
std::string getBuildingInformation(buildingTypes type, int upgradeLevel, bool isInTown = false,
                                   bool isGreaterStoneCircle = false);

/// "Olive oil"; empty for what is no goods.
std::string getCommodityNameLocalized(Commodities commodity);
/// The bare word, "Exotic_plants", never translated: animations are named by it.
std::string getCommodityNameNonLocalized(Commodities commodity);
