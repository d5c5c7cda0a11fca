#pragma once

#include "model/records/Users.h"
#include "model/rules/CardEnums.h"
#include "model/rules/EconomyEnums.h"

#include <random>
#include <span>
#include <vector>

/// What a card does, costs and who may have it.
struct CardDefinitionData {
    Cards cardType = Cards::None;
    bool available = false;      // can be had and played
    bool affectsShards = false;  // played on a city, not on the account
    bool cityCentreCard = false;
    int minimumRank = 0;
    int cardPointCost = 0;
    int iEffectValue = 0;  // multiplier, amount, seconds or percent, by effect type
    float fEffectValue = 0;
    int iEffectValue2 = 0;
    float fEffectValue2 = 0;
    int durationSecs = 0;  // 0 = at once, -1 = until it is used
    int effectLevel = 0;
    int rarity = 0;
    int tier = 0;  // 1 … 8 in packs
    int data = 0;  // section of a city centre card
    CardUniqueGrouping uniqueGrouping = CardUniqueGrouping::SelfUnique;
    Commodities commodity = Commodities::nothing;
    CardEffectType effectType = CardEffectType::Unique_Effect;
    CardEffectType questEffectColumn = CardEffectType::Unique_Effect;
    CardDisplaytype displayType = CardDisplaytype::intValueOnly;
    CardTimeExtensibility timeExtensibility = CardTimeExtensibility::None;
};

constexpr int32_t kPointsForACard = 5;    // paid for one that is given back
constexpr int kMostCardsAtOnce = 10'000;  // cards or packs in one order

using AccountCardList = std::span<const InPlayAccountCard>;
/// Cards in play in a city, by type.
using CardTypeList = std::span<const Cards>;

/// None for a number that no card has.
const CardDefinitionData* getCardDefinition(Cards card);
/// All cards, in the order of their table.
std::span<const CardDefinitionData> getAllCards();

/// Those that still work: not used up, and not at their end.
std::vector<InPlayAccountCard> cardsActive(AccountCardList cards, DateTime now);
/// The first card in play with an effect.
const CardDefinitionData* findCardInPlay(AccountCardList cards, CardEffectType effect);

/// Cards of one commodity multiply one after the other; whole numbers are cut after each.
int applyCardsToProductionRate(Commodities commodity, int rate, CardTypeList cards);
int applyCardsToWarehouseCapacity(Commodities commodity, int cap, CardTypeList cards);
double applyCardsToWarehouseCapacity(Commodities commodity, double cap, CardTypeList cards);
int applyCardsToProductionCapacity(Commodities commodity, int cap, CardTypeList cards);
double applyCardsToProductionCapacity(Commodities commodity, double cap, CardTypeList cards);

/// Goods that a delivery brings to a store that holds `cap`: a share of it, but never less than a fixed amount.
double getDeliveredGoods(const CardDefinitionData& card, double cap);

bool canPlayCardOnPlayerShard(const CardDefinitionData& card);
bool canPlayCardOnResourceShard(const CardDefinitionData& card, int64_t shardID);

/// Seconds until each daily card can be taken again; 0 = now, -1 = its slot was never opened.
std::vector<int> getTimeLeftForFreeCardsInSeconds(std::span<const DateTime> freeCardTimes, DateTime currentTime);

/// A pack of up to five cards, the later ones dearer; -1 = a single card, which premium packs don't have.
std::vector<Cards> getRandomCards(int numToGet, int playerRank, std::mt19937& random);
/// What is in a pack of the shop: five cards. For dearer kinds each is drawn more than once, and the rarest counts.
std::vector<Cards> openPack(CardPacksEnum kind, int playerRank, std::mt19937& random);

// The game doesn't use these yet.

/// The card that raises production or storage of a commodity, or gives it.
const CardDefinitionData* getCommodityCardDefinition(CardEffectType effect, Commodities commodity, int level);
std::vector<Cards> getCardsOfEffectTypeFromCardsList(AccountCardList cards, CardEffectType effect);
std::vector<Cards> getCardsForBarbTown(int64_t shardID);
std::vector<Cards> getRandomPremiumCards(int numToGet, int playerRank, std::mt19937& random);
