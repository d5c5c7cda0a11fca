#pragma once

#include "model/records/Research.h"
#include "model/rules/Cards.h"
#include "model/shard/Shard.h"

// What information panels tell about a building. Everything is worked out on demand.

struct ServiceValues {
    int rangeSupplied = 0;
    int baseSuppliedAmount = 0;
    double actualSuppliedAmount = 0;  // with the help of the city centre
};
/// Of the player's own buildings, and of one that he has not placed yet.
ServiceValues getLocalPlayerServiceValues(const Shard& shard, buildingTypes type, ResearchList researches);
/// Of a building that belongs to somebody else.
ServiceValues getOtherPlayerServiceValues(const Shard& shard, const Building& building);

/// Units an hour, and units that the building holds. Bonus = what cisterns do for wells.
struct buildingResourceValues {
    double baseProducedPerHour = 0;
    double baseProducedPerHourWithBonus = 0;
    double actualProducedPerHourWithCards = 0;
    double actualProducedPerHourWithCardsAndBonus = 0;
    int baseCapacity = 0;
    int baseCapacityWithBonus = 0;
    int actualCapacityWithCards = 0;
    int actualCapacityWithCardsAndBonus = 0;
    double bonus = 0;  // percent above 100
};
/// `rankAbove` looks ahead to a later rank. In a town its own card counts, not those of the list.
buildingResourceValues getBuildingProductionValues(const Shard& shard, buildingTypes type,
                                                   int effectiveBuildingUpgradeRank, int rankAbove, CardTypeList cards,
                                                   int currentEpoch);
double CountComProducedPerHour(const Shard& shard, PlayerID player, Commodities commodity, CardTypeList cards,
                               int currentEpoch);

/// The part of one building in the percents that the whole city gets.
struct CityCenterBuildingValues {
    int thisProductionBoost = 0;
    int totalProductionBoost = 0;
};
CityCenterBuildingValues getCisternInfo(const Shard& shard, const Building& cistern, int rankAbove);

// The game doesn't use this yet.
CityCenterBuildingValues getCityCentreInfo(const Shard& shard, const Building& building);
