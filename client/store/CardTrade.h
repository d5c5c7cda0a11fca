#pragma once

#include "model/rules/Cards.h"

#include <functional>
#include <vector>

/// What a player is about to buy with card points, or to cash in for them. Nothing is sent before he agrees.
class CardTrade {
public:
    /// `held`: how many of a card he has.
    CardTrade(bool isSelling, int32_t cardPoints, std::function<int32_t(Cards)> held)
        : isSelling(isSelling),
          m_cardPoints(cardPoints),
          m_held(std::move(held))
    {
    }

    static constexpr int32_t kMostOfACard = 100;  // he can't buy more

    /// Card points for one; 0 = this card is only in packs.
    int32_t priceOf(Cards card) const;
    /// How many of it are to change hands.
    int32_t countOf(Cards card) const;
    /// How many he would have afterwards.
    int32_t heldAfter(Cards card) const;
    int32_t cardPointsAfter() const;

    bool canAdd(Cards card) const;
    void add(Cards card, int32_t count = 1);
    void remove(Cards card, int32_t count = 1);

    struct Entry {
        Cards card;
        int32_t count;
    };
    /// In the order in which he chose them.
    const std::vector<Entry>& entries() const { return m_entries; }
    /// One for each copy, as the server is asked.
    std::vector<int32_t> cards() const;

    const bool isSelling;

private:
    int32_t m_cardPoints;
    std::function<int32_t(Cards)> m_held;
    std::vector<Entry> m_entries;
};
