/*
 * Builds the card lists for the tabs of the collection. Tabs about goods pick cards by their
 * effect and sort them by commodity and level; the other tabs take fixed ranges of card numbers in
 * the order of the table. The tab with all cards joins the lists of the single tabs. Cards that
 * aren't available are left out everywhere.
 */
#include "client/store/CardCategories.h"

#include "base/Find.h"

#include <algorithm>

using enum Commodities;

namespace {

/// The raw materials, in the order in which the collection shows their cards. The cards of other goods
/// follow, in the order of Commodities.
constexpr Commodities kResources[] = {Wood, Stone, Clay,  Iron, Lead,  Silver, Marble,        Gold,
                                      Wool, Wheat, Linen, Dye,  Amber, Silk,   Exotic_plants, Exotic_Animals};

/// Cards whose numbers follow each other.
struct Range {
    // A category can have several ranges. Both ends belong to the range: 1200 to 1214 are 15
    // numbers.
    CardCategories category;
    int first;
    int last;
};
// The order of a category's ranges is the order on its tab, so Army shows 1380 to 1394 before 1450
// to 1454. The ranges don't overlap; an overlap within a category would show a card twice.
constexpr Range kRanges[] = {
    {CardCategories::Coin, 1200, 1214},      {CardCategories::Coin, 1220, 1224},
    {CardCategories::Coin, 1680, 1684},      {CardCategories::Research, 1250, 1264},
    {CardCategories::Research, 1270, 1279},  {CardCategories::Research, 1290, 1294},
    {CardCategories::Building, 1300, 1304},  {CardCategories::Building, 1320, 1324},
    {CardCategories::Building, 1330, 1349},  {CardCategories::CommandPoints, 1350, 1364},
    {CardCategories::Army, 1380, 1394},      {CardCategories::Army, 1450, 1454},
    {CardCategories::Tacticals, 1400, 1414}, {CardCategories::Tacticals, 1420, 1424},
    {CardCategories::Tacticals, 1433, 1436}, {CardCategories::Defence, 1460, 1464},
    {CardCategories::Defence, 1470, 1474},   {CardCategories::Defence, 1480, 1549},
    {CardCategories::Trade, 1630, 1634},     {CardCategories::Trade, 1640, 1644},
    {CardCategories::Trade, 1650, 1654},     {CardCategories::Trade, 1660, 1664},
    {CardCategories::Trade, 1670, 1674},     {CardCategories::City, 1550, 1594},
};

// Called only for the categories about goods, so the default stands for production rates.
CardEffectType effectOf(CardCategories category)
{
    switch (category) {
    case CardCategories::Instants: return CardEffectType::Instant_Commodities;
    case CardCategories::ForumStorage: return CardEffectType::Warehouse_Capacity_Boost;
    default: return CardEffectType::Production_Rate_Boost;
    }
}

/// Returns where the cards of a commodity stand in the collection.
int positionOf(Commodities commodity)
{
    // The 16 raw materials take the positions 0 to 15, so Clay is at 2. Other goods are moved
    // behind them by 16: a commodity with the value 20 gets position 36.
    const int index = indexIn(kResources, commodity);
    return index >= 0 ? index : int(std::size(kResources)) + toInt(commodity);
}

}

bool isAboutResource(const CardDefinitionData& card) { return contains(kResources, card.commodity); }

std::vector<const CardDefinitionData*> GetCardDefinitionsForCategory(CardCategories category)
{
    std::vector<const CardDefinitionData*> cards;
    if (category == CardCategories::All) {
        // `All` must stay outside this span, or the call would repeat itself without end.
        for (const CardCategories part : allBetween(CardCategories::Instants, CardCategories::City))
            append(cards, GetCardDefinitionsForCategory(part));
        return cards;
    }
    if (IsCommodityCategory(category)) {
        for (const CardDefinitionData& card : getAllCards())
            if (card.available && card.effectType == effectOf(category)) cards.push_back(&card);
        // Cards of the same commodity and level keep their order from `getAllCards`.
        std::ranges::stable_sort(cards, {}, [](const CardDefinitionData* card) {
            return std::pair(positionOf(card->commodity), card->effectLevel);
        });
        return cards;
    }
    for (const Range& range : kRanges) {
        if (range.category != category) continue;
        // Numbers without a definition are skipped, so a range may have gaps.
        for (const Cards type : allBetween(Cards(range.first), Cards(range.last)))
            if (const auto* card = getCardDefinition(type); card && card->available) cards.push_back(card);
    }
    return cards;
}
