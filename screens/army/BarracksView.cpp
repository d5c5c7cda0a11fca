/*
 * Turns a legion and the player's data into plain records for the barracks panel: the row of
 * cards, the price of a refill and the offer for one troop type. The functions keep no state
 * between calls, so the panel asks again after every change.
 */
#include "screens/army/BarracksView.h"

#include "base/ValueAt.h"
#include "model/actions/Cohorts.h"
#include "model/rules/Legions.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/Troops.h"

std::vector<CohortCard> cohortCards(const Legion* legion, std::span<const int32_t> levels)
{
    std::vector<CohortCard> cards(kNumCohortCards);
    // Without a legion, the cards keep their defaults: Locked, with formationID -1.
    if (!legion) return cards;
    using enum ui::CardState;
    constexpr eTroopType kLegate = eTroopType::romanLegate;
    cards[0] = {.state = Select, .troop = kLegate, .level = valueAt(levels, kLegate), .numTroops = 1, .maxTroops = 1};
    const auto formations = elementsOf(legion->formations);
    // Cohort i goes to card i + 1, because card 0 is the captain's. Cards beyond the last cohort
    // stay Locked.
    for (int i = 0; i < int(formations.size()) && i + 1 < kNumCohortCards; ++i) {
        const Cohort_FormationSetup& cohort = formations[i];
        const auto troop = eTroopType(cohort.troopType);
        CohortCard& card = cards[i + 1];
        if (!hasTroopType(cohort)) card = {.state = Recruit, .formationID = i};
        else
            card = {.state = Select,
                    .formationID = i,
                    .troop = troop,
                    .level = valueAt(levels, troop),
                    .numTroops = cohort.currentOccupancy,
                    .maxTroops = getFormationNumTroops(troop)};
    }
    return cards;
}

Resupply resupplyOf(const Legion& legion, const Player& player)
{
    Resupply resupply{.cost = priceOfMissing(player, legion)};
    for (const Cohort_FormationSetup& cohort : elementsOf(legion.formations))
        if (priceOfMissing(player, cohort) > 0) ++resupply.cohorts;
    return resupply;
}

TroopOffer troopOffer(const Cohort_FormationSetup& cohort, TroopTypes troop, ResearchList researches, int rank)
{
    TroopOffer offer;
    if (!canMakeTroop(researches, troop)) {
        const int needed = getRankNeededForNextResearch(researches, GetResearchFromTroopType(troop));
        // If the research needs rank 12, a player of rank 9 gets rankNeeded 12 and no action; at
        // rank 12 the action is Research.
        if (needed > rank) offer.rankNeeded = needed;
        else offer.action = TroopOffer::Research;
        return offer;
    }
    offer.cost = priceOfTroops(researches, cohort, troop);
    // Another type can be taken even if it costs nothing or gives a refund. The cohort's own type
    // is only offered while something is left to pay for.
    if (cohort.troopType != troop || offer.cost > 0) offer.action = TroopOffer::Buy;
    return offer;
}
