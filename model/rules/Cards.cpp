/*
 * Turns the rows of the card table into definitions and works out what cards do to rates,
 * capacities and stores, when daily cards return and what a pack holds. The overloads of
 * getCardDefinition() add checks for effect and expiry, so callers need only test for nullptr.
 * Rates and capacities go through applyCards(). For packs, drawCards() sorts the permitted cards
 * by tier, and drawPack() then draws a tier and a card for each place. The caller's generator is
 * handed down to these draws and advances with them.
 */
#include "model/rules/Cards.h"

#include "base/Find.h"
#include "model/rules/RuleTables.h"
#include "model/rules/Services.h"
#include "model/rules/ShardIdentifier.h"

#include <cmath>

namespace {

RULE_ROW(CardRow, (Cards, card), (bool, available), (int, minimumRank), (int, cardPoints), (float, effect),
         (float, effect2), (int, durationSeconds), (std::string, playedOn),  // account, city or city_centre
         (int, level), (Commodities, commodity), (CardEffectType, effectType), (CardUniqueGrouping, grouping),
         (CardEffectType, questEffect), (CardDisplaytype, display), (CardTimeExtensibility, timeExtension), (int, tier),
         (int, data), (int, rarity), (bool, premium))
const RuleTable<CardRow> kCardRows("cards");

/// The chances of each tier at one place of a pack. The places are named after their pack: "random_1", "random_2" …
RULE_ROW(PackPlace, (std::string, place), (double, tier1Percent), (double, tier2Percent), (double, tier3Percent),
         (double, tier4Percent), (double, tier5Percent), (double, tier6Percent), (double, tier7Percent),
         (double, tier8Percent))
const RuleTable<PackPlace> kPackPlaces("card-packs");

const RuleList freeCardResetsInHours("freeCardResetsInHours");

// A card that isn't available costs 0 points, whatever its row says. Of the two place flags,
// "city" sets only `affectsShards`, "city_centre" sets both. The integer effects lose their
// fraction: 1.25 becomes 1 in `iEffectValue` and stays 1.25 in `fEffectValue`.
CardDefinitionData definitionOf(const CardRow& row)
{
    return {
        .cardType = row.card,
        .available = row.available,
        .affectsShards = row.playedOn != "account",
        .cityCentreCard = row.playedOn == "city_centre",
        .minimumRank = row.minimumRank,
        .cardPointCost = row.available ? row.cardPoints : 0,
        .iEffectValue = int(row.effect),
        .fEffectValue = row.effect,
        .iEffectValue2 = int(row.effect2),
        .fEffectValue2 = row.effect2,
        .durationSecs = row.durationSeconds,
        .effectLevel = row.level,
        .rarity = row.rarity,
        .tier = row.tier,
        .data = row.data,
        .uniqueGrouping = row.grouping,
        .commodity = row.commodity,
        .effectType = row.effectType,
        .questEffectColumn = row.questEffect,
        .displayType = row.display,
        .timeExtensibility = row.timeExtension,
    };
}

/// Multiplies a value by the `factor` of each card that has this effect on the commodity.
template <class Number>
Number applyCards(Number value, CardEffectType effect, Commodities commodity, CardTypeList cards,
                  float CardDefinitionData::*factor)
{
    // The result returns to Number after each card. An int of 3 with two cards of 1.5 becomes 4,
    // then 6; a double becomes 6.75. A card type that is listed twice counts twice.
    for (const Cards card : cards)
        if (const auto* definition = getCardDefinition(card, effect); definition && definition->commodity == commodity)
            value = Number(double(value) * definition->*factor);
    return value;
}

/// Draws a tier by the chances that a place in a pack gives to each.
int drawTier(const PackPlace& place, std::mt19937& random)
{
    constexpr int kHundredthsPerPercent = 100;
    const double percents[] = {place.tier1Percent, place.tier2Percent, place.tier3Percent, place.tier4Percent,
                               place.tier5Percent, place.tier6Percent, place.tier7Percent, place.tier8Percent};
    // The roll is a whole number from 0 to 9999. With 60 % for tier 1 and 30 % for tier 2, rolls
    // up to 5999 give tier 1 and those from 6000 to 8999 give tier 2.
    const int roll = int(random() % (100 * kHundredthsPerPercent));
    int sumOfChances = 0;
    for (int i = 0; i < kNumCardTiers; ++i) {
        // Rounded, not truncated, because a product can lie just below the whole number: 0.29 *
        // 100 is slightly less than 29 in a double.
        sumOfChances += int(std::lround(percents[i] * kHundredthsPerPercent));
        if (sumOfChances > roll) return i + 1;
    }
    // Reached if the chances add up to less than 100 %; the rest falls to tier 1.
    return 1;
}

/// Draws one card for each place of the pack, but at most `numToGet`. `tiers` lists the cards by tier, from 1 on.
std::vector<Cards> drawPack(const std::vector<Cards> (&tiers)[kNumCardTiers + 1], std::string_view pack, int numToGet,
                            std::mt19937& random)
{
    std::vector<Cards> drawn;
    int numPlaces = 0;
    for (const PackPlace& row : kPackPlaces.rows()) {
        // `pack` is a prefix, so "random" finds "random_1", "random_2" and so on, in table order.
        // No pack's name may begin with the name of another, or their places would mix.
        if (!row.place.starts_with(pack)) continue;
        if (numPlaces >= numToGet) break;
        ++numPlaces;

        // A tier without cards passes the draw down to the nearest lower one that has some. If
        // tier 1 is empty too, the place yields nothing, though it has been counted, and the pack
        // comes out smaller.
        int tier = drawTier(row, random);
        while (tier > 1 && tiers[tier].empty()) --tier;
        if (!tiers[tier].empty()) drawn.push_back(tiers[tier][random() % tiers[tier].size()]);
    }
    return drawn;
}

/// Returns whether the effect is one on legions, forts or battles.
bool isMilitary(CardEffectType effect)
{
    using enum CardEffectType;
    // The first test depends on the order of the enum: an effect inserted between these two
    // becomes military.
    return isBetween(effect, Battle_Rewards_Boost_Triumph_Noted, Fort_Build_Completion_Boost) ||
           getResearchOfFortCard(effect) != Researches::NONE;
}

enum class CardChoice { All, Premium, Military };

bool includes(CardChoice choice, const CardRow& row)
{
    switch (choice) {
    case CardChoice::All: return true;
    case CardChoice::Premium: return row.premium;
    case CardChoice::Military: return isMilitary(row.effectType);
    }
    // Needed because an enum variable can hold a number that has no case.
    return false;
}

std::vector<Cards> drawCards(std::string_view pack, CardChoice choice, int numToGet, int playerRank,
                             std::mt19937& random)
{
    // Index 0 stays empty, so that a tier is its own index.
    std::vector<Cards> tiers[kNumCardTiers + 1];
    for (const CardRow& row : kCardRows.rows()) {
        // The tier check also protects the array: a tier above kNumCardTiers would index past its
        // end.
        const bool isInPacks = row.available && row.tier >= 1 && row.tier <= kNumCardTiers;
        if (isInPacks && row.minimumRank <= playerRank && includes(choice, row)) tiers[row.tier].push_back(row.card);
    }
    return drawPack(tiers, pack, numToGet, random);
}

}

