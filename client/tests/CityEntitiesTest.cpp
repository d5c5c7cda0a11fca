/*
 * Checks which figures move through a city at a given moment, and how strong an army looks. The
 * fixture founds a suburb in a new shard. A test then writes a walk, a march or a trade into the
 * shard, lets ClientEntities take it in with createActiveEntityList, and asks for the figures at
 * chosen times through figure(). The time is passed in as a number, so nothing has to wait, and
 * the expected positions follow from simple arithmetic.
 */
#include "base/Find.h"
#include "client/city/entities/CharacterLook.h"
#include "client/city/entities/ClientEntities.h"
#include "client/tests/WalkingBarbarian.h"
#include "model/layer/Combat.h"
#include "model/rules/PlaceOfType.h"
#include "model/shard/PlayerSlots.h"
#include "world/maker/CityMaker.h"

#include <gmock/gmock.h>

namespace {

struct CityEntities : testing::Test {
    static constexpr int kBarbarianID = 40;
    Shard shard{placeOfType(ShardType::PLAYER_LEVEL_1_MAINLAND), /*provinceLevel=*/3};
    ClientEntities entities;
    Suburb suburb;

    void SetUp() override
    {
        makeCity(shard);
        suburb = settle(shard, 1, {.userID = 1, .name = "Anna"}).value();
    }
    EPtr legion() { return *shard.getEPtr(suburb.legionEntityID); }
    // Gives null if no figure matches, so the same helper also proves that something has vanished.
    const EntityFigure* figure(int64_t now, auto&& isWanted)
    {
        const auto& figures = entities.getPotentiallyVisableEntities(shard, now);
        return findWhere(figures, isWanted);
    }
};

TEST_F(CityEntities, walkFromTileToTileInTheirTime)
{
    const IPoint from = tileOf(legion()) + IPoint(3, 0);
    const EPtr barbarian = addBarbarian(shard, kBarbarianID, from, from + IPoint(2, 0), 20'000);
    entities.createActiveEntityList(shard, 90'000);
    const auto isBarbarian = [&](const EntityFigure& figure) { return figure.id == barbarian.entityID(); };
    // The walk covers 2 tiles in 20'000, from 100'000 to 120'000. At 105'000 a quarter of it is
    // done, which is half a tile. Before and after the walk the figure stands still at its start
    // or its goal.
    const struct {
        int64_t now;
        float x;  // tiles from the start
        bool isMoving;
    } moments[] = {
        {90'000, 0, false}, {105'000, 0.5f, true}, {115'000, 1.5f, true}, {120'000, 2, false}, {500'000, 2, false}};
    for (const auto& [now, x, isMoving] : moments) {
        const EntityFigure* moved = figure(now, isBarbarian);
        ASSERT_TRUE(moved);
        EXPECT_THAT(moved->x, testing::FloatEq(float(from.x) + x)) << now;
        EXPECT_EQ(moved->isMoving, isMoving) << now;
    }
    // No refresh follows, so the query itself must notice the new state and leave the figure out.
    shard.getEPtr(kBarbarianID)->set_E1_State(eStates::dying);
    EXPECT_FALSE(figure(500'000, isBarbarian));
}

TEST_F(CityEntities, aLegionThatTheServerHasMovedMarchesThere)
{
    entities.createActiveEntityList(shard, 0);
    const IPoint from = tileOf(legion());
    const EPtr movedLegion = legion();
    moveLegionTo(shard, movedLegion, from + IPoint(4, 0));
    // The first refresh has recorded the old place, and this one finds the legion elsewhere. The
    // march therefore starts at 1000 and ends at 1000 + 4 * 130 = 1520, long before the last check
    // at 5000.
    entities.createActiveEntityList(shard, 1000);
    const auto isMovedLegion = [&](const EntityFigure& figure) { return figure.id == movedLegion.entityID(); };
    // After two of the four tiles; a legion needs 130 milliseconds for each.
    const float xOnTheWay = figure(1260, isMovedLegion)->x;
    EXPECT_GT(xOnTheWay, float(from.x + 1));
    EXPECT_LT(xOnTheWay, float(from.x + 3));
    EXPECT_EQ(figure(5000, isMovedLegion)->x, float(from.x + 4));
}

TEST_F(CityEntities, tradeSendsCartsAndShips)
{
    constexpr int64_t kSale = 1'000'000;  // game ticks
    constexpr int64_t kOnTheWay = kSale + 10'500;
    setRecentTrade(*shard.getShardResourcePtr(suburb.forumID), Commodities::Wine, /*isPurchase=*/false, kSale);
    shard.variables().set_VAR1_DockShipmentOut(0, Commodities::Oil);
    shard.variables().set_VAR5_Dock_ExportLastTime(0, kSale);
    entities.createActiveEntityList(shard, kSale + 1000);
    const auto hasType = [](entityType type) {
        return [type](const EntityFigure& figure) { return figure.type == type; };
    };
    const EntityFigure* cart = figure(kOnTheWay, hasType(entityType::TradeCart));
    ASSERT_TRUE(cart);
    EXPECT_TRUE(cart->isMoving);
    EXPECT_EQ(cart->commodity, Commodities::Wine);
    EXPECT_TRUE(shard.tile(int(cart->x), int(cart->y)).isRoad() || shard.tile(int(cart->x), int(cart->y)).isBuilding());
    const EntityFigure* ship = figure(kOnTheWay, hasType(entityType::DockShip));
    ASSERT_TRUE(ship);
    constexpr float kDockX = 61;
    EXPECT_LT(ship->x, kDockX);                                // it leaves to the west
    EXPECT_EQ(std::abs(ship->y - std::floor(ship->y)), 0.5f);  // between two tiles of water
    // The ship's voyage is over by then, although the shipment is still recorded in the shard.
    EXPECT_FALSE(figure(kSale + 900'000, hasType(entityType::DockShip)));
}

TEST(CharacterLook, growsWithTheArmy)
{
    // The sizes lie on both sides of a step: 2 and 3 cohorts, or strengths 9 and 10, separate band
    // 1 from band 2. The two kinds of army have different scales.
    const struct {
        bool isLegion;
        int size;  // cohorts of a legion, strength of barbarians
        int band;
    } cases[] = {{true, 2, 1},  {true, 3, 2},   {true, 12, 4},  {true, 13, 5},  {true, 15, 6},
                 {false, 9, 1}, {false, 10, 2}, {false, 35, 4}, {false, 36, 5}, {false, 48, 6}};
    for (const auto& [isLegion, size, band] : cases) EXPECT_EQ(getStrengthBandForArmy(isLegion, size), band) << size;
}

}
