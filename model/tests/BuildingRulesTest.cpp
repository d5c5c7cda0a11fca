/*
 * Checks the rules for buildings in cities and towns: their fixed data, how many are allowed, how
 * long they take, what they cost, what houses need and earn, and what producers make and store.
 * Many tests send a table of cases through the rule functions and print the building of a case
 * that fails. Where the place matters, they pass an ID made by placeOfType; researches and cards
 * are short lists made on the spot. The tests share only constants, so they can run in any order.
 */
#include "model/rules/Buildings.h"
#include "model/rules/Construction.h"
#include "model/rules/Houses.h"
#include "model/rules/PlaceOfType.h"
#include "model/rules/Production.h"
#include "model/rules/Services.h"

#include <gmock/gmock.h>

using enum buildingTypes;

namespace {

using Goods = Commodities;

constexpr int kOldWorld = 2;  // worlds 2 and 3 have some rules of their own

// The rules take the kind of place from its ID, so these three IDs are enough to compare a
// newcomer's city, an ordinary city and a town that yields wood.
const int64_t kNewcomersCity = placeOfType(ShardType::PLAYER_LEVEL_0_FEEDIN);
const int64_t kCity = placeOfType(ShardType::PLAYER_LEVEL_1_MAINLAND);
const int64_t kTown = placeOfType(ShardType::RESOURCE_Wood);

/// These values are fixed. Others in the tables may change when the game is balanced.
TEST(BuildingRules, haveTheFixedValues)
{
    // A value without an enumerator. The lookups have to answer it with zeros, None and nothing,
    // as in the last case, instead of reading past the end of a table.
    constexpr buildingTypes kNoBuilding{393};  // after the last type
    const struct {
        buildingTypes type;
        int size;
        int hitPoints;
        BuildingKind kind;
        // Independent of the kind: Wharf_Vegetables has the kind None and yet a commodity.
        Goods makes;
        double coin;
        double wood;
        double stone;
    } cases[] = {
        {House, 3, 50'000, BuildingKind::None, Goods::nothing, 100, 0, 0},
        {House_Insula_1, 4, 3'100'000, BuildingKind::None, Goods::nothing, 14'000, 0, 0},
        {House_palace_8, 7, 14'000'000, BuildingKind::None, Goods::nothing, 4'000'000, 0, 0},
        {Forum_50, 3, 0, BuildingKind::None, Goods::nothing, 1'000'000, 80'000, 56'000},
        {MeatFarm, 4, 550'000, BuildingKind::CityProduction, Goods::Meat, 0, 2000, 600},
        {CushionsMaker, 2, 1'700'000, BuildingKind::CityProduction, Goods::Cushions, 0, 0, 0},
        {Taverna, 2, 1'000'000, BuildingKind::PlayerService, Goods::Entertainment, 0, 150, 0},
        {Gardens_Large_2, 3, 500'000, BuildingKind::WorkerlessService, Goods::Beauty, 1000, 0, 0},
        {Stone_Quarry, 2, 200'000, BuildingKind::PrimaryResource, Goods::Stone, 200, 200, 0},
        {GoldMine, 2, 2'000'000, BuildingKind::TownProduction, Goods::Gold, 20'000, 0, 0},
        {Docks, 8, 10'000'000, BuildingKind::None, Goods::nothing, 0, 0, 0},
        {Wharf_Vegetables, 2, 10'000'000, BuildingKind::None, Goods::Vegetables, 0, 200, 0},
        {CircusMaximum, 9, 0, BuildingKind::CentreService, Goods::Entertainment, 0, 0, 0},
        {Road, 1, 0, BuildingKind::None, Goods::nothing, 0, 0, 5},
        {kNoBuilding, 0, 0, BuildingKind::None, Goods::nothing, 0, 0, 0},
    };
    // The names are bound by position, so they must stay in the order of the struct's members.
    for (const auto& [type, size, hitPoints, kind, makes, coin, wood, stone] : cases) {
        // Adds the building's name to the message of whichever of the seven checks fails.
        SCOPED_TRACE(nameOf(type));
        EXPECT_EQ(getBuildingSize(type), size);
        EXPECT_EQ(getBaseBuildingsHPs(type), hitPoints);
        EXPECT_EQ(getBuildingProductionType(type), kind);
        EXPECT_EQ(getCommodityTypeFromBuildingType(type), makes);
        EXPECT_EQ(getBuildingCoinCost(type), coin);
        EXPECT_EQ(getBuildingWoodCost(type), wood);
        EXPECT_EQ(getBuildingStoneCost(type), stone);
    }
    EXPECT_EQ(getBuildingWorkerSpaces(Forum_50), 80);
    int unitsOfDye = 0;
    // The good is the return value; the amount needed comes back through the pointer.
    EXPECT_EQ(getSourceCommodity2FromBuilding(DressMaker, &unitsOfDye), Goods::Dye);
    EXPECT_EQ(unitsOfDye, 4);
    // ElementsAre also checks the order, so the dress maker has to come first.
    EXPECT_THAT(getBuildingTypesUsingCommodity(Goods::Silk), testing::ElementsAre(DressMaker, CushionsMaker));
}

TEST(BuildingRules, classifyBuildings)
{
    EXPECT_TRUE(isServiceBuilding(Gardens_Small_1));
    // Parks show that the classes differ: a park can be clicked in the centre but is no service
    // building, and it has no service layer at the end of this test either.
    EXPECT_FALSE(isServiceBuilding(Park));
    EXPECT_TRUE(isCentreClickableBuilding(Park));
    EXPECT_FALSE(isCentreClickableBuilding(Coliseum));
    EXPECT_FALSE(IsCityCenterBuilding(__spare_118));
    // A defunct building is recognised by a function of its own and left out by the general one,
    // so code that must handle old ones has to ask both.
    EXPECT_TRUE(IsCityCenterBuildingDefunct(Coliseum));
    EXPECT_FALSE(IsCityCenterBuilding(Coliseum)) << "defunct buildings don't count";
    EXPECT_FALSE(isCityCentreFeedinDisabledBuilding(CityWatch));
    EXPECT_TRUE(isCityCentreFeedinDisabledBuilding(Cistern));
    // The answer for a colony depends on which question is asked: the first is about city centres,
    // the second covers towns too.
    EXPECT_FALSE(isCityCentreDonationUpgradeBuilding(Colony));
    EXPECT_TRUE(isBuildingDonationUpgradeable(Colony)) << "in towns";
    EXPECT_EQ(getWharfFromCommodityType(Goods::nothing), Wharf_Empty);
    // There are two ways to say "no wharf": the good `nothing` gives the empty wharf, while a
    // service, which can't be shipped, gives -1, which is no building type.
    EXPECT_EQ(toInt(getWharfFromCommodityType(Goods::Entertainment)), -1);
    EXPECT_EQ(getPrimaryResourceBuildingLogic(Production_Cushions), logicType::Cushions);
    EXPECT_EQ(getPrimaryResourceBuildingLogic(GoldMine), logicType::Gold);
    EXPECT_EQ(getProductionBuildingForResourceShard(kTown), Production_Wood);
    constexpr ShardType kNoTown{106};  // a gap between the types
    EXPECT_EQ(getProductionBuildingForResourceShard(placeOfType(kNoTown)), Empty);
    EXPECT_EQ(LogicTypeToCommodity(logicType::Silver), Goods::Silver);
    EXPECT_EQ(BuildingTypeToServiceLayerID(SmallCourt), 7);
    EXPECT_EQ(BuildingTypeToServiceLayerID(Park), -1);
}

TEST(BuildingRules, limitTheNumberOfBuildings)
{
    // The entries hold a research and its level; the first member isn't needed here and stays at
    // its default. Researches that are absent from the list count as not done.
    const std::vector<ResearchItem> researches{{{}, Researches::Maximum_Houses, 15},
                                               {{}, Researches::Wood_Production, 5},
                                               {{}, Researches::Taverna_Num_Place, 3},
                                               {{}, Researches::Fort_Num_Buildings, 2}};
    const struct {
        buildingTypes type;
        int64_t shard;
        // Research and place both set limits. Level 15 would allow 15 houses, but kCity stops at
        // 10; level 5 allows five timber yards there, but a newcomer's city has just two. Wells
        // and healers lack their research and get 0, while the forum and the barracks are allowed
        // once without any entry in the list.
        int maximum;  // -1 = unlimited
    } cases[] = {
        {House, kCity, 10},      {House, placeOfType(ShardType::PLAYER_LEVEL_5_ROME), 15},
        {TimberYard, kCity, 5},  {TimberYard, kNewcomersCity, 2},
        {Well, kCity, 0},        {Taverna, kCity, 3},
        {Healer, kCity, 0},      {Barracks, kCity, 1},
        {Fort, kCity, 2},        {Wharf_Wood, kCity, -1},
        {Statues_a_1, kCity, 0}, {Forum, kCity, 1},
    };
    for (const auto& [type, shard, maximum] : cases)
        EXPECT_EQ(getBuildingMaxPerShard(type, researches, shard), maximum) << nameOf(type);
    // Without research there is no house at all, not some basic number.
    EXPECT_EQ(getBuildingMaxPerShard(House, {}, kCity), 0);
}

TEST(BuildingRules, timeConstructionByEpochAndPlace)
{
    const struct {
        buildingTypes type;
        // Also selects the function: 0 asks for the construction time, anything else for the time
        // of an upgrade from that rank.
        int rank;  // 0 = before the construction
        // For a construction it only matters whether this is kTown. Upgrades get the full ID, so
        // the same hovel takes no time in a newcomer's city and 30 seconds in kCity.
        int64_t shard;
        int epoch;
        // The longest one, 604,800,000, is seven days; a fort in a town takes one hour, against 30
        // seconds in a city.
        int64_t milliseconds;
    } cases[] = {
        {Well, 0, kCity, 1, 0},
        {Well, 1, kCity, 2, 60'000},
        {Well, 1, kCity, 3, 30'000},
        {Well, 1, kCity, 5, 20'000},
        {Well, 1, kCity, 7, 15'000},
        {Forum_2, 0, kCity, 7, 10'000},
        {Fort, 0, kCity, 1, 30'000},
        {Fort, 0, kTown, 1, 3'600'000},
        {House_Hovel_4, 4, kNewcomersCity, 1, 0},
        {House_Hovel_4, 4, kCity, 1, 30'000},
        {House, 64, kCity, 1, 604'800'000},
        {Docks, 3, kCity, 1, 0},
    };
    // The place is reduced to a flag for constructions, as that function only asks whether it is a
    // town.
    for (const auto& [type, rank, shard, epoch, milliseconds] : cases)
        EXPECT_EQ(rank ? getBuildingUpgradeTime(type, rank, shard, epoch)
                       : getBuildingConstructionTime(type, shard == kTown, epoch),
                  milliseconds)
            << nameOf(type) << ' ' << rank << ' ' << epoch;
}

TEST(BuildingRules, earnRelocationPoints)
{
    const struct {
        buildingTypes type;
        int rank;  // before the upgrade; 0 = before the construction
        int epoch;
        // Houses stand for the buildings that earn nothing.
        int points;
    } cases[] = {{Well, 0, 4, 4}, {CushionsMaker, 0, 5, 150}, {CushionsMaker, 50, 1, 220}, {House, 0, 1, 0}};
    for (const auto& [type, rank, epoch, points] : cases)
        EXPECT_EQ(getRelocationPointsForBuildingUpgrade(type, rank, epoch), points) << nameOf(type) << rank;
    EXPECT_EQ(getRelocationPointsForBuilding(Well, 4), 4);
}

TEST(BuildingRules, priceUpgrades)
{
    constexpr int kNoReduction = 0;  // percent
    constexpr int kFullReduction = 100;
    // The first upgrade needs a single good, 10 wood. `next` names what later upgrades will ask
    // for in addition, and the total counts the kinds at the highest rank.
    const BuildingUpgradeCosts well = getProductionBuildingUpgradeCosts(Well, 1, kCity, kNoReduction);
    ASSERT_EQ(well.costs.size(), 1u);
    EXPECT_EQ(well.costs.front().commodity, Goods::Wood);
    EXPECT_EQ(well.costs.front().needed, 10);
    EXPECT_EQ(well.next, Goods::fakeCoin) << "later upgrades also cost coins";
    EXPECT_EQ(well.totalNeededResourcesAtMax, 5) << "kinds of goods";
    // A reduction by 100 percent would make the 10 wood free, so the price has a lower limit of 1.
    EXPECT_EQ(getProductionBuildingUpgradeCosts(Well, 1, kCity, kFullReduction).costs.front().needed, 1)
        << "at least one";

    // Reads the first cost without a check, so it may only be used for buildings and ranks that
    // have one. The house at the end has none and is therefore tested with empty().
    const auto wood = [](buildingTypes type, int rank, int64_t shard) {
        return getProductionBuildingUpgradeCosts(type, rank, shard, kNoReduction).costs.front().needed;
    };
    // Compares prices with each other instead of with numbers, so these checks still hold when the
    // price table is changed but keeps its shape.
    EXPECT_EQ(wood(CushionsMaker, 48, kCity), wood(CushionsMaker, 50, kCity));  // the last price holds for higher ranks
    // With every second price skipped, ranks 1, 2 and 3 in a town use the prices of ranks 1, 3 and
    // 5.
    EXPECT_EQ(wood(Docks, 3, kTown), wood(Docks, 5, kCity));  // docks of towns skip every second price
    EXPECT_TRUE(getProductionBuildingUpgradeCosts(House, 1, kTown, kNoReduction).costs.empty());
}

TEST(BuildingRules, allowMoreBuildTeamsWithACard)
{
    constexpr Cards kUnknownCard{9999};
    // The unknown card comes first, so the search must pass over it and go on to the one that
    // counts.
    const std::vector<InPlayAccountCard> cards{{.cardType = kUnknownCard},
                                               {.cardType = Cards::Building_Build_Teams_Level_1}};
    EXPECT_EQ(numAllowedBuildTeams(cards), 5);
    EXPECT_EQ(numAllowedBuildTeams(AccountCardList{}), 2);
}

TEST(HouseRules, determineNeedsByLevel)
{
    EXPECT_EQ(getHouseCommodityUpgradeAmount(Goods::Water, 0), 5);
    // At this level there is nothing more to deliver.
    EXPECT_EQ(getHouseCommodityUpgradeAmount(Goods::Water, 63), 0);
    EXPECT_EQ(getHouseCommodityUpgradeAmount(Goods::Wood, 10), 2);  // the house's tier, as no house needs wood
    EXPECT_EQ(getNeededCommodityHouseRank(Goods::Fish), 3);
    EXPECT_EQ(getNeededCommodityHouseRank(Goods::Cushions), 57);
    // Houses don't need wood at any rank; -1 says so, as 0 could be taken for a rank.
    EXPECT_EQ(getNeededCommodityHouseRank(Goods::Wood), -1);
    EXPECT_EQ(getCommodityOrder().size(), 38u);
    EXPECT_THAT(getCommodityNeedOrder(),
                testing::ElementsAre(Goods::Entertainment, Goods::Religion, Goods::Medicine, Goods::Administration,
                                     Goods::Sanitation, Goods::Beauty, Goods::Education, Goods::Justice));
}

TEST(HouseRules, allowUpgradesIfTheCityHasAllGoods)
{
    // One entry for each commodity, indexed by its number. All goods but water and fish stay at 0.
    std::vector<double> stock(kNumCommodities);
    stock[size_t(Goods::Water)] = 80;
    stock[size_t(Goods::Fish)] = 20;
    EXPECT_TRUE(canUpgradeHouse(House, stock, /*checkServices=*/false));
    EXPECT_TRUE(canUpgradeHouse(House_Hovel_6, stock, /*checkServices=*/false));
    // The stock is the same as in the line above, so the missing services alone prevent the
    // upgrade.
    EXPECT_FALSE(canUpgradeHouse(House_Hovel_6, stock, /*checkServices=*/true));
    EXPECT_FALSE(canUpgradeHouse(House_palace_8, stock, /*checkServices=*/false)) << "there is no higher level";
}

TEST(HouseRules, determineIncomeByLevelServicesAndPlace)
{
    constexpr int kNoneMissing = 0;     // services
    constexpr int kNumLevelsAbove = 0;  // the house as it is, without an upgrade
    const auto [perHour, cap] = GetPrestigeProductionPerHourAndCapForHouse(
        House_palace_8, kNoneMissing, placeOfType(ShardType::PLAYER_LEVEL_4_FURTHEST), kNumLevelsAbove);
    // The cap equals eight hours of income: 8 x 720 = 5760.
    EXPECT_EQ(perHour, 720);
    EXPECT_EQ(cap, 5760);
    // An income of 4 gives 4 x 2880 = 11,520. For 3 the product would be 8640, which is less than
    // a whole point and is raised to 10,000.
    EXPECT_EQ(getPrestigeCapFromIncome(3), 10'000);  // at least a whole point, in ten-thousandths
    EXPECT_EQ(getPrestigeCapFromIncome(4), 11'520);
    // The income is per second, 0.035 coins here, and a day has 86,400 seconds. The cast cuts off
    // the fraction, so a rate slightly too low would give 3023.
    EXPECT_EQ(int(getHouseCoinIncome(House_Domus_7) * 86'400), 3024) << "a day, without a coin lost by rounding";
    // The result is a whole number: four fifths of 99 would be 79.2.
    EXPECT_EQ(adjustDenariiProducedByMissingServices(99, 1), 79);
    EXPECT_EQ(adjustPrestigeProducedByMissingServices(1000, 9), 1000)
        << "nine services can't be missing, so nothing is taken off";
    EXPECT_EQ(getHouseSenatePointIncomePer10Second(House_palace_8, kCity), 0);
    // The world is part of the ID as well. The same house in the same type of city earns senate
    // points in an old world and none in the other one.
    const int64_t cityInOldWorld = placeOfType(ShardType::PLAYER_LEVEL_1_MAINLAND, {}, kOldWorld);
    EXPECT_EQ(getHouseSenatePointIncomePer10Second(House_palace_8, cityInOldWorld), 1000);
}

TEST(ProductionRules, letProducersMakeAndStoreMoreWithTheirRank)
{
    const struct {
        buildingTypes type;
        int rank;
        // A negative rate is a divisor, because whole thousandths can't express an eighth. A gold
        // mine thus gets eight times as fast from rank 1 to rank 8, and users of the rate must
        // look at its sign before they multiply.
        int rate;  // thousandths of a unit in ten seconds; -8 = one thousandth in eighty seconds
    } rates[] = {{GoldMine, 1, -8},     {GoldMine, 8, 1}, {TimberYard, 50, 5000}, {Well, 1, 100},
                 {CushionsMaker, 1, 1}, {Well, 0, 0},     {Taverna, 3, 0}};
    for (const auto& [type, rank, rate] : rates)
        EXPECT_EQ(getProductionRateFromUpgrade(type, rank), rate) << nameOf(type) << rank;

    // Depends on the good and the rank, not on the building. Rank 0, before the construction,
    // stores nothing.
    EXPECT_EQ(getLocalStorageBasedOnUpgrade(Goods::Water, 1), 10);
    EXPECT_EQ(getLocalStorageBasedOnUpgrade(Goods::Cushions, 50), 12);
    EXPECT_EQ(getLocalStorageBasedOnUpgrade(Goods::Wood, 1), 16);
    EXPECT_EQ(getLocalStorageBasedOnUpgrade(Goods::Wood, 0), 0);
}

TEST(ProductionRules, letWarehouseAndPurseHoldMoreWithResearch)
{
    const struct {
        Goods commodity;
        Researches research;
        int level;
        int units;
    } stores[] = {
        {Goods::Justice, Researches::NONE, 0, 100'000'000},
        {Goods::Wood, Researches::NONE, 0, 0},
        {Goods::Wood, Researches::Wood_Warehouse_storage, 1, 120},
        {Goods::Wood, Researches::Wood_Warehouse_storage, 2, 180},
        {Goods::fakeCoin, Researches::NONE, 0, 600},
        {Goods::fakeCoin, Researches::Coin_Cap, 200, 1'500'000},
    };
    for (const auto& [commodity, research, level, units] : stores) {
        // A list with one entry; NONE at level 0 stands for a player without a fitting research.
        const std::vector<ResearchItem> researches{{{}, research, level}};
        EXPECT_EQ(getCentralStorageBasedOnResearch(commodity, researches), units) << nameOf(commodity) << level;
    }
    // The card for taxes comes first, so the rule has to choose by type and not by position.
    const std::vector<InPlayAccountCard> cards{{.cardType = Cards::Tax_Boost_Level_1},
                                               {.cardType = Cards::Coin_Capacity_Boost_Level_1}};
    EXPECT_EQ(getCoinCap(1, cards), 900);
}

TEST(BuildingRules, letLegionsAndFortsBlockMoreTilesWithResearch)
{
    EXPECT_EQ(getLegionRadius(1), 3);
    EXPECT_EQ(getFortRadius(9), 16);
}

}
