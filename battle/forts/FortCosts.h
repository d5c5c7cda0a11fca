#pragma once

#include "model/records/Legions.h"
#include "model/records/Research.h"
#include "model/rules/EconomyEnums.h"

#include <span>

namespace battle {

/// The price of building or repairing items of a fort. Research makes them stronger and more expensive.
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

/// A part of a FortCost: coins, or one kind of goods.
struct FortCostPart {
    Commodities commodity;
    int FortCost::*amount;
    int32_t CityDefenseSetups_Forts::*banked;  // paid for interrupted repairs
    int32_t CityDefenseSetups_Forts::*spent;   // for the present repair
};
/// In the order in which players see them.
inline constexpr FortCostPart kFortCostParts[] = {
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

/// Returns whether the owner has researched the item. The legate is always available.
bool isFortItemUsable(uint8_t type, ResearchList researches);
/// The research that determines the level of the item.
Researches getFortItemResearch(uint8_t type);
int getFortPointCost(uint8_t type);
int getFortMaxOfItemType(uint8_t type);

/// In spite of its name, returns the price and the building time of a whole item (damage 100) or of its damaged part.
/// Without `researches` the prices of the table apply. They are those at level 5.
FortCost getFortItemConstructionSpeed(const CityDefenseItem& item, int damagePercent, float timeDivider,
                                      std::optional<ResearchList> researches);
/// Returns the price and the building time of all items together.
FortCost CalcFortTotalStats(std::span<const CityDefenseItem> items, std::optional<ResearchList> researches);

/// The fort points that a new plan uses; -1 if items overlap, exceed their maximum number, or haven't been researched.
int getFortPointCostForMasterUpdate(std::span<const CityDefenseItem> newPlan, ResearchList researches);

}
