#include "world/citizens/Forces.h"

#include "base/Find.h"
#include "battle/forts/FortCosts.h"
#include "battle/forts/FortDeeds.h"
#include "battle/forts/FortItems.h"
#include "model/rules/Legions.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"

#include <algorithm>
#include <cmath>

using enum Researches;

namespace {

/// The researches that decide battles, and those that raids need.
constexpr Researches kStudies[] = {Troop_Captain,         Troop_Rabble,
                                   Troop_RangedArcher,    Troop_LightInfantry,
                                   Troop_Legionary,       Troop_PraetorianGuard,
                                   City_Fortifications,   Fortification_Walls,
                                   Fortification_Towers,  Fortification_Scorpio,
                                   Legion_Fortifications, CityAttack_Pillaging,
                                   CityAttack_GloryRaid,  CityAttack_ImperialPointRaid};

/// Returns the best infantry that the citizen has studied for long enough: new troops are weaker at first.
TroopTypes infantryOf(const Player& citizen)
{
    using enum TroopTypes;
    constexpr int kRanks[] = {15, 110, 600};  // from which on the next troops are better
    constexpr TroopTypes kInfantry[] = {Rabble, LightInfantry, Legionary, PraetorianGuard};
    return kInfantry[countReached(kRanks, citizen.rank)];
}

}

void studyWar(Player& citizen, int ranksForALevel)
{
    for (const Researches research : kStudies)
        grantResearch(citizen, research,
                      std::min(getResearchRankAtRank(research, citizen.rank), 1 + citizen.rank / ranksForALevel));
}

std::vector<CityDefenseItem> fortPlanOf(const Player& citizen)
{
    auto plan = allWhere(battle::defaultCityPlans(), [](const CityDefenseItem& item) {
        return item.type == battle::kLegateItem || battle::isFortBuilding(item.type);
    });
    // Infantry stands between the two walls, archers and towers behind it.
    const struct {
        int row;
        int mostColumns;
        uint8_t type;
    } rows[] = {{24, 7, uint8_t(infantryOf(citizen))},
                {20, 5, uint8_t(TroopTypes::RangedArcher)},
                {18, 5, uint8_t(eBuildings::tower)},
                {14, 5, uint8_t(eBuildings::scorpio)}};
    constexpr int kMiddle = 33;
    constexpr int kRanksForAColumn = 50;
    const int numColumns = 2 + citizen.rank / kRanksForAColumn;
    int pointsLeft = battle::fortPointsOf(citizen, /*isLegion=*/false);
    for (const CityDefenseItem& item : plan) pointsLeft -= battle::getFortPointCost(item.type);
    for (int column = 0; column < numColumns; ++column) {
        const int distance = 2 * ((column + 1) / 2);  // in cells; to the left and to the right in turn
        const int x = column % 2 == 0 ? kMiddle + distance : kMiddle - distance;
        for (const auto& [row, mostColumns, type] : rows) {
            const int points = battle::getFortPointCost(type);
            const bool isPossible = column < mostColumns && battle::isFortItemUsable(type, citizen.researches);
            if (!isPossible || points > pointsLeft) continue;
            pointsLeft -= points;
            plan.push_back(battle::makeFortItem(type, {x, row}));
        }
    }
    return plan;
}

std::vector<TroopTypes> troopsOf(const Player& citizen)
{
    // A legion has as many cohorts as the barracks that players of this rank can afford.
    const int numCohorts = std::min(2 + int(std::sqrt(citizen.rank) / 2), kMaxCohorts);
    std::vector<TroopTypes> troops(size_t(numCohorts), infantryOf(citizen));
    for (size_t i = 1; i < troops.size(); i += 3) troops[i] = TroopTypes::RangedArcher;
    return troops;
}
