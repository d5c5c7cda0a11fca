/*
 * Follows goods between a city's wharves and the capitals, from a player's request to the landing
 * of the ship. Requests go through the visitors Anna and Bruno, and time passes by tick(), pass()
 * or skipTime(), depending on whether a server is meant to run. The capital's stock changes as
 * soon as a ship sails, but the wharves get an import only after the journey and a minute of
 * unloading. Many checks therefore depend on the exact moment at which the wharves are filled or
 * emptied.
 */
#include "base/Find.h"
#include "model/city/Council.h"
#include "model/city/Docks.h"
#include "model/city/Wharves.h"
#include "model/records/BuildingCalls.h"
#include "model/records/TradeCalls.h"
#include "model/rules/Buildings.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Relocation.h"
#include "model/rules/TradeRules.h"
#include "model/shard/ShardFiles.h"
#include "world/tests/TwoPlayers.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

/// Two neighbours, and the capital with which their city trades.
struct TradeTest : TwoPlayers {
    int64_t capital = 0;
    static constexpr int kDock = 2;
    Commodities goods = Commodities::nothing;
    int cargo = 0;  // units in one cargo

    void SetUp() override
    {
        TwoPlayers::SetUp();
        capital = marketOfCity(world.map, shardID);
        // Imports cost these points, so both players get some to spend.
        for (const Visitor* visitor : {&anna, &bruno}) visitor->citizen().imperialPointsOverflow = 100;
        // The goods depend on the city's wharves. They have to be known before the size of a cargo
        // and before the wharves are filled.
        goods = getWharfCommodityScrollOrder(city(), Commodities::nothing).front();
        cargo = getCargoSizes(goods);
        // Half full, so that there is both room for imports and stock for exports.
        fillWharves(0.5);
    }
    Market& market() { return *world.markets.find(capital); }
    /// Returns the units of the goods in the city's wharves.
    int stockInWharves() { return int(getWharfStock(city(), goods)); }
    // The `::` is needed, as the method's name hides the free function with three parameters.
    void fillWharves(double share) { ::fillWharves(city(), goods, share); }
    /// Lets three cargoes wait at a dock, each for a ship of its own. The first ship sails after `delay` game ticks.
    void queueExports(Shard& shard, int dock, int64_t delay) const
    {
        for (int i = 0; i < 3; ++i) addDockExport(shard, dock, {goods, 1, PlayerID(1)});
        // Game ticks are milliseconds, so callers pass a duration divided by 1ms.
        setDockExportNextTime(shard, dock, shard.gameTick() + delay);
    }
    // Imports are ordered in units, hence the product with `cargo`. DockExportParams counts whole
    // cargoes instead.
    ImportExportParams importOf(int cargoes) const
    {
        return {.thisShardID = shardID,
                .capitalShardID = capital,
                .dockID = kDock,
                .commodity = goods,
                .amount = cargoes * cargo,
                .import = true};
    }
};

