#pragma once

#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"

#include <string>

class Building;

/// "Grain farm"; a type without a name says so with its number.
std::string getBuildingName(buildingTypes type);
/// As it stands in a city or village: stone circles are greater and lesser ones.
std::string getBuildingName(const Building& building, int64_t shardID);

/// What a building is for, with its own name and that of its goods filled in; empty where there is nothing to say.
/// `isInTown`: where a resource comes from, and docks and stone circles serve something else.
std::string getBuildingInformation(buildingTypes type, int upgradeLevel, bool isInTown = false,
                                   bool isGreaterStoneCircle = false);

/// "Olive oil"; empty for what is no goods.
std::string getCommodityNameLocalized(Commodities commodity);

/// The six sizes of houses, from 0.
std::string GetHousingBracketName(int bracket);
/// The four docks of a city, from 0; empty for others.
std::string GetDockNameString(int dockInd);

// The game doesn't use these yet.

/// While an upgrade is under way the level before it counts, which decides the names of houses.
std::string getBuildingNameWithLevel(const Building& building, int64_t gameTick);
/// The bare word, "Exotic_plants", never translated: animations are named by it.
std::string getCommodityNameNonLocalized(Commodities commodity);
/// The tag of its text in the section "Commodities"; empty for what is no goods.
std::string getCommodityNameKey(Commodities commodity);
