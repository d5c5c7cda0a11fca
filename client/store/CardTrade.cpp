#include "client/store/CardTrade.h"

#include "base/Find.h"
#include "client/store/CardCollection.h"
#include "model/rules/Cards.h"

int32_t CardTrade::priceOf(Cards card) const { return isSelling ? kPointsForACard : CardCollection::costOf({card}); }

int32_t CardTrade::countOf(Cards card) const
{
    const auto* entry = findIn(m_entries, card, &Entry::card);
    return entry ? entry->count : 0;
}

int32_t CardTrade::heldAfter(Cards card) const
{
    return m_numHeld(card) + (isSelling ? -countOf(card) : countOf(card));
}

int32_t CardTrade::cardPointsAfter() const
{
    int32_t points = m_cardPoints;
    for (const Entry& entry : m_entries) points += (isSelling ? 1 : -1) * entry.count * priceOf(entry.card);
    return points;
}

bool CardTrade::canAdd(Cards card) const
{
    if (isSelling) return heldAfter(card) > 0;
    const int32_t price = priceOf(card);
    return price > 0 && price <= cardPointsAfter() && heldAfter(card) < kMaxOfACard;
}

void CardTrade::add(Cards card, int32_t count)
{
    for (; count > 0 && canAdd(card); --count) {
        auto* entry = findIn(m_entries, card, &Entry::card);
        if (entry) ++entry->count;
        else m_entries.push_back({card, 1});
    }
}

void CardTrade::remove(Cards card, int32_t count)
{
    auto* entry = findIn(m_entries, card, &Entry::card);
    if (!entry) return;
    entry->count -= count;
    if (entry->count < 1) eraseFrom(m_entries, card, &Entry::card);
}

std::vector<Cards> CardTrade::cards() const
{
    std::vector<Cards> cards;
    for (const Entry& entry : m_entries) cards.insert(cards.end(), size_t(entry.count), entry.card);
    return cards;
}