TEST_F(TradeTest, importsArriveByShip)
{
    const int marketsStock = market().stockOf(goods);
    const int stockBefore = stockInWharves();
    // Each case changes an otherwise valid order for one cargo, so that only the change can be the
    // reason for the refusal.
    const struct {
        const char* reason;
        std::function<void(ImportExportParams&)> change;
        ErrorCodes refusal;
    } cases[] = {
        {"an export", [](auto& load) { load.import = false; }, ERROR_CODE_FEATURE_UNAVAILABLE},
        {"no capital", [&](auto& load) { load.capitalShardID = shardID; }, ERROR_CODE_IMPORT_EXPORT__INCORRECT_SHARDS},
        {"no dock", [](auto& load) { load.dockID = 5; }, ERROR_CODE_IMPORT_EXPORT__INVALID_DOCK},
        {"the dock's second berth", [](auto& load) { load.subDock = 1; }, ERROR_CODE_IMPORT_EXPORT__NO_AVAILABLE_SLOTS},
        {"half a cargo", [&](auto& load) { load.amount -= cargo / 2; },
         ERROR_CODE_IMPORT_EXPORT__ILLEGAL_COMMODITY_AMOUNT},
        {"nothing", [](auto& load) { load.amount = 0; }, ERROR_CODE_IMPORT_EXPORT__ILLEGAL_COMMODITY_AMOUNT},
        {"without a wharf",
         [](auto& load) {
             load.commodity = Commodities::Cushions;
             load.amount = 1;
         },
         ERROR_CODE_IMPORT_EXPORT__ILLEGAL_COMMODITY},
        {"too much", [&](auto& load) { load.amount = 1000 * cargo; },
         ERROR_CODE_IMPORT_EXPORT__NOT_ENOUGH_CARRY_CAPACITY},
    };
    for (const auto& [reason, change, refusal] : cases) {
        ImportExportParams load = importOf(1);
        change(load);
        EXPECT_EQ(anna.call(load).ErrorCode, toInt(refusal)) << reason;
    }
    const auto sent = anna.call(importOf(2));
    ASSERT_TRUE(sent.Success) << sent.ErrorCode;
    // Compared with the stock from before the refused orders, so this also shows that none of them
    // has taken anything. The goods leave the capital with the order, not on arrival.
    EXPECT_EQ(market().stockOf(goods), marketsStock - 2 * cargo);
    EXPECT_LT(sent.imperialPointsOverflow, 100);
    // A berth takes one import at a time, even if another player orders the second.
    EXPECT_EQ(bruno.call(importOf(1)).ErrorCode, toInt(ERROR_CODE_IMPORT_EXPORT__DOCK_TRADE_ALREADY_IN_PROGRESS));
    ASSERT_EQ(world.ships.ships.size(), 1u) << "the map shows the ship";
    // Neighbours get a report of the trade, the player who ordered it doesn't.
    EXPECT_TRUE(bruno.citizen().hasNewReports);
    EXPECT_FALSE(anna.citizen().hasNewReports);

    const auto journey = sent.arrivalTime - sent.startTime;
    ASSERT_GT(journey, 1min);
    tick(world, journey + 90s);  // includes a minute for unloading
    EXPECT_EQ(stockInWharves(), stockBefore + 2 * cargo);
    EXPECT_TRUE(world.ships.ships.empty());
    EXPECT_EQ(getDocksInfo(city(), *getDockOfTarget(city(), kDock)).lastImportAmount, 2 * cargo);
    EXPECT_TRUE(bruno.call(importOf(1)).Success) << "the berth is free again";
}

TEST_F(TradeTest, aShipWaitsUntilTheWharvesHaveRoom)
{
    const auto sent = anna.call(importOf(2));
    ASSERT_TRUE(sent.Success) << sent.ErrorCode;
    const auto journey = sent.arrivalTime - sent.startTime;
    // Stops 30 seconds before the arrival. The 70 seconds after filling the wharves then reach 40
    // seconds beyond it.
    tick(world, journey - 30s);
    fillWharves(1);  // not earlier, as neighbours would export goods and make room
    tick(world, 70s);
    ASSERT_EQ(world.ships.ships.size(), 1u);
    // Read from the ship rather than assumed to be two cargoes, so the check still holds if a part
    // found room.
    const int waitingGoods = world.ships.ships.front().Amount;
    EXPECT_GT(waitingGoods, 0) << "nothing is lost";
    fillWharves(0.5);
    const int stockBefore = stockInWharves();
    // Enough for the next attempt after ten minutes and the minute of unloading.
    tick(world, 12min);  // the ship tries again every ten minutes
    EXPECT_TRUE(world.ships.ships.empty());
    EXPECT_EQ(stockInWharves(), stockBefore + waitingGoods);
}

