#pragma once

#include "model/records/Legions.h"
#include "model/records/Research.h"
#include "model/rules/EconomyEnums.h"

#include <span>

namespace battle {

/// What the items of a fort cost to build or mend. Research makes them stronger and dearer.
struct FortCost {
    int coin = 0;
    int wood = 0;
    int stone = 0;
    int clay = 0;
    int iron = 0;
    float seconds = 0;
    int fortPoints = 0;

    FortCost& operator+=(const FortCost& other);
};

/// What a fort is paid with, in the order in which players see it.
struct FortPrice {
    Commodities commodity;
    int FortCost::*amount;
    int32_t CityDefenseSetups_Forts::*kept;   // of repairs that were stopped
    int32_t CityDefenseSetups_Forts::*spent;  // on the running repair
};
inline constexpr FortPrice kFortPrices[] = {
    {Commodities::fakeCoin, &FortCost::coin, &CityDefenseSetups_Forts::banked_Coin,
     &CityDefenseSetups_Forts::repair_Cost_Coin},
    {Commodities::Wood, &FortCost::wood, &CityDefenseSetups_Forts::banked_Wood,
     &CityDefenseSetups_Forts::repair_Cost_Wood},
    {Commodities::Stone, &FortCost::stone, &CityDefenseSetups_Forts::banked_Stone,
     &CityDefenseSetups_Forts::repair_Cost_Stone},
    {Commodities::Clay, &FortCost::clay, &CityDefenseSetups_Forts::banked_Clay,
     &CityDefenseSetups_Forts::repair_Cost_Clay},
    {Commodities::Iron, &FortCost::iron, &CityDefenseSetups_Forts::banked_Iron,
     &CityDefenseSetups_Forts::repair_Cost_Iron}};

/// Does its owner know how to build it? The legate always comes along.
bool isFortItemUsable(const CityDefenseItem& item, ResearchList researches);
int getFortPointCost(const CityDefenseItem& item);
int getFortMaxOfItemType(uint8_t type);
/// The points that a city's fort may spend.
int getFortificationPointsFromResearch(int researchLevel);
int getLegionFortificationPointsFromResearch(int researchLevel);

/// For a whole item (damage 100) or the lost part of one. Without researches as at level 5, the table's own prices.
FortCost getFortItemConstructionSpeed(const CityDefenseItem& item, int damagePercent, float speedDivider,
                                      std::optional<ResearchList> researches);
FortCost CalcFortTotalStats(std::span<const CityDefenseItem> items, std::optional<ResearchList> researches);

/// The points that a plan spends; -1 when something overlaps, is too often there, or needs a research at level 0.
int getFortPointCostForMasterUpdate(std::span<const CityDefenseItem> items, ResearchList researches);

}
