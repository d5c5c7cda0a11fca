#pragma once

#include "model/rules/CardEnums.h"
#include "model/shard/Shard.h"

#include <span>
#include <vector>

// Cards that work for a whole city. Each building of the centre has a queue of five: the first card runs, the others
// wait behind it without a gap. A town has the first queue for itself.

struct CityInPlayCard {
    int64_t endTick = 0;  // of the card that runs
    Cards cardType = Cards::None;
    PlayerID playerID = PlayerID::Nobody;
    PlayerID previousPlayerID = PlayerID(99);
};

/// None for an empty place.
std::optional<CityInPlayCard> getCityInPlayCard(const Shard& shard, CardCityCentreSections section, int place);
/// No card empties the place.
void setCityInPlayCard(Shard& shard, CardCityCentreSections section, int place,
                       const std::optional<CityInPlayCard>& card);
/// The queue of a section.
std::vector<CityInPlayCard> getCityInPlayCards(const Shard& shard, CardCityCentreSections section);
/// What the running card does; 1 without one.
double getCityInPlayCardEffect(const Shard& shard, CardCityCentreSections section);
/// How many percent less a building of the centre asks for now; 0 for all others.
int getDonationReduction(const Shard& shard, buildingTypes type);
/// A player puts a card into its queue. One of a higher level takes the place of the card that runs. False when the
/// queue is full, or the card is for no building of the centre.
bool canQueueCityCard(const Shard& shard, Cards card);
[[nodiscard]] bool queueCityCard(Shard& shard, Cards card, PlayerID player);
/// Starts the next card of each queue whose running one has ended.
std::vector<CityInPlayCard> updateCityInPlayCards(Shard& shard);

/// All queues, as the reply to a played card carries them.
Bytes getCityCardsAsByteArray(const Shard& shard);
/// Data of another length changes nothing.
void setCityCardsFromByteArray(Shard& shard, std::span<const uint8_t> data);

/// Cards that a player has in play in his city, without those that have ended.
std::vector<Cards> getCardsInPlay(const Shard& shard, PlayerID player);
/// The same by the player's user id; none where he doesn't live.
std::vector<Cards> cardsInPlay(const Shard& shard, int64_t userID);
/// What construction times are divided by.
float getBuildingConstructionCardSpeedDivider(const Shard& shard, PlayerID player);
float getBuildingConstructionCardSpeedDivider(std::span<const Cards> cards);
