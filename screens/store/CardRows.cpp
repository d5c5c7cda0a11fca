#include "screens/store/CardRows.h"

#include "ui/CardLooks.h"

#include <algorithm>

CardRow cardRow(const CardDefinitionData& card, int count)
{
    const ui::CardLook look = ui::lookOf(card);
    CardRow row;
    row.id = toInt(card.cardType);
    row.picture = look.picture.toStdString();
    row.commodity = look.commodity.toStdString();
    row.name = look.name.toStdString();
    row.effect = look.effect.toStdString();
    row.time = look.time.toStdString();
    row.tier = look.tier;
    row.count = count;
    return row;
}

std::vector<CardRow> cardRows(const CardsWanted& wanted, const std::function<int(Cards)>& countOf)
{
    using enum ui::CardsSortingTypes;
    std::vector<CardRow> rows;
    for (const CardDefinitionData* card : GetCardDefinitionsForCategory(wanted.category)) {
        const bool isFiltered = IsCommodityCategory(wanted.category) && wanted.filter != ui::CardFilterTypes::All;
        if (isFiltered && isAboutResource(*card) != (wanted.filter == ui::CardFilterTypes::Resources)) continue;
        const int count = countOf(card->cardType);
        if (count > 0 || !wanted.onlyHeld) rows.push_back(cardRow(*card, count));
    }
    const auto sort = [&rows](auto key) { std::ranges::stable_sort(rows, {}, key); };
    switch (wanted.sorting) {
    case NumberHeldHighToLow: sort([](const CardRow& row) { return -row.count; }); break;
    case NumberHeldLowToHigh: sort([](const CardRow& row) { return row.count; }); break;
    case RarityHighToLow: sort([](const CardRow& row) { return -row.tier; }); break;
    case RarityLowToHigh: sort([](const CardRow& row) { return row.tier; }); break;
    default: break;
    }
    return rows;
}

int countCards(CardCategories category, const std::function<int(Cards)>& countOf)
{
    int count = 0;
    for (const CardDefinitionData* card : GetCardDefinitionsForCategory(category)) count += countOf(card->cardType);
    return count;
}
