#pragma once

#include "base/Record.h"
#include "client/store/CardCategories.h"
#include "ui/StorePanelEnums.h"

#include <functional>
#include <string>
#include <vector>

// clang-format off

/// A card in a list, as StoreCard.qml draws it.
RECORD(CardRow, Record,
    (int32_t, id),
    (std::string, picture),
    (std::string, commodity),
    (std::string, name),
    (std::string, effect),
    (std::string, time),
    (int32_t, tier),
    (int32_t, count),        // see BehaviourCard::SetAmount
    (std::string, cost),     // in card points
    (std::string, reason),   // why it can't be played
    (bool, isChosen))

// clang-format on

CardRow cardRow(const CardDefinitionData& card, int count);

/// What the player wants to see of his collection.
struct CardsWanted {
    CardCategories category = CardCategories::All;
    ui::CardFilterTypes filter = ui::CardFilterTypes::All;
    ui::CardsSortingTypes sorting = ui::CardsSortingTypes::Default;
    bool onlyHeld = true;
};
std::vector<CardRow> cardRows(const CardsWanted& wanted, const std::function<int(Cards)>& countOf);
/// How many cards of a tab he holds.
int countCards(CardCategories category, const std::function<int(Cards)>& countOf);
