/*
 * Pins down the economy rules as plain calculations: prices, limits and travel times of trade,
 * card definitions and draws, command points and the journeys of collectors. The tests pass
 * literal inputs to free functions and compare the results with fixed numbers, so no city or map
 * has to be built and no state passes from one test to another. Several tables hold neighbouring
 * inputs on both sides of a step, so that a boundary moved by one fails. Whoever changes a rule's
 * constants has to change the numbers here, too.
 */
#include "model/rules/Cards.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/Explorers.h"
#include "model/rules/GameSettings.h"
#include "model/rules/PlaceOfType.h"
#include "model/rules/Relocation.h"
#include "model/rules/TradeRules.h"

#include <gmock/gmock.h>

#include <random>
#include <set>

using testing::ElementsAre;

namespace {

TEST(TradeRules, priceGoodsByTheCapitalsStock)
{
    constexpr int kAmountAtCapital = 2000;
    // Only the first entry names std::pair; the element type is deduced from it, and the braces of
    // the second entry follow. The same stock gives a price of 119 for buying and 108 for selling.
    for (const auto& [isPurchase, price] : {std::pair(true, 119), {false, 108}})
        EXPECT_EQ(getResourceTradeCost(Commodities::Wood, 100, isPurchase, kAmountAtCapital, /*feedin=*/false,
                                       /*shouldCeilAndFloor=*/true),
                  price);
    // The factor falls as the stock grows. The neighbours 9 and 10, 199 and 200, 99'999 and
    // 100'000 pin their steps to the exact cargo: the greater number already gets the lower
    // factor.
    const struct {
        int cargoes;  // of one unit each, as the goods are gold
        double factor;
    } bands[] = {{9, 2}, {10, 1.8}, {199, 1.2}, {200, 1.1}, {500, 1}, {1000, 0.9}, {99'999, 0.4}, {100'000, 0.2}};
    for (const auto& [cargoes, factor] : bands)
        EXPECT_DOUBLE_EQ(getTradeCapitalLevelAdjuster(Commodities::Gold, cargoes), factor) << cargoes;
}

TEST(TradeRules, limitGoodsByRank)
{
    EXPECT_EQ(getWharfCapacity(Commodities::Wood, 1), 2000);
    EXPECT_EQ(getWharfCapacity(Commodities::Wood, 60), 0) << "there is no such rank";
    EXPECT_EQ(getColonyCargoLimit(0), 1);
    EXPECT_EQ(getColonyCargoLimit(30), 60);
    EXPECT_EQ(getCargoSizes(Commodities::Medicine), 100);
    EXPECT_FALSE(isCommodityAvailableForRank(Commodities::Cushions, 249));
}

TEST(TradeRules, makeDistantShipmentsDearerAndSlower)
{
    // All places share y = 0, so the distance between two of them is the difference of their x
    // coordinates.
    const auto cityAt = [](int x) { return placeOfType(ShardType::PLAYER_LEVEL_1_MAINLAND, {x, 0}); };
    constexpr int kFarthest = GameSettings::IMPORT_EXPORT_MAX_MAP_DISTANCE;
    constexpr int kProvince = 1;
    constexpr int kOtherProvince = 2;
    EXPECT_EQ(calcImportExportImperialPointCost(cityAt(0), kProvince, cityAt(0), kProvince, kHomeland,
                                                Commodities::Wood, 100),
              2);
    EXPECT_EQ(calcImportExportImperialPointCost(cityAt(0), kProvince, cityAt(kFarthest / 2), kOtherProvince,
                                                kInnerEmpire, Commodities::Gold, 1000),
              1126);
    constexpr int kWithoutDock = 0;
    constexpr int kDockRank = 21;
    EXPECT_EQ(calcImportExportTravelTime(cityAt(0), cityAt(kFarthest), kWithoutDock, {}).milliseconds, 172'800'000);
    const std::vector<InPlayAccountCard> cards{{.cardType = Cards::ImportExport_Speed_Boost_OneShot_Level_1}};
    // Dock and card together cut 172'800'000 ms (48 hours) to a tenth, 4.8 hours.
    EXPECT_EQ(calcImportExportTravelTime(cityAt(0), cityAt(kFarthest), kDockRank, cards).milliseconds, 17'280'000);
    EXPECT_EQ(calcImportExportTravelTime(cityAt(0), cityAt(kFarthest), kDockRank, cards).cardToExpire,
              cards[0].cardType);
}

TEST(Cards, multiplyValuesAndCheckTheirPlace)
{
    // The lookup gives an empty result for a number that isn't a card. The lines below dereference
    // theirs directly because those cards exist.
    EXPECT_FALSE(getCardDefinition(Cards::MAX_CARD_TYPES));
    EXPECT_EQ(getCardDefinition(Cards::CityCentre_SenateHouse_Level_1)->data, 1);
    EXPECT_TRUE(getCardDefinition(Cards::CityCentre_SenateHouse_Level_1)->cityCentreCard);
    EXPECT_EQ(getCommodityCardDefinition(CardEffectType::Production_Rate_Boost, Commodities::Water, 1)->cardType,
              Cards::Water_Production_Rate_Boost_Level_1);
    const Cards marbleBoost = Cards::Marble_Production_Rate_Boost_Level_1;
    const Cards waterBoost = Cards::Water_Production_Rate_Boost_Level_1;
    const Cards cards[] = {marbleBoost, Cards::Marble_Production_Rate_Boost_Level_2, waterBoost};
    EXPECT_EQ(applyCardsToProductionRate(Commodities::Marble, 100, cards), 187);
    const int64_t town = placeOfType(ShardType::RESOURCE_Marble);
    // A production boost needs a resource town, and one of its own commodity: the marble card is
    // refused in a player's city and accepted in the marble town, where the water card is refused.
    EXPECT_FALSE(canPlayCardOnPlayerShard(*getCardDefinition(marbleBoost)));
    EXPECT_TRUE(canPlayCardOnResourceShard(*getCardDefinition(marbleBoost), town));
    EXPECT_FALSE(canPlayCardOnResourceShard(*getCardDefinition(waterBoost), town));
}

TEST(Cards, areDrawnInPacks)
{
    // The fixed seed makes the draws repeatable. All calls share this generator, so adding or
    // moving one changes the cards drawn after it.
    std::mt19937 random(7);
    constexpr int kRank = 1000;
    EXPECT_EQ(getRandomCards(7, kRank, random).size(), 5u) << "a pack has five cards at most";
    EXPECT_EQ(getRandomCards(kSingleCard, kRank, random).size(), 1u);
    EXPECT_THAT(getRandomPremiumCards(kSingleCard, kRank, random), testing::IsEmpty()) << "only come in packs";
    std::set<CardEffectType> premiumEffects;
    for (const Cards card : getRandomPremiumCards(100, kRank, random)) {
        premiumEffects.insert(getCardDefinition(card)->effectType);
        EXPECT_GE(getCardDefinition(card)->tier, 4);
    }
    // The set is sorted by enumerator, so the expected order is that of CardEffectType, not that
    // of drawing.
    EXPECT_THAT(premiumEffects, ElementsAre(CardEffectType::Research_Queue, CardEffectType::Building_Build_Teams));
}

TEST(Cards, canBeTakenAgainAfterSomeHours)
{
    const DateTime lastClaim = DateTime::fromUnixSeconds(1'700'000'000);
    const DateTime claims[] = {{}, lastClaim, lastClaim};  // the first slot hasn't been opened
    // The waits are 8 and 6 hours. After 8 hours the last slot is 2 hours overdue, yet it reports
    // 0, because -1 is reserved for the unopened slot.
    EXPECT_THAT(getTimeLeftForFreeCardsInSeconds(claims, lastClaim), ElementsAre(-1, 28'800, 21'600));
    EXPECT_THAT(getTimeLeftForFreeCardsInSeconds(claims, lastClaim + 8h), ElementsAre(-1, 0, 0));
}

TEST(CommandPoints, dependOnCollectedCargoes)
{
    // Here the smaller neighbour closes its band: 3 cargoes still give 5 points and 4 give 10,
    // just as 500 give 35 and 501 give 40.
    const struct {
        int cargoes;
        int points;
    } cases[] = {{0, 0}, {3, 5}, {4, 10}, {500, 35}, {501, 40}, {20'000, 100}};
    for (const auto& [cargoes, points] : cases)
        EXPECT_EQ(getCommandPointsFromCollectionCargoes(cargoes), points) << cargoes;
    EXPECT_EQ(getFireCPCosts(0, 50), 25) << "half the price of the smallest fire";
    // Dividing two durations gives a plain count, here 360'000'000'000 milliseconds, which is too
    // large for 32 bits.
    EXPECT_EQ(getFireRankUpTime(10), 100'000h / 1ms) << "the largest fire practically stops growing";
}

TEST(Collectors, travelForALongerTimeToDistantPlaces)
{
    constexpr double kFar = 100;  // map units
    constexpr double kNear = 0;
    constexpr int64_t kTarget = 12;  // any place except a newcomers' village
    constexpr int kNoResearch = 0;
    constexpr int kFirstEpoch = 1;
    EXPECT_EQ(CalcExplorerDistanceInSeconds(kFar, kTarget, kNoResearch, {}, kFirstEpoch), 24'000);
    // Even a distance of zero takes one second.
    EXPECT_EQ(CalcExplorerDistanceInSeconds(kNear, kTarget, kNoResearch, {}, kFirstEpoch), 1);
}

}
