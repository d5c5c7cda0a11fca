/*
 * Turns a query into the rows of a card list. It walks the definitions of the category, drops what
 * the filter or the held count excludes, and sorts the remaining rows.
 */
#include "screens/store/CardRows.h"

#include "client/store/CardCollection.h"

#include <algorithm>

std::vector<CardRow> cardRows(const CardQuery& query, ResearchList researches, const CardCollection& held)
{
    using enum ui::CardsSortingTypes;
    std::vector<CardRow> rows;
    for (const CardDefinitionData* card : GetCardDefinitionsForCategory(query.category)) {
        // The filter counts only in commodity categories and is ignored elsewhere. There,
        // Resources keeps the cards about resources, and a filter other than All or Resources
        // keeps the others.
        const bool isFiltered = IsCommodityCategory(query.category) && query.filter != ui::CardFilterTypes::All;
        const bool wantsResources = query.filter == ui::CardFilterTypes::Resources;
        const bool isWanted = !isFiltered || isAboutResource(*card) == wantsResources;
        if (!isWanted) continue;
        const int count = held.GetCardCount(card->cardType);
        if (count > 0 || !query.onlyHeld) rows.push_back(cardRow(*card, count, researches));
    }
    // Stable, so rows with equal keys, such as two cards held 3 times, stay in the order of the
    // definitions.
    const auto sort = [&rows](auto order, auto key) { std::ranges::stable_sort(rows, order, key); };
    switch (query.sorting) {
    case NumberHeldHighToLow: sort(std::greater(), &CardRow::count); break;
    case NumberHeldLowToHigh: sort(std::less(), &CardRow::count); break;
    case RarityHighToLow: sort(std::greater(), &CardRow::tier); break;
    case RarityLowToHigh: sort(std::less(), &CardRow::tier); break;
    case Default: break;  // the order of the definitions
    }
    return rows;
}
