/*
 * Keeps a selection of cards to buy or sell within the player's card points and holdings, working
 * out totals anew from the entries.
 */
#include "client/store/CardTrade.h"

#include "client/store/CardCollection.h"

int CardTrade::priceOf(Cards card) const { return isSelling ? kPointsForACard : CardCollection::costOf({card}); }

int CardTrade::countOf(Cards card) const { return ::countOf(m_entries, toInt(card)); }

int CardTrade::heldAfter(Cards card) const { return m_numHeld(card) + (isSelling ? -countOf(card) : countOf(card)); }

int CardTrade::cardPointsAfter() const
{
    int points = m_cardPoints;
    for (const auto& [card, count] : m_entries) points += (isSelling ? 1 : -1) * count * priceOf(Cards(card));
    return points;
}

bool CardTrade::canAdd(Cards card) const
{
    // With 2 copies held and 2 selected, heldAfter is 0 and no third can be sold.
    if (isSelling) return heldAfter(card) > 0;
    // Without the test for 0, a card found only in packs would pass as affordable.
    const int price = priceOf(card);
    return price > 0 && price <= cardPointsAfter() && heldAfter(card) < kMaxOfACard;
}

void CardTrade::add(Cards card, int32_t count)
{
    // Each copy changes the points and the number held, so the limits are tested again: with 98
    // held and enough points, a count of 5 adds 2.
    for (; count > 0 && canAdd(card); --count) addTo(m_entries, toInt(card), 1);
}

void CardTrade::remove(Cards card, int32_t count) { addTo(m_entries, toInt(card), -count); }

std::vector<Cards> CardTrade::cards() const
{
    std::vector<Cards> cards;
    for (const auto& [card, count] : m_entries) cards.insert(cards.end(), size_t(count), Cards(card));
    return cards;
}
