#include "screens/army/BarracksView.h"

#include "model/rules/Legions.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/Troops.h"

namespace {

int levelOf(std::span<const int32_t> levels, eTroopType troop)
{
    const size_t index = size_t(toInt(troop));
    return index < levels.size() ? levels[index] : 0;
}

}

std::vector<CohortCard> cohortCards(const Legion* legion, std::span<const int32_t> levels)
{
    std::vector<CohortCard> cards(kCohortCards);
    if (!legion) return cards;
    using enum ui::CardState;
    constexpr eTroopType kCaptain = eTroopType::romanLegate;
    cards[0] = {Select, -1, kCaptain, levelOf(levels, kCaptain), 1, 1};
    if (!legion->formations) return cards;
    const auto& formations = *legion->formations;
    for (int i = 0; i < int(formations.size()) && i + 1 < kCohortCards; ++i) {
        const auto troop = eTroopType(toInt(formations[size_t(i)].troopType));
        if (toInt(troop) <= 0) cards[size_t(i) + 1] = {Recruit, i};
        else
            cards[size_t(i) + 1] = {Select,
                                    i,
                                    troop,
                                    levelOf(levels, troop),
                                    formations[size_t(i)].currentOccupancy,
                                    getFormationNumTroops(troop)};
    }
    return cards;
}

Resupply resupplyOf(const Legion& legion, std::span<const int32_t> levels)
{
    Resupply all;
    if (!legion.formations) return all;
    for (const Cohort_FormationSetup& cohort : *legion.formations) {
        const auto troop = eTroopType(toInt(cohort.troopType));
        const int cost = toInt(troop) > 0 ? GetTroopCost(troop, cohort.currentOccupancy, levels) : 0;
        all.cost += cost;
        all.cohorts += cost > 0;
    }
    return all;
}

TroopOffer troopOffer(const Cohort_FormationSetup& cohort, TroopTypes troop, ResearchList researches, int rank)
{
    TroopOffer offer;
    if (!canMakeTroop(researches, troop)) {
        const int needed = getRankNeededForNextResearch(researches, GetResearchFromTroopType(troop));
        if (needed > rank) offer.rankNeeded = needed;
        else offer.action = TroopOffer::Research;
        return offer;
    }
    const auto levels = getAttackerResearchesFromResearchList(researches);
    offer.cost =
        getCohortCost(eTroopType(toInt(cohort.troopType)), cohort.currentOccupancy, eTroopType(toInt(troop)), levels);
    if (cohort.troopType != troop || offer.cost > 0) offer.action = TroopOffer::Buy;
    return offer;
}
