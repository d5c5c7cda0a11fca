#include "model/rules/AllianceVotes.h"
#include "model/rules/Cards.h"
#include "model/rules/CityAttackRules.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/Explorers.h"
#include "model/rules/Formations.h"
#include "model/rules/GloryRules.h"
#include "model/rules/Gods.h"
#include "model/rules/ResearchOrder.h"
#include "model/rules/ResearchPanel.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/Skins.h"
#include "model/rules/TradeRules.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum Researches;

TEST(ResearchRules, requireRanks)
{
    const struct {
        Researches research;
        int level;
        int needed;    // rank for the next level; -1 = complete, 0 = unknown research
        int required;  // the same for the research panel; 10,000,000 = complete, 0 = any rank, -1 = unknown research
    } cases[] = {
        {Wood_Production, 0, 1, 1},      {Wood_Production, 3, 7, 7},   {Wood_Production, 7, -1, 10'000'000},
        {Maximum_Houses, 5, 100, 100},   {Troop_Captain, 3, 7, 7},     {Troop_Captain, 0, 1, 0},
        {Explorers_MaxPerCity, 0, 2, 2}, {Senate_Politics, 4, 40, 40}, {Explorers_CarryCapacity, 0, 0, -1},
    };
    for (const auto& [research, level, needed, required] : cases) {
        const std::vector<ResearchItem> researches{{{}, research, level}};
        EXPECT_EQ(getRankNeededForNextResearch(researches, research), needed) << nameOf(research) << level;
        EXPECT_EQ(getResearchRankRequired(researches, research), required) << nameOf(research) << level;
    }
    const struct {
        Researches research;
        int number;  // of levels: 50 for a research without a row in the table, -1000 if there is no such research
    } levels[] = {{Dummy, -1000},
                  {Researches(572), -1000},
                  {NONE, 50},
                  {Explorers_CarryCapacity, 50},
                  {Senate_God_Venus_Devotion, 200}};
    for (const auto& [research, number] : levels) EXPECT_EQ(getNumResearchLevels(research), number);

    const struct {
        int numCompleted;
        int nextLevel;
        Researches research;
        int epoch;
        int milliseconds;
    } times[] = {{0, 1, CityAttack_Raze, 1, 6000},   {0, 1, Taverna_Num_Place, 1, 10'000},
                 {10, 1, Troop_Rabble, 1, 24'881},   {10, 1, Troop_Rabble, 3, 12'440},
                 {100, 5, Troop_Rabble, 1, 512'100}, {500, 30, Troop_Rabble, 7, 12'499'000}};
    for (const auto& [numCompleted, nextLevel, research, epoch, milliseconds] : times)
        EXPECT_EQ(getResearchDuration(numCompleted, nextLevel, research, epoch), milliseconds) << numCompleted << epoch;
}

TEST(ResearchRules, offerAvailableResearches)
{
    EXPECT_THAT(GetUnlockedResearchesAtRank(2),
                ElementsAre(Taverna_Num_Place, Taverna_Amount_Supplied, Taverna_Range, Explorers_MaxPerCity));
    EXPECT_EQ(GetUnlockedResearchesAtRank(40).size(), 8u);
    EXPECT_EQ(getFreebieResearches().size(), 17u);
    const std::vector<Researches> offered = getResearchOrder(1, {});
    constexpr Researches kWaterThenFish[] = {Water_Production, Fish_Production};
    EXPECT_FALSE(std::ranges::search(offered, kWaterThenFish).empty()) << "sorted by number if they need the same rank";

    const auto isOffered = [](int rank, std::vector<ResearchItem> researches, Researches research) {
        const std::vector<Researches> order = getResearchOrder(rank, researches);
        return std::ranges::find(order, research) != order.end();
    };
    // Taverna_Amount_Supplied isn't offered at level 0, because Taverna_Num_Place grants the first level. The second
    // level requires rank 10.
    EXPECT_FALSE(isOffered(50, {{{}, Taverna_Num_Place, 3}}, Taverna_Amount_Supplied));
    EXPECT_FALSE(isOffered(9, {{{}, Taverna_Num_Place, 3}, {{}, Taverna_Amount_Supplied, 1}}, Taverna_Amount_Supplied));
    EXPECT_TRUE(isOffered(10, {{{}, Taverna_Num_Place, 3}, {{}, Taverna_Amount_Supplied, 1}}, Taverna_Amount_Supplied));
    // Senate_Politics opens fanaticism without granting a level. Worship is offered to players who have a level of it.
    EXPECT_TRUE(isOffered(60, {{{}, Senate_Politics, 1}}, Senate_Fanaticism));
    EXPECT_FALSE(isOffered(60, {}, Senate_God_Mars_Worship));
    EXPECT_TRUE(isOffered(60, {{{}, Senate_God_Mars_Worship, 1}}, Senate_God_Mars_Worship));
}

TEST(ResearchRules, showTheValuesOfAResearch)
{
    const struct {
        Researches research;
        int level;
        std::vector<double> now;
        std::vector<double> next;
        std::vector<double> max;
        ResearchModes mode;
    } cases[] = {
        {Fort_Blocking_Radius, 5, {5}, {5}, {5}, ResearchModes::normal},
        {Senate_Fanaticism, 0, {24}, {16}, {1}, ResearchModes::hours},
        {Senate_Fanaticism, 10, {1}, {1}, {1}, ResearchModes::hours},
        {CityAttack_ImperialPointRaid, 0, {0, 0}, {50, 50}, {100, 100}, ResearchModes::unresearched},
        {CityAttack_CaptureBuilding, 10, {6, 5}, {0, 0}, {6, 5}, ResearchModes::normal},
        {Senate_God_Mars_Devotion, 200, {1000}, {1000}, {1000}, ResearchModes::normal},
        {Wood_Warehouse_storage, 1, {120}, {180}, {96'000}, ResearchModes::normal},
        {Explorers_CarryCapacity, 3, {}, {}, {}, ResearchModes::normal},
    };
    for (const auto& [research, level, now, next, max, mode] : cases) {
        const ResearchValues values = researchNowNextMax(research, level);
        EXPECT_EQ(values.now, now) << nameOf(research);
        EXPECT_EQ(values.next, next) << nameOf(research);
        EXPECT_EQ(values.max, max) << nameOf(research);
        EXPECT_EQ(values.mode, mode) << nameOf(research);
    }
}

TEST(CityAttacks, costMoreAgainstTheWeak)
{
    using enum CityAttackPrizeTypes;
    const struct {
        int attacker;  // rank
        int defender;  // rank
        CityAttackPrizeTypes prize;
        int denarii;
    } prices[] = {
        {100, 100, Raze, 25'000}, {100, 120, Occupy, 9800}, {10, 200, Glory, 0}, {150, 100, CaptureBuilding, 2500}};
    for (const auto& [attacker, defender, prize, denarii] : prices)
        EXPECT_EQ(CalculatePvPCost(attacker, defender, prize), denarii) << attacker;

    const struct {
        int attacker;  // rank
        int defender;  // rank
        int count;     // of earlier attacks in a row
        int points;
    } cases[] = {{100, 100, 0, 3}, {1000, 500, 2, 240},    {50, 200, 9, 5},      {700, 1000, 3, 69},
                 {49, 1, 5, 0},    {3000, 100, 5, 18'000}, {1000, 1000, 6, 246}, {70, 50, 0, 2}};
    for (const auto& [attacker, defender, count, points] : cases)
        EXPECT_EQ(CalculatePvPIPCost(attacker, defender, count), points) << attacker;
}

TEST(CityAttacks, yieldPrizesByResearch)
{
    constexpr bool kIncludeLowerLevels = true;
    EXPECT_EQ(getCityAttackPillageCommodities(12, kIncludeLowerLevels).size(), 45u);
    EXPECT_THAT(getCityAttackPillageCommodities(0), IsEmpty());
    const struct {
        int level;
        int num;     // buildings
        int chance;  // percent
    } chances[] = {{0, 1, 100}, {1, 1, 100}, {2, 2, 10}, {11, 3, 30}, {50, 6, 50}};
    for (const auto& [level, num, chance] : chances) {
        EXPECT_EQ(getCityAttackVandaliseChanceForResearchPanel(level).num, num) << level;
        EXPECT_EQ(getCityAttackVandaliseChanceForResearchPanel(level).chance, chance) << level;
    }
    EXPECT_EQ(GetCaptureBuildingHouseRangeID(buildingTypes::House_Hovel_22), 0);
    EXPECT_EQ(GetCaptureBuildingHouseRangeID(buildingTypes::House_palace_8), 5);
    EXPECT_EQ(GetHouseCaptureBracketLevels(1).lowerLevel, 23);
    EXPECT_EQ(GetHouseCaptureBracketLevels(1).upperLevel, 30);
    const Cards triumph = Cards::Battle_Rewards_Boost_Triumph_Noted_Level_1;
    const Cards fireTower = Cards::Fort_Fire_Tower_Damage_Boost_Level_3;
    constexpr Cards kUnknownCard{1543};
    std::vector<InPlayAccountCard> cards;
    for (const Cards type : {triumph, fireTower, kUnknownCard, Cards::Building_Construction_Speed_Boost_Level_1})
        cards.push_back({{}, 1, 1, type});
    EXPECT_THAT(getDefenderCardsFromCardsList(cards), ElementsAre(triumph, fireTower));
}

TEST(TradeRules, priceAndCarryGoods)
{
    constexpr int kAmountAtCapital = 2000;
    constexpr bool kIsNewcomersWorld = false;
    constexpr bool kRoundsToCoins = true;
    for (const auto& [isPurchase, price] : {std::pair(true, 119), {false, 108}})
        EXPECT_EQ(getResourceTradeCost(Commodities::Wood, 100, isPurchase, kAmountAtCapital, kIsNewcomersWorld,
                                       kRoundsToCoins),
                  price);
    const struct {
        int cargoes;
        double factor;
    } bands[] = {{9, 2}, {10, 1.8}, {199, 1.2}, {200, 1.1}, {500, 1}, {1000, 0.9}, {99'999, 0.4}, {100'000, 0.2}};
    for (const auto& [cargoes, factor] : bands)
        EXPECT_DOUBLE_EQ(getTradeCapitalLevelAdjuster(Commodities::Gold, cargoes), factor) << cargoes;
    EXPECT_EQ(getWharfCapacity(Commodities::Wood, 1), 2000);
    EXPECT_EQ(getWharfCapacity(Commodities::Wood, 60), 0) << "there is no such rank";
    EXPECT_EQ(getColonyCargoLimit(0), 1);
    EXPECT_EQ(getColonyCargoLimit(30), 60);
    EXPECT_EQ(getCargoSizes(Commodities::Medicine), 100);
    EXPECT_FALSE(isCommodityAvailableForRank(Commodities::Cushions, 249));

    const auto cityAt = [](int x) {
        return ShardIdentifier::createIdentifier(1, x, 0, ShardType::PLAYER_LEVEL_1_MAINLAND, 3);
    };
    constexpr int kFarthest = GameSettings::IMPORT_EXPORT_MAX_MAP_DISTANCE;
    constexpr int kProvince = 1;
    constexpr int kOtherProvince = 2;
    constexpr int kProvinceLevel = 1;
    constexpr int kHigherLevel = 2;
    EXPECT_EQ(calcImportExportImperialPointCost(cityAt(0), kProvince, cityAt(0), kProvince, kProvinceLevel,
                                                Commodities::Wood, 100),
              2);
    EXPECT_EQ(calcImportExportImperialPointCost(cityAt(0), kProvince, cityAt(kFarthest / 2), kOtherProvince,
                                                kHigherLevel, Commodities::Gold, 1000),
              1126);
    constexpr int kWithoutDock = 0;
    constexpr int kDockRank = 21;
    EXPECT_EQ(calcImportExportTravelTime(cityAt(0), cityAt(kFarthest), kWithoutDock, {}).milliseconds, 172'800'000);
    const std::vector<InPlayAccountCard> cards{{{}, 1, 1, Cards::ImportExport_Speed_Boost_OneShot_Level_1}};
    EXPECT_EQ(calcImportExportTravelTime(cityAt(0), cityAt(kFarthest), kDockRank, cards).milliseconds, 17'280'000);
    EXPECT_EQ(calcImportExportTravelTime(cityAt(0), cityAt(kFarthest), kDockRank, cards).cardToExpire,
              cards[0].cardType);
}

TEST(Cards, multiplyValuesAndCheckTheirPlace)
{
    EXPECT_EQ(getCardDefinition(Cards::MAX_CARD_TYPES), nullptr);
    EXPECT_EQ(getCardDefinition(Cards::CityCentre_SenateHouse_Level_1)->data, 1);
    EXPECT_TRUE(getCardDefinition(Cards::CityCentre_SenateHouse_Level_1)->cityCentreCard);
    EXPECT_EQ(getCommodityCardDefinition(CardEffectType::Production_Rate_Boost, Commodities::Water, 1)->cardType,
              Cards::Water_Production_Rate_Boost_Level_1);
    const Cards marbleBoost = Cards::Marble_Production_Rate_Boost_Level_1;
    const Cards waterBoost = Cards::Water_Production_Rate_Boost_Level_1;
    const Cards cards[] = {marbleBoost, Cards::Marble_Production_Rate_Boost_Level_2, waterBoost};
    EXPECT_EQ(applyCardsToProductionRate(Commodities::Marble, 100, cards), 187);
    const auto town = ShardIdentifier::createIdentifier(1, 1, 1, ShardType::RESOURCE_Marble, 3);
    EXPECT_FALSE(canPlayCardOnPlayerShard(*getCardDefinition(marbleBoost)));
    EXPECT_TRUE(canPlayCardOnResourceShard(*getCardDefinition(marbleBoost), town));
    EXPECT_FALSE(canPlayCardOnResourceShard(*getCardDefinition(waterBoost), town));

    std::mt19937 random(7);
    constexpr int kRank = 1000;
    EXPECT_EQ(getRandomCards(7, kRank, random).size(), 5u) << "a pack has five cards at most";
    constexpr int kSingleCard = -1;
    EXPECT_EQ(getRandomCards(kSingleCard, kRank, random).size(), 1u);
    EXPECT_THAT(getRandomPremiumCards(kSingleCard, kRank, random), IsEmpty());
    std::set<CardEffectType> premiumEffects;
    for (const Cards card : getRandomPremiumCards(100, kRank, random)) {
        premiumEffects.insert(getCardDefinition(card)->effectType);
        EXPECT_GE(getCardDefinition(card)->tier, 4);
    }
    EXPECT_THAT(premiumEffects, ElementsAre(CardEffectType::Research_Queue, CardEffectType::Building_Build_Teams));

    const DateTime lastClaim = DateTime::fromUnixSeconds(1'700'000'000);
    const DateTime claims[] = {{}, lastClaim, lastClaim};  // the first slot hasn't been opened
    EXPECT_THAT(getTimeLeftForFreeCardsInSeconds(claims, lastClaim), ElementsAre(-1, 28'800, 21'600));
    EXPECT_THAT(getTimeLeftForFreeCardsInSeconds(claims, lastClaim + 8h), ElementsAre(-1, 0, 0));
}

TEST(Politics, countVotesGloryAndFavours)
{
    std::vector<Alliance> alliances(4);
    for (int i = 0; i < 4; ++i) alliances[size_t(i)].AllianceID = i + 1;
    alliances[0].alliancePositionWithinHouse = AlliancePositions::HouseDux;
    // The first two alliances name no candidate, so they vote for the present leader, the first one.
    alliances[2].houseDuxVoteID = 2;
    alliances[3].houseDuxVoteID = 99;  // has left the house
    EXPECT_THAT(GetNumVotesForAlliances(alliances),
                ElementsAre(std::pair(1, 2), std::pair(2, 1), std::pair(3, 0), std::pair(4, 0)));

    EXPECT_EQ(getGloryDurationFromPercentInMS(150), 172'800'000);
    EXPECT_EQ(getGloryDurationFromPercentInHours(55), 18);
    EXPECT_EQ(GetNumGloryToGivePerHouseBasedOnPercentage(95, 30, 4), 7) << "30 % of 95, shared by four houses";
    const SenateGods gods[] = {SenateGods::Ceres, SenateGods::Jupiter};
    EXPECT_EQ(createGloryDonationByte(gods), 1 << toInt(SenateGods::Ceres) | 1 << toInt(SenateGods::Jupiter));
    EXPECT_EQ(getGloryDonationHousesFromByte(255).size(), 7u);
    EXPECT_EQ(GetGloryPerDayFromShardTypeAndLevel(ShardType::BARB_STRONGHOLD_2_INNER, ProvinceZones::region4Frontier, 0,
                                                  strongholdState::pacified),
              250);
    EXPECT_EQ(GetGloryPerDayFromShardTypeAndLevel(ShardType::PLAYER_LEVEL_1_MAINLAND, ProvinceZones::none, 40,
                                                  strongholdState::none),
              0);

    const std::vector<ResearchItem> researches{{{}, Senate_God_Mars_Devotion, 7}};
    const auto devotionToMars = [&](SenateGods ownHouse) {
        constexpr int kNoOverride = -1;  // the level in `researches` counts
        constexpr SenateGods kActiveGod = SenateGods::Mars;
        return GetGodResearchValue(researches, SenateGods::Mars, SenateResearchType::Devotion, kNoOverride,
                                   toInt(ownHouse), kActiveGod);
    };
    EXPECT_EQ(devotionToMars(SenateGods::Mars), 70);
    EXPECT_EQ(devotionToMars(SenateGods::Venus), 35);
    EXPECT_EQ(GetBribeDenariiCost(1001), 500'100);
}

TEST(CommandPoints, dependOnCollectedCargoes)
{
    const struct {
        int cargoes;
        int points;
    } cases[] = {{0, 0}, {3, 5}, {4, 10}, {500, 35}, {501, 40}, {20'000, 100}};
    for (const auto& [cargoes, points] : cases)
        EXPECT_EQ(getCommandPointsFromCollectionCargoes(cargoes), points) << cargoes;
    EXPECT_EQ(getFireCPCosts(0, 50), 25) << "half the price of the smallest fire";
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
    EXPECT_EQ(CalcExplorerDistanceInSeconds(kNear, kTarget, kNoResearch, {}, kFirstEpoch), 1);
}

TEST(Formations, areFilledInTurn)
{
    std::vector<Cohort_FormationSetup> cohorts(3);
    for (Cohort_FormationSetup& cohort : cohorts) {
        cohort.troopType = TroopTypes::Rabble;
        cohort.softCap = 4;
    }
    cohorts[1].troopType = TroopTypes::Sapper;
    EXPECT_EQ(addTroopsToFormations(cohorts, TroopTypes::Rabble, 5), 0) << "all find room";
    constexpr size_t kMissingSappers = 4;
    constexpr size_t kMissingRabble = 3;  // two cohorts of four lack three after five have joined
    EXPECT_THAT(makeTroopCreateListFromLegionFormations(cohorts), testing::SizeIs(kMissingSappers + kMissingRabble));
    EXPECT_EQ(addTroopsToFormations(cohorts, TroopTypes::Rabble, 5), 2) << "have no room";
}

TEST(Invasions, dependOnTheStronghold)
{
    EXPECT_EQ(GetInvasionNumArmiesAndStrengthFromShardID(
                  ShardIdentifier::createIdentifier(1, 1, 1, ShardType::BARB_STRONGHOLD_3_OUTER, 3))
                  .MaxStrength,
              44);
}

TEST(Skins, haveNamesWithANumber)
{
    const struct {
        const char* name;
        SkinTypes type;  // Unknown = any
        int number;      // -1 = invalid name
    } cases[] = {{"skin_ft_0012", SkinTypes::ForumToppers, 12}, {"skin_ft_0000", SkinTypes::ForumToppers, -1},
                 {"skin_ft_9999", SkinTypes::ShieldCharge, -1}, {"SKIN_FT_9999", SkinTypes::Unknown, 9999},
                 {"skin_ft_12", SkinTypes::ForumToppers, -1},   {"hat__ft_0012", SkinTypes::Unknown, -1}};
    for (const auto& [name, type, number] : cases) EXPECT_EQ(validateSkinItemString(name, type), number) << name;
}

}
