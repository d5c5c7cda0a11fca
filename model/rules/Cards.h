#pragma once

#include "model/records/Users.h"
#include "model/rules/CardEnums.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/ResearchEnums.h"

#include <random>
#include <span>
#include <utility>
#include <vector>

/// The effect, price and requirements of a card.
struct CardDefinitionData {
    Cards cardType = Cards::None;
    bool available = false;       // can be obtained and played
    bool affectsShards = false;   // played on a city or its centre, not on the account
    bool cityCentreCard = false;  // played on a city centre
    int minimumRank = 0;
    int cardPointCost = 0;
    int iEffectValue = 0;    // multiplier, amount, seconds or percent, by effect type
    float fEffectValue = 0;  // the same with its fraction
    int iEffectValue2 = 0;   // some effects have a second value
    float fEffectValue2 = 0;
    int durationSecs = 0;  // 0 = at once, -1 = until it is used
    int effectLevel = 0;
    int rarity = 0;
    int tier = 0;  // 1 … kNumCardTiers in packs
    int data = 0;  // city centre cards: their CardCityCentreSections
    CardUniqueGrouping uniqueGrouping = CardUniqueGrouping::SelfUnique;
    Commodities commodity = Commodities::nothing;
    CardEffectType effectType = CardEffectType::Unique_Effect;
    // What quests ask for: the effect together with its goods, such as Wool_Instant_Commodity
    CardEffectType questEffectColumn = CardEffectType::Unique_Effect;
    CardDisplaytype displayType = CardDisplaytype::intValueOnly;
    CardTimeExtensibility timeExtensibility = CardTimeExtensibility::None;
};

constexpr auto kLongestCard = 365 * 24h;  // no card works longer
/// Returns whether a card in play waits for its use. Such a card has an end in the far future.
constexpr bool waitsForUse(DateTime::Duration timeLeft) { return timeLeft >= kLongestCard; }

constexpr int32_t kPointsForACard = 5;   // refund for a returned card
constexpr int kMaxCardsAtOnce = 10'000;  // cards or packs in one order
constexpr int kNumCardTiers = 8;

/// Cards in play in a city, by type. A view, for parameters only: functions that return cards return a std::vector.
using CardTypeList = std::span<const Cards>;

/// Returns nullptr for a number that no card has.
const CardDefinitionData* getCardDefinition(Cards card);
/// Also returns nullptr for a card that has another effect.
const CardDefinitionData* getCardDefinition(Cards card, CardEffectType effect);
/// These also return nullptr for a card that has expired, and has no effect any more.
const CardDefinitionData* getCardDefinition(const InPlayAccountCard& card);
const CardDefinitionData* getCardDefinition(const InPlayAccountCard& card, CardEffectType effect);
/// Returns all cards in the order of their table.
std::span<const CardDefinitionData> getAllCards();

/// Returns the cards that are neither used up nor expired, for what the player sees. Most rules look at `expired`,
/// which a client sets ten seconds late, so that the server ends a card first.
std::vector<InPlayAccountCard> cardsActive(AccountCardList cards, DateTime now);
/// Returns the first card in play with an effect, or nullptr.
const CardDefinitionData* findCardInPlay(AccountCardList cards, CardEffectType effect);

// The next functions multiply a rate or capacity by the factors of the cards in play for this commodity, one after the
// other. Integers are truncated after each card.

int applyCardsToProductionRate(Commodities commodity, int rate, CardTypeList cards);
/// Like applyCardsToProductionRate(), but exact if truncation would cancel the cards' effect, as for slow producers.
double getProductionRateWithCards(Commodities commodity, int rate, CardTypeList cards);
int applyCardsToWarehouseCapacity(Commodities commodity, int cap, CardTypeList cards);
double applyCardsToWarehouseCapacity(Commodities commodity, double cap, CardTypeList cards);
int applyCardsToProductionCapacity(Commodities commodity, int cap, CardTypeList cards);
double applyCardsToProductionCapacity(Commodities commodity, double cap, CardTypeList cards);

/// The amount that a delivery card adds to a store with the capacity `cap`: a share of it, but at least a fixed amount.
double getDeliveredGoods(const CardDefinitionData& card, double cap);

/// The research that opens the weapon or trap of a card for the defence of forts; NONE for other cards.
Researches getResearchOfFortCard(CardEffectType effect);

bool canPlayCardOnPlayerShard(const CardDefinitionData& card);
bool canPlayCardOnResourceShard(const CardDefinitionData& card, int64_t shardID);

// Slots for daily cards ("free cards" in names) count from 0. The first two are free, the player buys the others.
constexpr int kNumDailySlots = 5;
constexpr int getNumDailyCards(int slot) { return slot == kNumDailySlots - 1 ? 2 : 1; }
int getHoursBetweenDailyCards(int slot);
/// When the last daily card was taken from an open slot that has given none yet. Earlier times mean a closed slot.
constexpr DateTime kNoDailyCardYet = DateTime::fromUnixSeconds(0) + 365 * 24h;
/// The seconds until each daily card can be taken again; 0 = now, -1 = the player hasn't opened its slot.
std::vector<int> getTimeLeftForFreeCardsInSeconds(std::span<const DateTime> freeCardTimes, DateTime currentTime);

constexpr int kSingleCard = -1;  // in place of a pack's size
/// Draws a pack of up to five cards; the later ones have better chances of high tiers. kSingleCard has chances of its
/// own.
std::vector<Cards> getRandomCards(int numToGet, int playerRank, std::mt19937& random);
/// Draws the five cards of a pack from the shop. Dearer packs draw each card several times and keep the one of the
/// highest tier.
std::vector<Cards> openPack(CardPacksEnum kind, int playerRank, std::mt19937& random);
/// Returns the packs that a player gets for choosing a name, and the number of each. Former guests get other ones.
std::vector<std::pair<CardPacksEnum, int>> getPacksForName(bool wasGuest);

// Unused part of the agreed interface:

/// Returns all cards in play with an effect.
std::vector<Cards> getCardsOfEffectTypeFromCardsList(AccountCardList cards, CardEffectType effect);
/// The card that raises production or storage of a commodity, or gives it.
const CardDefinitionData* getCommodityCardDefinition(CardEffectType effect, Commodities commodity, int level);
std::vector<Cards> getCardsForBarbTown(int64_t shardID);
std::vector<Cards> getRandomPremiumCards(int numToGet, int playerRank, std::mt19937& random);
