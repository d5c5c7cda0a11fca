#pragma once

#include "model/rules/CardEnums.h"
#include "model/rules/Cards.h"
#include "model/shard/PlayerSlots.h"
#include "model/shard/Shard.h"

#include <span>
#include <vector>

// Cards that affect a whole city. Each building of the centre is a section with a queue of five cards: the first is in
// effect, the others follow without a gap. Towns only use the queue of the first section.

inline auto allCardSections()
{
    using enum CardCityCentreSections;
    return allBetween(CityCentre_Hospital, CityCentre_Coliseum);
}

struct CityInPlayCard {
    int64_t endTick = 0;  // 0 while the card waits in the queue
    Cards cardType = Cards::None;
    PlayerID playerID = PlayerID::Nobody;
    PlayerID previousPlayerID{99};  // not used; 99 = none
};

constexpr int kInEffect = 0;  // the first position of a section's queue, whose card works now
/// Returns nothing for an empty position in the queue.
std::optional<CityInPlayCard> getCityInPlayCard(const Shard& shard, CardCityCentreSections section,
                                                int position = kInEffect);
/// Passing no card empties the position.
void setCityInPlayCard(Shard& shard, CardCityCentreSections section, int position,
                       const std::optional<CityInPlayCard>& card);
/// The section whose queue a card joins. For the cards of towns `data` is 0, the first section.
inline CardCityCentreSections sectionOf(const CardDefinitionData& card) { return CardCityCentreSections(card.data); }
/// Returns the queue of a section.
std::vector<CityInPlayCard> getCityInPlayCards(const Shard& shard, CardCityCentreSections section);
/// Returns when the card at this position ends. The cards that wait follow each other.
int64_t endOfCityCard(const Shard& shard, CardCityCentreSections section, int position);
/// Returns the first card in the queue, which is in effect, or nullptr.
const CardDefinitionData* getRunningCityCard(const Shard& shard, CardCityCentreSections section);
/// The effect of this card; 1 without a card.
double getCityInPlayCardEffect(const Shard& shard, CardCityCentreSections section);
/// The building of the centre that the section's cards are for.
buildingTypes getBuildingOfSection(CardCityCentreSections section);
/// The percentage by which the donations for a building of the centre are reduced. Even without a card it is 1, a small
/// reduction for all. Other buildings have 0.
int getDonationReduction(const Shard& shard, buildingTypes type);
/// Returns whether the card affects everyone, as in a town or for a building of the city centre.
bool isForAll(const Shard& shard, const CardDefinitionData& card);
/// Returns the position of a new card in its queue: 0 if it replaces the card in effect, otherwise the end.
int positionInQueue(const Shard& shard, const CardDefinitionData& card);
/// Returns false if the card's queue is full, or if the card isn't for all.
bool canQueueCityCard(const Shard& shard, Cards card);
/// Puts a player's card into its queue. A card of a higher level replaces the one in effect. Returns false if the card
/// can't be queued.
[[nodiscard]] bool queueCityCard(Shard& shard, Cards card, PlayerID player);
/// Removes expired cards and starts the next one of their queues. Returns the expired cards.
std::vector<CityInPlayCard> updateCityInPlayCards(Shard& shard);

/// All queues in the form in which the reply to a played card carries them.
Bytes getCityCardsAsByteArray(const Shard& shard);
/// Data of another length is ignored.
void setCityCardsFromByteArray(Shard& shard, std::span<const uint8_t> data);

/// The cards that a player has in play in a city, without expired ones.
std::vector<ShardInPlayCard> suburbCardsInPlay(const ShardResources& slot, int64_t gameTick);
std::vector<Cards> getCardsInPlay(const Shard& shard, PlayerID player);
/// The same by user ID; empty if the user doesn't live in this city.
std::vector<Cards> getCardsInPlay(const Shard& shard, int64_t userID);
/// The divisor for construction times.
float getBuildingConstructionCardSpeedDivider(const Shard& shard, PlayerID player);
float getBuildingConstructionCardSpeedDivider(std::span<const Cards> cards);