TEST_F(TradeTest, importsStayForADay)
{
    const int capacity = getWharfCapacity(city(), goods);
    // Orders as many whole cargoes as fit. The division rounds down, so the wharves get exactly
    // full only if the free room is a multiple of a cargo.
    const auto sent = anna.call(importOf((capacity - stockInWharves()) / cargo));
    ASSERT_TRUE(sent.Success) << sent.ErrorCode;
    tick(world, sent.arrivalTime - sent.startTime + 90s);
    ASSERT_EQ(stockInWharves(), capacity);
    const Commodities otherGoods = getWharfCommodityScrollOrder(city(), Commodities::nothing).back();
    // A later import of other goods at the same dock must not end the protection of the first.
    storeLastDockTrade(city(), TradeDirection::Import, otherGoods, 1, kDock);  // the dock's next ship
    // Longer than a day, so the goods would lose their protection here if the absence counted.
    skipTime(world, 30h);
    EXPECT_EQ(stockInWharves(), capacity) << "the server's absence doesn't count";
    world.pass(1h);
    EXPECT_EQ(stockInWharves(), capacity) << "neither merchants nor simulated neighbours fetch it";
    // The protection has to end at some time, so that others can use the goods again.
    world.pass(5h);
    EXPECT_LT(stockInWharves(), capacity);
}

/// Unloading takes a minute. Neighbours' actions in that time must not cost any cargo.
TEST_F(TradeTest, anUnloadingShipKeepsItsRoom)
{
    const auto sent = anna.call(importOf(2));
    ASSERT_TRUE(sent.Success) << sent.ErrorCode;
    // Ten seconds after the arrival the ship is in the middle of unloading, as the next line makes
    // sure.
    tick(world, sent.arrivalTime - sent.startTime + 10s);
    ASSERT_FALSE(getActiveWharfDeliveries(city()).empty());
    // With empty wharves, only the cargo being unloaded can be the reason for the refusal below.
    fillWharves(0);

    const ChangeWharfTypeParams change{.thisShardID = shardID,
                                       .buildingID = getWharfBuildings(city(), goods).front().buildingID,
                                       .buildType = buildingTypes::Wharf_Empty};
    makeLeader(city(), slotOf(bruno));
    EXPECT_EQ(bruno.call(change).ErrorCode, toInt(ERROR_CODE_CHANGEWHARFTYPE__NO_ROOM_FOR_COMMODITIES));

    const int capacity = getWharfCapacity(city(), goods);
    // Bruno has and offers more than fits, so the amount he can sell shows the free room. In
    // wharves for ten cargoes it would be eight.
    slotOf(bruno).setCommodity(goods, 2 * capacity);
    const WharfTradeParams sale{.thisShardID = shardID, .commodity = goods, .amount = 2 * capacity};
    EXPECT_EQ(bruno.call(sale).actualAmount, capacity - 2 * cargo) << "the ship's cargo keeps its room";
    fillWharves(1);  // leaves no room for the cargo
    // The minute of unloading ends in this time, but the full wharves can't take the cargo.
    tick(world, 90s);
    // Three cargoes of room minus the two from the ship leave the wharves one cargo short of full.
    // The amount is given in tenths of a unit.
    takeWharfGoods(city(), goods, 3 * cargo * kTenthsPerUnit);  // the ship brings two cargoes
    tick(world, 20s);
    EXPECT_EQ(stockInWharves(), capacity - cargo) << "the ship has waited";
}

TEST_F(TradeTest, aShipAtSeaKeepsTheLastWharfForItsCargo)
{
    makeLeader(city(), slotOf(bruno));
    ASSERT_TRUE(anna.call(importOf(1)).Success);
    // Leaves nothing in stock, so that only the cargo at sea can keep a wharf from being changed.
    // No time passes in this test, so the ship doesn't arrive.
    fillWharves(0);
    ChangeWharfTypeParams change{.thisShardID = shardID, .buildType = buildingTypes::Wharf_Empty};
    // The number is taken once and counted down, while the list is read anew for each request, as
    // a changed wharf drops out of it. With three wharves, two can be changed and the third is
    // refused.
    for (size_t numWharves = getWharfBuildings(city(), goods).size(); numWharves > 0; --numWharves) {
        change.buildingID = getWharfBuildings(city(), goods).front().buildingID;
        EXPECT_EQ(bruno.call(change).ErrorCode,
                  toInt(numWharves > 1 ? ERROR_CODE_OK : ERROR_CODE_CHANGEWHARFTYPE__NO_ROOM_FOR_COMMODITIES));
    }
}