std::span<const CardDefinitionData> getAllCards()
{
    // Built at the first call and kept until the program ends, so pointers to definitions may be
    // stored.
    static const std::vector<CardDefinitionData> kAll = partOfEach(kCardRows.rows(), definitionOf);
    return kAll;
}

const CardDefinitionData* getCardDefinition(Cards card)
{
    const CardRow* row = kCardRows.find(card);
    // The row's distance from the start of the table is its index: the third row, at distance 2,
    // belongs to getAllCards()[2].
    return row ? &getAllCards()[row - kCardRows.rows().data()] : nullptr;  // both lists have the same order
}

const CardDefinitionData* getCardDefinition(Cards card, CardEffectType effect)
{
    const CardDefinitionData* definition = getCardDefinition(card);
    return definition && definition->effectType == effect ? definition : nullptr;
}

const CardDefinitionData* getCardDefinition(const InPlayAccountCard& card)
{
    // Only the flag counts here, not `endTime`.
    return card.expired ? nullptr : getCardDefinition(card.cardType);
}

const CardDefinitionData* getCardDefinition(const InPlayAccountCard& card, CardEffectType effect)
{
    return card.expired ? nullptr : getCardDefinition(card.cardType, effect);
}

std::vector<InPlayAccountCard> cardsActive(AccountCardList cards, DateTime now)
{
    // A card that ends exactly at `now` is already over, as in isExpired().
    return allWhere(cards, [now](const InPlayAccountCard& card) { return !card.expired && card.endTime > now; });
}

