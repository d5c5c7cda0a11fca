/*
 * Turns the formations of a legion into the cards that the player places in battle. Each pass over
 * the fixed order of types appends the cards of one type and sorts only those, so the order of
 * types outranks size. Cohorts without troops, or of a type that the order lacks, get no card.
 */
#include "client/battle/CohortPlacementGroups.h"

#include "model/city/Threats.h"
#include "model/rules/Legions.h"
#include "model/rules/Troops.h"

#include <algorithm>

using enum eTroopType;

namespace {

constexpr eTroopType cohortPlacementOrder[] = {romanLegate,     romanRabble,   romanLightInf, romanlegionary,
                                               romanLightCav,   romanHeavyCav, romanArcher,   romanVelite,
                                               romanPreatorian, romanSapper};

}

std::vector<CohortPlacementGroup> makeCohortPlacementGroups(const Legion& legion)
{
    std::vector<CohortPlacementGroup> cards;
    for (const eTroopType type : cohortPlacementOrder) {
        if (type == romanLegate && hasLegate(legion))
            cards.push_back({.troopType = type, .maxHPS = 1, .currentHPS = 1, .troopsAlive = 1, .maxTroops = 1});
        // Taken after the legate's card is added, so that the sort below leaves that card first.
        const auto firstOfType = ptrdiff_t(cards.size());
        for (size_t i = 0; i < elementsOf(legion.formations).size(); ++i) {
            const Cohort_FormationSetup& cohort = (*legion.formations)[i];
            if (cohort.troopType != TroopTypes(type) || !hasTroops(cohort)) continue;
            const int maxTroops = getFormationNumTroops(type);
            cards.push_back({.troopType = type,
                             .cohortID = int(i),
                             .maxHPS = float(maxTroops),
                             .currentHPS = float(cohort.currentOccupancy),
                             .troopsAlive = cohort.currentOccupancy,
                             .maxTroops = maxTroops});
        }
        // Cards move but keep their cohortID: archers with 40 men at index 2 and 60 at index 5
        // give the cards 5, 2. Equal sizes stay in formation order.
        std::ranges::stable_sort(cards.begin() + firstOfType, cards.end(), std::greater(),
                                 &CohortPlacementGroup::troopsAlive);
    }
    return cards;
}
