#pragma once

#include "model/rules/Cards.h"

#include <vector>

/// Returns the available cards of one of the collection's tabs, in the order shown.
std::vector<const CardDefinitionData*> GetCardDefinitionsForCategory(CardCategories category);

/// Whether the tab's cards are about goods. Such tabs have a filter for raw materials or wares.
constexpr bool IsCommodityCategory(CardCategories category)
{
    return category >= CardCategories::Instants && category <= CardCategories::ProductionRates;
}
bool isAboutResource(const CardDefinitionData& card);