Researches getResearchOfFortCard(CardEffectType effect)
{
    using enum CardEffectType;
    // isMilitary() relies on NONE for other effects, so a new case here also admits its cards to
    // military packs.
    switch (effect) {
    case Fort_Tower_Fire_Speed_Boost: return Researches::Fortification_Towers;
    case Fort_Spike_Trap_Damage_Boost: return Researches::Fortification_Stake_Traps;
    case Fort_Fire_Trap_Damage_Boost: return Researches::Fortification_Firepots;
    case Fort_Scorpian_Damage_Boost: return Researches::Fortification_Scorpio;
    case Fort_Onager_Fire_Rate_Boost: return Researches::Fortification_Onager;
    case Fort_Balista_Fire_Rate_Boost: return Researches::Fortification_Ballista;
    case Fort_Fire_Tower_Damage_Boost: return Researches::Fortification_FireTowers;
    default: return Researches::NONE;
    }
}

const CardDefinitionData* findCardInPlay(AccountCardList cards, CardEffectType effect)
{
    // If several cards have the effect, the order of the list decides; their values aren't added
    // up.
    for (const InPlayAccountCard& card : cards)
        if (const auto* definition = getCardDefinition(card, effect)) return definition;
    return nullptr;
}

int applyCardsToProductionRate(Commodities commodity, int rate, CardTypeList cards)
{
    return applyCards(rate, CardEffectType::Production_Rate_Boost, commodity, cards, &CardDefinitionData::fEffectValue);
}

double getProductionRateWithCards(Commodities commodity, int rate, CardTypeList cards)
{
    // A rate of 10 with a card of 1.25 gives 12, which is a gain and is returned. A rate of 2
    // would stay 2, so the exact 2.5 is returned. Without cards, the second way gives the plain
    // rate.
    const int truncated = applyCardsToProductionRate(commodity, rate, cards);
    if (truncated > rate) return truncated;
    // Truncation may have removed the effect of the cards, so the exact rate counts.
    return applyCards(double(rate), CardEffectType::Production_Rate_Boost, commodity, cards,
                      &CardDefinitionData::fEffectValue);
}

int applyCardsToWarehouseCapacity(Commodities commodity, int cap, CardTypeList cards)
{
    return applyCards(cap, CardEffectType::Warehouse_Capacity_Boost, commodity, cards,
                      &CardDefinitionData::fEffectValue);
}

double applyCardsToWarehouseCapacity(Commodities commodity, double cap, CardTypeList cards)
{
    return applyCards(cap, CardEffectType::Warehouse_Capacity_Boost, commodity, cards,
                      &CardDefinitionData::fEffectValue);
}

// Cards that speed up producers also enlarge their storage, by their second value.

int applyCardsToProductionCapacity(Commodities commodity, int cap, CardTypeList cards)
{
    return applyCards(cap, CardEffectType::Production_Rate_Boost, commodity, cards, &CardDefinitionData::fEffectValue2);
}

double applyCardsToProductionCapacity(Commodities commodity, double cap, CardTypeList cards)
{
    return applyCards(cap, CardEffectType::Production_Rate_Boost, commodity, cards, &CardDefinitionData::fEffectValue2);
}

double getDeliveredGoods(const CardDefinitionData& card, double cap)
{
    // The second value is a percentage. A card with 500 and 10 brings 500 to a store of 3000, but
    // 800 to one of 8000. The space left in the store isn't considered.
    return std::max(double(card.iEffectValue), card.iEffectValue2 / 100.0 * cap);
}

bool canPlayCardOnPlayerShard(const CardDefinitionData& card)
{
    return card.effectType != CardEffectType::Production_Rate_Boost || !IsBarbShardOnlyCommodity(card.commodity);
}

bool canPlayCardOnResourceShard(const CardDefinitionData& card, int64_t shardID)
{
    // The shard's ID itself tells its commodity. `affectsShards` isn't tested here;
    // getCardsForBarbTown() does that on its own.
    return card.effectType == CardEffectType::Production_Rate_Boost &&
           card.commodity == ShardIdentifier::getCommodityFromShardID(shardID);
}

int getHoursBetweenDailyCards(int slot) { return int(freeCardResetsInHours[slot]); }