TEST_F(TradeTest, exportsReachTheCapital)
{
    const int marketsStock = market().stockOf(goods);
    const int stockBefore = stockInWharves();
    // One whole cargo, not one unit: the stock falls by `cargo` below.
    DockExportParams ship{.thisShardID = shardID, .dockTarget = kDock, .commodity = goods, .amount = 1};
    const auto sent = anna.call(ship);
    ASSERT_TRUE(sent.Success) << sent.ErrorCode;
    EXPECT_TRUE(sent.shipmentSent);
    EXPECT_EQ(stockInWharves(), stockBefore - cargo);
    // The capital gets the goods when the ship sails, although the ship is still on the map.
    EXPECT_EQ(market().stockOf(goods), marketsStock + cargo);
    ASSERT_EQ(world.ships.ships.size(), 1u);
    EXPECT_EQ(world.ships.ships.front().DestShardID, capital);

    // The next cargo waits until the dock's next ship sails.
    const auto queued = bruno.call(ship);
    ASSERT_TRUE(queued.Success) << queued.ErrorCode;
    EXPECT_FALSE(queued.shipmentSent);
    EXPECT_EQ(market().stockOf(goods), marketsStock + cargo);
    // Both times are game ticks in milliseconds. Ten seconds more let the cycle with the departure
    // pass.
    tick(world, (sent.nextShipmentTime - sent.sentTick) * 1ms + 10s);
    EXPECT_EQ(market().stockOf(goods), marketsStock + 2 * cargo);

    // Leaves exactly one cargo, so an order for two has to fail.
    takeWharfGoods(city(), goods, (stockInWharves() - cargo) * kTenthsPerUnit);
    ship.amount = 2;
    EXPECT_EQ(anna.call(ship).ErrorCode, toInt(ERROR_CODE_IMPORT_EXPORT__NOT_ENOUGH_COMMODITIES_IN_WHARFS));
}

TEST_F(TradeTest, aHouseCanCloseItsCapitals)
{
    // Looks for a capital that nobody owns, which is the case if the owner's ID is below 1.
    const auto* farMarket = findWhere(world.markets.markets, [&](const Market& market) {
        return world.map.levelOf(market.shardID) == kInnerEmpire && world.places.ownerOf(market.shardID) < 1;
    });
    ASSERT_TRUE(farMarket);
    const int64_t farCapital = farMarket->shardID;
    const auto close = [&](Visitor& visitor) {
        const CapitalStateChangeParams request{.capitalShardID = farCapital,
                                               .commodity = Commodities::fakeAllCommodities,
                                               .state = TradeNodeAccessStates::House};
        return ErrorCodes(visitor.call(request).ErrorCode);
    };
    EXPECT_EQ(close(anna), ERROR_CODE_CAPITAL_STATE_CHANGE__UNOWNED);

    // Anna's city owns the capital, but her alliance belongs to no house yet.
    for (const auto& [princeps, name] : {std::pair(&anna, "Friends of Vesta"), {&bruno, "Friends of Ceres"}})
        foundAlliance(world, name, {princeps->userID});
    // The test sets the owner directly in the places. The markets learn of it only by
    // updateOwners(), which has to follow each such change.
    world.places.at(farCapital).ownerShardID = shardID;
    world.places.at(shardID).allianceID = world.alliances.allianceOf(anna.userID)->AllianceID;
    world.markets.updateOwners(world.places, world.alliances, world.now());
    EXPECT_EQ(close(anna), ERROR_CODE_CAPITAL_STATE_CHANGE__UNALIGNED_HOUSE);
    // Makes the visitor's alliance join a house and lead it. The markets are updated last, as they
    // need the new house.
    const auto leadHouse = [&](const Visitor& visitor, SenateGods house) {
        Alliance& alliance = *world.alliances.allianceOf(visitor.userID);
        world.alliances.joinHouse(alliance, house, world.now());
        alliance.alliancePositionWithinHouse = AlliancePositions::HouseDux;
        world.markets.updateOwners(world.places, world.alliances, world.now());
    };
    leadHouse(anna, SenateGods::Mars);
    leadHouse(bruno, SenateGods::Venus);
    // Bruno lives in the city that owns the capital, but his house is another one. Anna's rank and
    // house both fit.
    EXPECT_EQ(close(bruno), ERROR_CODE_CAPITAL_STATE_CHANGE__WRONG_HOUSE);
    EXPECT_EQ(close(anna), ERROR_CODE_OK);

    ImportExportParams load = importOf(1);
    load.capitalShardID = farCapital;
    // Both order for the same city, so it is the player's house that decides, not the city.
    EXPECT_EQ(bruno.call(load).ErrorCode, toInt(ERROR_CODE_IMPORT_EXPORT__ACCESS_HOUSE_BLOCKED));
    EXPECT_TRUE(anna.call(load).Success);

    // After a change of the owner the capital is open again.
    world.places.at(farCapital).ownerShardID = -1;
    // Only after the markets know that the owner is gone can the restrictions be recognized as
    // former ones.
    world.markets.updateOwners(world.places, world.alliances, world.now());
    world.markets.liftFormerRestrictions();
    EXPECT_EQ(world.markets.find(farCapital)->stateOf(goods), TradeNodeAccessStates::Public);
}

