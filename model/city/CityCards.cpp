/*
 * Keeps a queue of cards for each section of the city centre, and looks up which cards are in play
 * for single players. The card at position 0 of a queue is running and has an end; those behind it
 * wait and get theirs when they move up. queueCityCard adds cards, and updateCityInPlayCards must
 * be called regularly to remove ended ones, since the effect functions look only at position 0 and
 * not at the clock. All queues lie in one flat array of city variables, without gaps inside a
 * queue.
 */
#include "model/city/CityCards.h"

#include "base/Find.h"
#include "base/ValueAt.h"
#include "model/rules/Cards.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/PlayerSlots.h"

#include <ranges>

namespace {

constexpr int kQueueLength = ShardVariables::CITY_CARDS_NUM_SLOTS;
constexpr int kNumSections = ShardVariables::CITY_CARDS_NUM_TYPES;

using enum buildingTypes;
/// In the order of CardCityCentreSections.
constexpr buildingTypes kBuildings[kNumSections] = {Hospital, SenateChamber, Park,          Academy, Baths,
                                                    Court,    Pantheon,      CircusMaximum, Coliseum};

// Position p of section s is entry s * kQueueLength + p. The range test matters for more than
// safety of access: a full queue shows itself by its next position having no entry.
std::optional<CityCardEntry> entryOf(const Shard& shard, CardCityCentreSections section, int position)
{
    const bool isSection = toInt(section) >= 0 && toInt(section) < kNumSections;
    const bool isInQueue = position >= 0 && position < kQueueLength;
    if (!isSection || !isInQueue) return {};
    return shard.variables().VAR_CityCards(toInt(section) * kQueueLength + position);
}

}

std::optional<CityInPlayCard> getCityInPlayCard(const Shard& shard, CardCityCentreSections section, int position)
{
    const auto entry = entryOf(shard, section, position);
    if (!entry || entry->VAR2_CityCards_Card() == 0) return {};
    // The number is stored as a signed 16-bit value. Going through uint16_t restores large ones:
    // 40,000 is stored as -25,536 and read as 40,000 again.
    return CityInPlayCard{entry->VAR5_CityCards_Expires(), Cards(uint16_t(entry->VAR2_CityCards_Card())),
                          entry->VAR1_CityCards_PlayerID(), entry->VAR1_CityCards_previousPlayerID()};
}

void setCityInPlayCard(Shard& shard, CardCityCentreSections section, int position,
                       const std::optional<CityInPlayCard>& card)
{
    auto entry = entryOf(shard, section, position);
    if (!entry) return;
    // A card number of 0 marks the entry as empty. The other fields keep their old values, which
    // getCityInPlayCard then ignores.
    if (!card) return entry->set_VAR2_CityCards_Card(0);
    entry->set_VAR2_CityCards_Card(int16_t(card->cardType));
    entry->set_VAR1_CityCards_PlayerID(card->playerID);
    entry->set_VAR1_CityCards_previousPlayerID(card->previousPlayerID);
    entry->set_VAR5_CityCards_Expires(card->endTick);
}

// Reads up to the first empty entry, so a card behind a gap would be overlooked. In a full queue
// the position after the last has no entry, which ends the loop.
std::vector<CityInPlayCard> getCityInPlayCards(const Shard& shard, CardCityCentreSections section)
{
    std::vector<CityInPlayCard> cards;
    while (const auto card = getCityInPlayCard(shard, section, int(cards.size()))) cards.push_back(*card);
    return cards;
}

// Waiting cards have no end yet, so their durations are added to the end of the running one. If
// that is 500,000 and the next card lasts 100 s, position 1 ends at 600,000. A position past the
// queue gives the end of the last card, and an empty queue gives 0.
int64_t endOfCityCard(const Shard& shard, CardCityCentreSections section, int position)
{
    const auto queue = getCityInPlayCards(shard, section);
    int64_t end = queue.empty() ? 0 : queue.front().endTick;
    for (const CityInPlayCard& waiting : queue | std::views::take(position + 1) | std::views::drop(1))
        if (const CardDefinitionData* card = getCardDefinition(waiting.cardType)) end += card->durationSecs * 1s / 1ms;
    return end;
}

const CardDefinitionData* getRunningCityCard(const Shard& shard, CardCityCentreSections section)
{
    const auto card = getCityInPlayCard(shard, section);
    return card ? getCardDefinition(card->cardType) : nullptr;
}

// 1 is the neutral value for effects that multiply.
double getCityInPlayCardEffect(const Shard& shard, CardCityCentreSections section)
{
    const CardDefinitionData* running = getRunningCityCard(shard, section);
    return running ? running->fEffectValue : 1;
}

buildingTypes getBuildingOfSection(CardCityCentreSections section) { return valueAt(kBuildings, section, Empty); }

int getDonationReduction(const Shard& shard, buildingTypes type)
{
    const int index = indexIn(kBuildings, type);
    if (index < 0) return 0;
    const auto section = CardCityCentreSections(index);
    const double percent = getCityInPlayCardEffect(shard, section);  // 1 without a card: a small reduction for all
    return int(percent);
}

