#pragma once

#include "base/Record.h"
#include "model/records/Research.h"
#include "model/rules/Cards.h"

#include <string>

// Values of CardRow::count for cards that show no number.
constexpr int kNoCount = -2;  // it doesn't matter how many the player has
constexpr int kForSale = -3;  // the player has none, but can buy one

// clang-format off

/// The values that a card shows, through StoreCard.qml in lists and BehaviourCard::show() elsewhere.
RECORD(CardRow, Record,
    (int32_t, id),
    (std::string, sprite),
    (std::string, commodity),
    (std::string, name),
    (std::string, effect),
    (std::string, time),
    (int32_t, tier),
    (int32_t, count),        // see BehaviourCard::SetAmount
    (std::string, cost),     // in card points
    (std::string, reason),   // the reason why it can't be played
    (bool, isChosen),
    (std::string, hint))     // describes the effect in a sentence or two

// clang-format on

/// A delivery of goods fills a part of the player's store, whose size depends on `researches`.
CardRow cardRow(const CardDefinitionData& card, int count = kNoCount, ResearchList researches = {});
