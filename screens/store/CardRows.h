#pragma once

#include "client/store/CardCategories.h"
#include "ui/CardRow.h"
#include "ui/StorePanelEnums.h"

#include <functional>
#include <vector>

/// What the player wants to see of his collection.
struct CardsWanted {
    CardCategories category = CardCategories::All;
    ui::CardFilterTypes filter = ui::CardFilterTypes::All;
    ui::CardsSortingTypes sorting = ui::CardsSortingTypes::Default;
    bool onlyHeld = true;
};
std::vector<CardRow> cardRows(const CardsWanted& wanted, ResearchList researches,
                              const std::function<int(Cards)>& countOf);
/// How many cards of a tab he holds.
int countCards(CardCategories category, const std::function<int(Cards)>& countOf);
