#pragma once

#include "battle/Battle.h"

#include <span>

struct Legion;

/// A card of the attacker: a cohort that he may place, or his legate.
struct CohortPlacementGroup {
    eTroopType troopType = eTroopType::none;
    int cohortID = -1;  // its place among the legion's formations; -1 the legate
    bool placed = false;
    float maxHPS = 0;
    float currentHPS = 0;
    int troopsAlive = 0;
    int maxTroops = 0;

    bool isAlive() const { return currentHPS > 0; }
    float health() const { return maxHPS == 0 ? 1 : currentHPS / maxHPS; }
};

/// The cards of a legion as they are shown: the legate, then by kind of troops, the fullest cohort of a kind first.
std::vector<CohortPlacementGroup> makeCohortPlacementGroups(const Legion& legion);

/// Which power places a cohort; none for a number that can't be placed.
eTacticalPowers GetPowerTypeFromCohortID(int cohortID);
/// The other way round; none for what is no placement.
std::optional<int> getPlacedCohort(eTacticalPowers power);

/// What an attack costs, in coins.
struct BattlePrice {
    int most = -1;   // with every cohort placed; -1 = there is nobody to pay for
    int least = -1;  // with the legate alone
};
