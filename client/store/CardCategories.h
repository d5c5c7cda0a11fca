#pragma once

#include "model/rules/Cards.h"

#include <vector>

/// The cards of a tab of the collection, in the order in which it lays them out. Only those that can be had.
std::vector<const CardDefinitionData*> GetCardDefinitionsForCategory(CardCategories category);

/// Cards about goods; these tabs can be narrowed down to raw materials or wares.
constexpr bool IsCommodityCategory(CardCategories category)
{
    return category >= CardCategories::Instants && category <= CardCategories::ProductionRates;
}
bool isAboutResource(const CardDefinitionData& card);
