#pragma once

#include "model/records/Legions.h"
#include "model/records/Research.h"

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
