#pragma once

#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"

#include <string>

class Building;

/// "Grain farm". Without a translation the result contains the number of the type.
std::string getBuildingName(buildingTypes type);
/// Also distinguishes greater and lesser stone circles.
std::string getBuildingName(const Building& building, int64_t shardID);

/// The purpose of a building, including its name and that of its goods. Empty if there is no such text. At
/// `upgradeLevel` 0 the building isn't built yet. `isInTown` selects the purpose that docks and stone circles have in
/// towns.
std::string getBuildingInformation(buildingTypes type, int upgradeLevel, bool isInTown = false,
                                   bool isGreaterStoneCircle = false);

/// "Olive oil"; empty for values without a text, such as `scrub`.
std::string getCommodityNameLocalized(Commodities commodity);

/// The names of the six sizes of houses, from 0.
std::string GetHousingBracketName(int bracket);
/// The names of the four docks of a city, from 0; empty for other numbers.
std::string GetDockNameString(int dockInd);

// Unused part of the agreed interface:

/// Each level of a house has a name of its own. During an upgrade it is still called by the old one.
std::string getBuildingNameWithLevel(const Building& building, int64_t gameTick);
/// The untranslated name "Exotic_plants", which is part of the names of animations.
std::string getCommodityNameNonLocalized(Commodities commodity);
/// The key of the commodity's text in the section "Commodities"; empty for values without a text.
std::string getCommodityNameKey(Commodities commodity);
