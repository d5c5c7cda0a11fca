#pragma once

#include "battle/Battle.h"

#include <span>

struct Legion;

/// A card of the attacker: a cohort that can be placed, or the legate.
struct CohortPlacementGroup {
    eTroopType troopType = eTroopType::none;
    int cohortID = battle::kCaptain;  // or the index in the legion's formations
    bool placed = false;
    float maxHPS = 0;  // HPS: health, 1 for each unhurt soldier
    float currentHPS = 0;
    int troopsAlive = 0;
    int maxTroops = 0;
    int troopsAtHome = 0;  // survivors whose missiles are spent; they take no part any more

    bool isAlive() const { return currentHPS > 0; }
    bool hasGoneHome() const { return troopsAlive > 0 && troopsAtHome == troopsAlive; }
    float health() const { return maxHPS == 0 ? 1 : currentHPS / maxHPS; }
};

/// Returns a legion's cards in the order shown: the legate, then the cohorts by type of troops, within a type the
/// largest first.
std::vector<CohortPlacementGroup> makeCohortPlacementGroups(const Legion& legion);

/// What an attack costs, in coins.
struct BattlePrice {
    int max = -1;  // with every cohort placed; -1 = there is no battle
    int min = -1;  // with only the legate
};