std::vector<int> getTimeLeftForFreeCardsInSeconds(std::span<const DateTime> freeCardTimes, DateTime currentTime)
{
    std::vector<int> secondsLeft;
    for (int slot = 0; slot < int(freeCardTimes.size()); ++slot) {
        const DateTime lastClaim = freeCardTimes[slot];
        // Closed slots have to be sorted out before the hours are added, since nothing can be
        // added to the maximum time.
        if (lastClaim < kNoDailyCardYet || lastClaim == DateTime::maximum()) {
            secondsLeft.push_back(-1);
            continue;
        }
        const DateTime nextClaim = lastClaim + getHoursBetweenDailyCards(slot) * 1h;
        // With 8 hours between cards and a claim 3 hours ago, 18000 seconds are left. For a slot
        // at kNoDailyCardYet the next claim is long past, and the negative rest becomes 0.
        secondsLeft.push_back(int(std::max<int64_t>(0, (nextClaim - currentTime) / 1s)));
    }
    return secondsLeft;
}

std::vector<Cards> getRandomCards(int numToGet, int playerRank, std::mt19937& random)
{
    // kSingleCard has to be caught here: as a number of cards, -1 would end drawPack() before the
    // first place.
    return numToGet == kSingleCard ? drawCards("single", CardChoice::All, 1, playerRank, random)
                                   : drawCards("random", CardChoice::All, numToGet, playerRank, random);
}

std::vector<Cards> openPack(CardPacksEnum kind, int playerRank, std::mt19937& random)
{
    using enum CardPacksEnum;
    constexpr int kCardsInPack = 5;
    const bool isPremium = kind == Premium || kind == SuperPremium;
    // The choice limits which cards can come, the pack's name sets the chances. Military packs
    // therefore draw from military cards with the chances of "random".
    CardChoice choice = isPremium ? CardChoice::Premium : CardChoice::All;
    if (kind == Military) choice = CardChoice::Military;
    int numDraws = 1;
    if (kind == SuperRandom || kind == SuperPremium) numDraws = 2;
    if (kind == UltimateRandom) numDraws = 4;
    // Needs no check for nullptr, as drawn cards come from the table.
    const auto tierOf = [](Cards card) { return getCardDefinition(card)->tier; };
    std::vector<Cards> best;
    for (int i = 0; i < numDraws; ++i) {
        const std::vector<Cards> drawn =
            drawCards(isPremium ? "premium" : "random", choice, kCardsInPack, playerRank, random);
        if (best.empty()) best = drawn;
        // Compares place by place: tiers 1, 3, 2 and then 2, 1, 5 leave 2, 3, 5. On a tie the
        // earlier card stays. Draws can differ in length if low tiers are empty, hence the smaller
        // size.
        for (size_t place = 0; place < std::min(best.size(), drawn.size()); ++place)
            if (tierOf(drawn[place]) > tierOf(best[place])) best[place] = drawn[place];
    }
    return best;
}

std::vector<std::pair<CardPacksEnum, int>> getPacksForName(bool wasGuest)
{
    using enum CardPacksEnum;
    // Both ways give five packs: five of one kind, or one each of five kinds for former guests.
    if (!wasGuest) return {{Random, 5}};
    return {{Random, 1}, {Premium, 1}, {SuperRandom, 1}, {UltimateRandom, 1}, {Military, 1}};
}

// Unused part of the agreed interface:

std::vector<Cards> getCardsOfEffectTypeFromCardsList(AccountCardList cards, CardEffectType effect)
{
    std::vector<Cards> types;
    // A type that is in play twice is listed twice.
    for (const InPlayAccountCard& card : cards)
        if (getCardDefinition(card, effect)) types.push_back(card.cardType);
    return types;
}

const CardDefinitionData* getCommodityCardDefinition(CardEffectType effect, Commodities commodity, int level)
{
    using enum CardEffectType;
    if (effect != Production_Rate_Boost && effect != Warehouse_Capacity_Boost && effect != Instant_Commodities)
        return nullptr;
    // The first match in table order wins; available or not makes no difference.
    return findWhere(getAllCards(), [&](const CardDefinitionData& card) {
        return card.effectType == effect && card.commodity == commodity && card.effectLevel == level;
    });
}

std::vector<Cards> getCardsForBarbTown(int64_t shardID)
{
    std::vector<Cards> cards;
    for (const CardDefinitionData& card : getAllCards())
        if (card.affectsShards && canPlayCardOnResourceShard(card, shardID)) cards.push_back(card.cardType);
    return cards;
}

std::vector<Cards> getRandomPremiumCards(int numToGet, int playerRank, std::mt19937& random)
{
    // Gives no more cards than the table has "premium" places, and none for kSingleCard, which has
    // no special meaning here.
    return drawCards("premium", CardChoice::Premium, numToGet, playerRank, random);
}
