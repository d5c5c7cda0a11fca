/*
 * Tests the trips of collectors to a free town, from the request and the promise of cargoes to
 * loading and the way home. Most tests send collectors by a client call and then pull their
 * arrival forward with loadCargoes(). The others write parties straight into a citizen and run
 * moveCollectors() on them.
 */
#include "model/actions/Collectors.h"
#include "model/city/BuildingPlacement.h"
#include "model/empire/Cargoes.h"
#include "model/empire/Reach.h"
#include "model/politics/Members.h"
#include "model/rules/Buildings.h"
#include "model/rules/Explorers.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TradeRules.h"
#include "world/tests/TwoPlayers.h"
#include "world/trade/Collectors.h"

using enum ErrorCodes;

namespace {

/// Two neighbours with five collectors each, and a free town.
struct CollectorsTest : TwoPlayers {
    // Stays -1 if no place qualifies. If several do, the last one in the list is used.
    int64_t town = -1;

    void SetUp() override
    {
        // The base class has to be set up first, as the loop already needs both visitors and their
        // city.
        TwoPlayers::SetUp();
        for (const Visitor* visitor : {&anna, &bruno}) {
            visitor->citizen().explorerHomes.assign(5, shardID);
            building(*visitor, buildingTypes::FishFarm).set_Type(buildingTypes::ExplorersCamp);
        }
        for (const int64_t placeID : listPlaces(world, ShardIdentifier::isResourceShard))
            if (world.places.ownerOf(placeID) < 1 && !isLockedByStronghold(world.places, world.map, placeID))
                town = placeID;
    }
    ErrorCodes sendCollectors(Visitor& visitor, int numCollectors)
    {
        const SendExplorersParams request{.thisShardID = shardID, .targetSettlement = town, .numToSend = numCollectors};
        return ErrorCodes(visitor.call(request).ErrorCode);
    }
    /// Lets the collectors arrive and load. Returns their number of cargoes.
    int loadCargoes(Visitor& visitor)
    {
        // Only the first party in the list is brought forward. Others keep their times.
        Explorer& leaving = visitor.citizen().explorers.front();
        // Both times move back by what is left of the journey: a party that leaves at 12:00 to
        // arrive at 12:30, moved at 12:00, gets 11:30 and 12:00. The start must be shifted first,
        // while EndDate still holds the old arrival.
        leaving.StartDate -= leaving.EndDate - world.now();  // the journey keeps its length
        leaving.EndDate = world.now();
        // The arrival was changed directly in the record, so the clock has to plan this citizen
        // anew.
        world.clock.reschedule(visitor.citizen());
        visitor.call(GetUserCurrenciesParams());  // each call first brings the player up to date
        const Explorer& party = visitor.citizen().explorers.front();
        EXPECT_EQ(party.State, ExplorerStates::Return);
        return party.AmountRemaining / getCargoSizes(party.CommodityType);
    }
};

TEST_F(CollectorsTest, bringThePromisedLoad)
{
    const auto countCargoes = [this] { return countAvailableCargoes(world.placesAndLegions(), town, world.now()); };
    EXPECT_EQ(countCargoes(), 5);
    EXPECT_EQ(sendCollectors(anna, 3), ERROR_CODE_OK);
    EXPECT_EQ(countCargoes(), 2) << "promised cargoes are no longer shown on the map";
    // Bruno may send more collectors than there are cargoes left. Anna's three leave 5 - 3 = 2, so
    // two is all that his five can be promised. Nothing remains after that, and Anna's next
    // request is refused although two of her collectors are still at home.
    EXPECT_EQ(sendCollectors(bruno, 5), ERROR_CODE_OK);
    EXPECT_EQ(sendCollectors(anna, 1), ERROR_CODE_SEND_EXPLORER__NO_COMMODITIES);
    EXPECT_EQ(loadCargoes(bruno), 2) << "although Bruno's collectors arrive first";
    EXPECT_EQ(loadCargoes(anna), 3);
    EXPECT_EQ(countCargoes(), 0);
}

// One call of moveCollectors() has to deal with a party that gets home, one still under way and
// one that arrives at the town.
TEST_F(CollectorsTest, countOnceWhileOthersComeHome)
{
    const Explorer home{
        .ShardID = shardID, .SettlementID = town, .State = ExplorerStates::Return, .EndDate = world.now()};
    Explorer arriving = home;
    arriving.State = ExplorerStates::Collect;
    arriving.CommodityType = getCollectedGoods(town);
    arriving.AmountRemaining = getCargoSizes(arriving.CommodityType);
    arriving.NumExplorers = 3;
    Explorer onTheWay = arriving;
    onTheWay.AmountRemaining *= 2;
    onTheWay.EndDate += 1h;
    // The party that is done stands before the one to be loaded. The latter stays last whether or
    // not the first leaves the list, so back() finds it.
    anna.citizen().explorers = {home, onTheWay, arriving};
    moveCollectors(world, anna.citizen());
    EXPECT_EQ(anna.citizen().explorers.back().AmountRemaining / getCargoSizes(arriving.CommodityType), 3);
}

TEST_F(CollectorsTest, dontPostponeTheNextGoods)
{
    EXPECT_EQ(sendCollectors(anna, 3), ERROR_CODE_OK);
    EXPECT_EQ(sendCollectors(bruno, 2), ERROR_CODE_OK);
    EXPECT_EQ(loadCargoes(anna), 3);
    const DateTime promised = world.places.at(town).nextRestock;  // players who find no goods are told this time
    EXPECT_GT(promised, world.now());
    // Some time has to pass between the two loadings. Otherwise a restock time counted anew from
    // Bruno's loading would equal the promised one, and the test would show nothing.
    tick(world, 5min);
    EXPECT_EQ(loadCargoes(bruno), 2);
    EXPECT_EQ(world.places.at(town).nextRestock, promised);
}

/// The card doubles the load. It ends while the collectors are on their way.
TEST_F(CollectorsTest, bringTheLoadPromisedByAnExpiredCard)
{
    anna.citizen().accountCards = {
        {.cardType = Cards::Explorer_Collection_Boost_Level_1, .endTime = world.now() + 1min}};
    EXPECT_EQ(sendCollectors(anna, 2), ERROR_CODE_OK);
    // Removing the card leaves only what was fixed at departure to explain 2 x 2 = 4 cargoes.
    anna.citizen().accountCards.clear();
    EXPECT_EQ(loadCargoes(anna), 4);
}

TEST_F(CollectorsTest, comeHomeAsQuicklyAsPromised)
{
    anna.citizen().accountCards = {{.cardType = Cards::Explorer_Speed_Boost_Level_5, .endTime = world.now() + 1min}};
    EXPECT_EQ(sendCollectors(anna, 1), ERROR_CODE_OK);
    const Explorer& party = anna.citizen().explorers.front();
    // Must be taken before loadCargoes(), after which the same dates describe the way home.
    const auto wayThere = party.EndDate - party.StartDate;
    anna.citizen().accountCards.clear();
    loadCargoes(anna);  // also sends the collectors home
    const auto wayHome = party.EndDate - party.StartDate;
    // Dividing by a second drops the fractions, in which the two durations may differ.
    EXPECT_EQ(wayHome / 1s, wayThere / 1s);
}

/// The bonus for a small load is less than one unit. Chance decides whether the load gets a whole unit or none, so the
/// test adds up many loads.
TEST_F(CollectorsTest, getTheBonusOfDocksAlsoForSmallLoads)
{
    constexpr int kRank = 9;
    constexpr int kLoadSize = 3;
    constexpr int kNumLoads = 200;
    for (Building docks : findByBuildingTypeList(world.visit(town)->shard, buildingTypes::Docks))
        docks.set_buildingUpgradeRank(kRank);
    int brought = 0;
    // Each round replaces the whole list with one party that is due now, so no load carries over
    // to the next round.
    for (int i = 0; i < kNumLoads; ++i) {
        anna.citizen().explorers = {{.UserID = anna.citizen().userID,
                                     .ShardID = shardID,
                                     .SettlementID = town,
                                     .State = ExplorerStates::Collect,
                                     .CommodityType = getCollectedGoods(town),
                                     .AmountRemaining = kLoadSize,
                                     .EndDate = world.now()}};
        moveCollectors(world, anna.citizen());
        brought += anna.citizen().explorers.front().AmountRemaining;
    }
    // The loads add up to 3 x 200 = 600 units before the bonus. The tolerance of 5% leaves room
    // for chance.
    const double promised = kLoadSize * kNumLoads * (1 + getTownDockBonusPercent(kRank) / 100.0);
    EXPECT_NEAR(brought, promised, 0.05 * promised);
}

TEST_F(CollectorsTest, areOnlyRefusedByOtherHouses)
{
    const auto createAlliance = [this](int64_t city, const char* name) {
        return world.places.at(city).allianceID = world.alliances.create(name).AllianceID;
    };
    const int64_t townsOwner = findForeignCity(world);
    const int32_t ownersAlliance = createAlliance(townsOwner, "Friends of Ceres");
    const int32_t annasAlliance = createAlliance(shardID, "Friends of Vesta");
    world.places.at(town).ownerShardID = townsOwner;

    using enum SenateGods;
    const auto setHouse = [this](int32_t alliance, SenateGods house) {
        world.alliances.find(alliance)->HouseID = houseIDOf(house);
    };
    // Without a house, the owner's alliance leaves the town open whatever Anna's house is. With
    // Mars, it is open only if Anna's alliance has Mars too. The last case must stay last, because
    // its houses, Mars against Venus, are still in force when the collectors arrive after the
    // loop.
    const struct {
        SenateGods ownersHouse;
        SenateGods annasHouse;
        bool isOpen;
    } cases[] = {
        {none, none, true}, {none, Venus, true}, {Mars, Mars, true}, {Mars, none, false}, {Mars, Venus, false}};
    for (const auto& [ownersHouse, annasHouse, isOpen] : cases) {
        setHouse(ownersAlliance, ownersHouse);
        setHouse(annasAlliance, annasHouse);
        EXPECT_EQ(sendCollectors(anna, 1), isOpen ? ERROR_CODE_OK : ERROR_CODE_SEND_EXPLORER__DONT_OWN_SETTLEMENT)
            << nameOf(ownersHouse) << ", " << nameOf(annasHouse);
    }
    EXPECT_EQ(loadCargoes(anna), 0) << "the house has changed since they set out";
    const Report report = newestReport(world, anna.userID);
    EXPECT_EQ(report.reportType, ReportTypes::Tax_Collecter_Returned);
    EXPECT_EQ(report.reportData2, 0) << "no goods";
}

}
