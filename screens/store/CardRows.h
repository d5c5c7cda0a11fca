#pragma once

#include "client/store/CardCategories.h"
#include "ui/CardRow.h"
#include "ui/StorePanelEnums.h"

#include <functional>
#include <vector>

/// The part of the collection that is shown, and its order.
struct CardQuery {
    CardCategories category = CardCategories::All;
    ui::CardFilterTypes filter = ui::CardFilterTypes::All;
    ui::CardsSortingTypes sorting = ui::CardsSortingTypes::Default;
    bool onlyHeld = true;
};
/// Returns the cards that the query asks for. `countOf` tells how many of a card the player holds.
std::vector<CardRow> cardRows(const CardQuery& query, ResearchList researches,
                              const std::function<int(Cards)>& countOf);
/// Returns the number of cards held in a category.
int countCards(CardCategories category, const std::function<int(Cards)>& countOf);
