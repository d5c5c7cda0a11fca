#pragma once

#include "model/rules/Cards.h"

#include <vector>

/// Returns the available cards of one of the collection's tabs, in the order shown.
std::vector<const CardDefinitionData*> GetCardDefinitionsForCategory(CardCategories category);

/// Returns whether the tab's cards are about goods. The player can then show either raw materials or other goods.
constexpr bool IsCommodityCategory(CardCategories category)
{
    return isBetween(category, CardCategories::Instants, CardCategories::ProductionRates);
}
/// Returns whether the card is about a raw material.
bool isAboutResource(const CardDefinitionData& card);
