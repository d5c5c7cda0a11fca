#include "model/rules/ResearchOrder.h"

#include "base/Find.h"
#include "model/rules/ResearchTable.h"

#include <algorithm>

namespace {

struct Offer {
    int rank;
    Researches research;
    auto operator<=>(const Offer&) const = default;
};

bool isOpen(const ResearchRow& row, ResearchList researches, int level)
{
    if (row.hiddenAtLevelZero && level == 0) return false;
    if (row.needs == Researches::NONE) return true;
    // Most researches that need another one get their first level together with it, so they are offered from the second
    // level on. Only those that need politics are offered from the first level on.
    return getResearchLevel(researches, row.needs) > 0 && (level > 0 || row.needs == Researches::Senate_Politics);
}

std::vector<Offer> findOffers(int rank, ResearchList researches, bool includeAtMaxLevel, bool ignoreUnstartedResearches)
{
    std::vector<Offer> offers;
    for (const ResearchRow& row : researchTable().rows()) {
        const int level = getResearchLevel(researches, row.research);
        if (!isOpen(row, researches, level) || (ignoreUnstartedResearches && level < 1)) continue;
        if (level >= row.levels) {
            constexpr int kNoNextRank = 0;  // sorts complete researches first
            if (includeAtMaxLevel) offers.push_back({kNoNextRank, row.research});
        } else if (const int needed = getRankForLevel(row, level); rank >= needed) {
            offers.push_back({needed, row.research});
        }
    }
    return offers;
}

}

std::vector<Researches> getResearchOrder(int rank, ResearchList researches, bool includeAtMaxLevel,
                                         bool ignoreUnstartedResearches)
{
    std::vector<Offer> offers = findOffers(rank, researches, includeAtMaxLevel, ignoreUnstartedResearches);
    std::ranges::sort(offers);
    return partOfEach(offers, &Offer::research);
}

std::vector<Researches> getResearchOrderWithCustomSortingForClient(int rank, ResearchList researches,
                                                                   bool includeAtMaxLevel,
                                                                   bool ignoreUnstartedResearches,
                                                                   bool forCompletedResearches)
{
    using enum ResearchGroups;
    constexpr ResearchGroups kOrder[] = {
        Resources,     Production,    ServiceNumPlace, ServiceAmountSupplied, ServiceRange, Legion, Troop,
        TacticalPower, Fortification, CityAttack,      PlayerCurrencies,      Explorers,    Gods,   Other};

    std::vector<Offer> offers;
    if (forCompletedResearches) {
        for (const ResearchItem& item : researches)
            if (const ResearchRow* row = researchTable().find(item.researchItem))
                offers.push_back({row->baseRank, row->research});
    } else {
        offers = findOffers(rank, researches, includeAtMaxLevel, ignoreUnstartedResearches);
    }
    std::ranges::sort(offers);
    std::ranges::stable_sort(offers, {},
                             [&](const Offer& offer) { return indexIn(kOrder, getResearchGroup(offer.research)); });
    return partOfEach(offers, &Offer::research);
}

std::vector<Researches> getFreebieResearches()
{
    std::vector<Researches> freebies;
    for (const ResearchRow& row : researchTable().rows())
        if (row.baseRank == 0 && row.needs == Researches::NONE && !row.hiddenAtLevelZero)
            freebies.push_back(row.research);
    return freebies;
}

std::vector<Researches> GetUnlockedResearchesAtRank(int rank)
{
    std::vector<Researches> unlocked;
    for (const ResearchRow& row : researchTable().rows()) {
        // An attached research starts together with the one that it needs, and is listed after that one.
        const bool isAttached = row.needs != Researches::NONE && getAttachedResearch(row.needs) == row.research;
        // Politics are left out, because the worship that they open is listed for the same rank.
        if (row.baseRank != rank || isAttached || row.research == Researches::Senate_Politics) continue;
        for (Researches next = row.research; next != Researches::NONE; next = getAttachedResearch(next))
            addOnce(unlocked, next);
    }
    return unlocked;
}
