#pragma once

#include "model/records/Research.h"
#include "model/rules/Cards.h"
#include "model/shard/Shard.h"

// Values that information panels show about buildings, calculated on demand.

struct ServiceValues {
    int rangeSupplied = 0;
    int baseSuppliedAmount = 0;  // without the effect of the city centre
};
/// For the player's own buildings, and for those that are about to be placed.
ServiceValues getLocalPlayerServiceValues(buildingTypes type, ResearchList researches);
/// For buildings of other players.
ServiceValues getOtherPlayerServiceValues(const Shard& shard, const Building& building);

/// Units per hour, and units that the building can store. "Bonus" is the effect of cisterns on wells.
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
constexpr int kNoUpgrade = 0;  // as `rankAbove`: the values at the present rank
/// `rankAbove` is added to the rank to preview an upgrade. In a town its own card counts instead of `cards`.
buildingResourceValues getBuildingProductionValues(const Shard& shard, buildingTypes type,
                                                   int effectiveBuildingUpgradeRank, int rankAbove, CardTypeList cards,
                                                   int currentEpoch);
/// The units of a commodity that the player's buildings make per hour.
double CountComProducedPerHour(const Shard& shard, PlayerID player, Commodities commodity, CardTypeList cards,
                               int currentEpoch);

/// A building's part of a bonus for the whole city, and the whole bonus, in percent.
struct CityCenterBuildingValues {
    int thisProductionBoost = 0;
    int totalProductionBoost = 0;
};
CityCenterBuildingValues getCisternInfo(const Shard& shard, const Building& cistern, int rankAbove);

// Unused part of the agreed interface:
CityCenterBuildingValues getCityCentreInfo(const Shard& shard, const Building& building);
