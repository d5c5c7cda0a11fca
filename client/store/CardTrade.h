#pragma once

#include "model/rules/CardCounts.h"
#include "model/rules/Cards.h"

#include <functional>
#include <vector>

/// The player's selection of cards to buy or sell for card points. Nothing is sent before the player confirms it.
class CardTrade {
public:
    /// `numHeld` returns how many of a card the player has.
    CardTrade(bool isSelling, int32_t cardPoints, std::function<int32_t(Cards)> numHeld)
        : isSelling(isSelling),
          m_cardPoints(cardPoints),
          m_numHeld(std::move(numHeld))
    {
    }

    static constexpr int32_t kMaxOfACard = 100;  // the limit for buying

    /// Price of one card in card points; 0 = it is only available in packs.
    int priceOf(Cards card) const;
    /// The number selected.
    int countOf(Cards card) const;
    /// The number that the player will have afterwards.
    int heldAfter(Cards card) const;
    int cardPointsAfter() const;

    bool canAdd(Cards card) const;
    void add(Cards card, int32_t count = 1);
    void remove(Cards card, int32_t count = 1);

    /// In the order of selection.
    const std::vector<CardCount>& entries() const { return m_entries; }
    /// One entry for each copy, as the server needs it.
    std::vector<Cards> cards() const;

    const bool isSelling;

private:
    int32_t m_cardPoints;
    std::function<int32_t(Cards)> m_numHeld;
    std::vector<CardCount> m_entries;
};