// A stronger card takes position 0 and replaces the running one, while the waiting cards stay.
// With level 3 running, level 4 goes to the front and another level 3 to the back. If the queue is
// full, the result is kQueueLength, which canQueueCityCard refuses.
int positionInQueue(const Shard& shard, const CardDefinitionData& card)
{
    const CardDefinitionData* running = getRunningCityCard(shard, sectionOf(card));
    const bool takesEffect = !running || card.effectLevel > running->effectLevel;
    return takesEffect ? 0 : int(getCityInPlayCards(shard, sectionOf(card)).size());
}

bool isForAll(const Shard& shard, const CardDefinitionData& card)
{
    return card.cityCentreCard || (card.affectsShards && ShardIdentifier::isResourceShard(shard.ShardID));
}

bool canQueueCityCard(const Shard& shard, Cards card)
{
    // An unknown card, one that isn't for the whole city, and one without a free position are all
    // refused here, so queueCityCard can use the definition without a test.
    const CardDefinitionData* definition = getCardDefinition(card);
    return definition && isForAll(shard, *definition) &&
           entryOf(shard, sectionOf(*definition), positionInQueue(shard, *definition));
}

bool queueCityCard(Shard& shard, Cards card, PlayerID player)
{
    if (!canQueueCityCard(shard, card)) return false;
    const CardDefinitionData* definition = getCardDefinition(card);
    const CardCityCentreSections section = sectionOf(*definition);
    // Must be found before the card is written, as it depends on what is running.
    const int position = positionInQueue(shard, *definition);
    const bool startsNow = position == 0;
    CityInPlayCard played{.cardType = card, .playerID = player};
    // Only a card that starts now gets its end here; a waiting one gets it in
    // updateCityInPlayCards.
    if (startsNow) played.endTick = shard.gameTick() + definition->durationSecs * 1s / 1ms;
    setCityInPlayCard(shard, section, position, played);
    return true;
}

std::vector<CityInPlayCard> updateCityInPlayCards(Shard& shard)
{
    std::vector<CityInPlayCard> ended;
    const int64_t now = shard.gameTick();
    for (const CardCityCentreSections section : allCardSections()) {
        std::vector<CityInPlayCard> queue = getCityInPlayCards(shard, section);
        // A card still runs in the tick in which it ends, and goes in the first call after that.
        // Each call ends at most one card per section.
        if (queue.empty() || queue.front().endTick >= now) continue;
        ended.push_back(queue.front());
        queue.erase(queue.begin());
        if (!queue.empty())
            if (const CardDefinitionData* nextCard = getCardDefinition(queue.front().cardType))
                queue.front().endTick = now + nextCard->durationSecs * 1s / 1ms;
        // Writes the whole queue back, including the empty rest. After A has left the queue A, B,
        // the card B stands at position 0, and without clearing position 1 it would run a second
        // time.
        for (int position = 0; position < kQueueLength; ++position)
            setCityInPlayCard(shard, section, position,
                              position < int(queue.size()) ? std::optional(queue[position]) : std::nullopt);
    }
    return ended;
}

Bytes getCityCardsAsByteArray(const Shard& shard)
{
    Bytes data;
    for (int i = 0; i < ShardVariables::VAR_CityCardsCount; ++i)
        append(data, shard.variables().VAR_CityCards(i)->getAsByteArray());
    return data;
}

void setCityCardsFromByteArray(Shard& shard, std::span<const uint8_t> data)
{
    constexpr size_t kSize = CityCardEntry::kRecordSize;
    // Data of any other length is ignored as a whole, so the cards are never replaced in part. The
    // records follow the order in which getCityCardsAsByteArray writes them.
    if (data.size() != kSize * ShardVariables::VAR_CityCardsCount) return;
    for (int i = 0; i < ShardVariables::VAR_CityCardsCount; ++i)
        shard.variables().VAR_CityCards(i)->setFromByteArray(data.subspan(size_t(i) * kSize, kSize));
}

std::vector<ShardInPlayCard> suburbCardsInPlay(const ShardResources& slot, int64_t gameTick)
{
    return allWhere(getShardInPlayCards(slot),
                    [&](const ShardInPlayCard& played) { return played.isInPlay(gameTick); });
}

std::vector<Cards> getCardsInPlay(const Shard& shard, PlayerID player)
{
    std::vector<Cards> cards;
    const auto slot = shard.getPlayerSlot(player);
    // A player without a slot in this city has no cards in play here.
    if (!slot) return cards;
    for (const ShardInPlayCard& card : suburbCardsInPlay(*slot, shard.gameTick()))
        if (card.cardType != Cards::None) cards.push_back(card.cardType);
    return cards;
}

std::vector<Cards> getCardsInPlay(const Shard& shard, int64_t userID)
{
    return getCardsInPlay(shard, shard.findPlayer(userID));
}

float getBuildingConstructionCardSpeedDivider(const Shard& shard, PlayerID player)
{
    return getBuildingConstructionCardSpeedDivider(getCardsInPlay(shard, player));
}

// The first card with this effect decides, and further ones don't add to it. Without one the
// divider is 1, which leaves the building time as it is.
float getBuildingConstructionCardSpeedDivider(std::span<const Cards> cards)
{
    for (const Cards card : cards)
        if (const auto* boost = getCardDefinition(card, CardEffectType::Building_Construction_Speed_Boost))
            return boost->fEffectValue;
    return 1;
}
