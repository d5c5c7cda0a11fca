#pragma once

#include "client/store/CardCategories.h"
#include "ui/CardRow.h"
#include "ui/StorePanelEnums.h"

#include <vector>

class CardCollection;

/// The part of the collection that is shown, and its order.
struct CardQuery {
    CardCategories category = CardCategories::All;
    ui::CardFilterTypes filter = ui::CardFilterTypes::All;
    ui::CardsSortingTypes sorting = ui::CardsSortingTypes::Default;
    bool onlyHeld = true;
};
/// Returns the cards that the query asks for.
std::vector<CardRow> cardRows(const CardQuery& query, ResearchList researches, const CardCollection& held);