TEST_F(TradeTest, aCityThatAwakesForItsCargoSendsItsOwnShips)
{
    const int64_t foreign = findForeignCity(world);
    ASSERT_TRUE(world.visit(foreign));
    Shard& abroad = world.city(foreign)->shard;
    // The first ships are due two hours from now, which is one hour into the longer absence below.
    for (int dock = 1; dock <= kNumDocks; ++dock) queueExports(abroad, dock, 2h / 1ms);
    skipTime(world, 1h);
    for (int i = 0; i < 3; ++i) {
        TradeShipment& ship = world.ships.sail(capital, foreign, EmpireTradeTypes::FromNodeToCity);
        ship.CommodityType = goods;
        ship.Amount = cargo;
        ship.DockTarget = kDock;
        // The three ships land a second apart, four hours into the absence, when the city's own
        // exports are already under way.
        ship.ArrivalDate = world.now() + 4h + i * 1s;
    }
    skipTime(world, 5h);
    // Eight ships are two from each of four docks. Fewer would mean missed departures, more that
    // cargoes sailed too early or that imports are still at sea.
    EXPECT_EQ(world.ships.ships.size(), 8u) << "each dock has sent two of its three cargoes";
    EXPECT_EQ(std::ranges::count(world.ships.ships, foreign, &TradeShipment::SourceShardID), 8)
        << "the ships to the city have landed";
}

/// Clients that watch the city need each of its updates.
TEST_F(TradeTest, lateCyclesWithDeparturesPublishAllUpdates)
{
    // The four docks are due after 15, 25, 35 and 45 seconds, all within the 50 seconds that are
    // made up for below.
    for (int dock = 1; dock <= kNumDocks; ++dock) queueExports(city(), dock, (5s + dock * 10s) / 1ms);
    world.tick();
    world.worlds.worksInSteps = true;
    // Read after the tick, so that only the updates of the late cycles count.
    const int64_t before = world.updateID();
    // With worksInSteps set, the work is left to the calls of doNextStep() that follow.
    world.keepUp(world.machineNow() + 50s);
    while (world.worlds.doNextStep() == 0ms) continue;  // the next step is due at once
    // One update for each of the four departures, and one more.
    ASSERT_EQ(world.updateID(), before + 5);
    // Looks for each file in between, as the last number alone wouldn't reveal a gap.
    for (int64_t update = before + 1; update <= world.updateID(); ++update)
        EXPECT_TRUE(world.file(ShardFiles::updatePath(shardID, update))) << update - before;
}

}
