/*
 * Checks how legions, barbarians and carts find their way, how long they walk, whom they may fight
 * and where they stand, on small maps drawn as text. A spread function first fills the city's
 * LayerData; the traceback then reads it and stores the steps, so a route can only be asked for
 * after a spread to the same target. The combat tests change the city step by step between their
 * calls, so the order of their statements matters.
 */
#include "model/layer/BarbarianMoves.h"
#include "model/layer/Barbarians.h"
#include "model/layer/BlockingCircles.h"
#include "model/layer/Combat.h"
#include "model/layer/GridSpread.h"
#include "model/layer/Movement.h"
#include "model/tests/city/CityFixture.h"

#include <gmock/gmock.h>

#include <string>

using enum buildingTypes;

namespace {

/// A city with a map drawn in characters: # = rock, a = start, b = target, everything else grass. Its first tile is
/// (60, 20).
struct DrawnCity : TestCity {
    // The frame encloses columns 60 to 71 and rows 20 to 31, which leaves room for twelve rows of
    // twelve tiles. Tests that pass no rows get an empty field; `from` and `to` aren't set then,
    // so these tests name their tiles themselves.
    explicit DrawnCity(std::initializer_list<std::string_view> rows,
                       ShardType type = ShardType::PLAYER_LEVEL_1_MAINLAND)
        : TestCity(type)
    {
        // A frame of rock keeps routes on the drawn map.
        for (int x = 59; x <= 72; ++x) {
            tile(x, 19).set_type(logicType::Mountain);
            tile(x, 32).set_type(logicType::Mountain);
        }
        for (int y = 19; y <= 32; ++y) {
            tile(59, y).set_type(logicType::Mountain);
            tile(72, y).set_type(logicType::Mountain);
        }
        int y = 0;
        for (const std::string_view row : rows) {
            for (int x = 0; x < int(row.size()); ++x) {
                // Only rock changes the tile. The letters just record a position, so start and
                // target stay ordinary ground.
                if (row[x] == '#') tile(60 + x, 20 + y).set_type(logicType::Mountain);
                if (row[x] == 'a') from = {60 + x, 20 + y};
                if (row[x] == 'b') to = {60 + x, 20 + y};
            }
            ++y;
        }
    }
    /// The route from `from` to `to` as digits whose position on a numeric keypad shows the direction of each step.
    std::string route()
    {
        // The digits are in the order of the direction numbers: 8, 6, 2, 4 for straight steps,
        // then 9, 3, 1, 7 for diagonal ones. A stored direction leads from the target back to the
        // start, so it is reversed before the lookup.
        std::string digits;
        // Uses what the latest spread has left in `data`, so that spread must have been made
        // towards `to`.
        if (tracebackRoute(data, *this, entityType::LegionMarker, to).steps < 1) return "none";
        // The steps are stored from the target back to the start.
        for (const LayerData::RouteStep& step : data.route)
            digits.insert(digits.begin(), "86249317"[reverseDirections[step.direction]]);
        return digits;
    }
    IPoint from;
    IPoint to;
    // Shared by the spreads, which fill it, and the traceback, which adds the route.
    LayerData data;
};

TEST(Movement, findsTheWayOnDrawnMaps)
{
    DrawnCity city({"............", ".a..#.......", "....#.......", "....#...b...", "....#.......", "....#.......",
                    "............"});
    EXPECT_TRUE(spreadMovement(city.data, city, city.from, city.to, /*maximum=*/100));
    // From (61, 21) the digits lead over (64, 20), just above the rock, to (68, 23) in seven
    // steps. The way around the lower end takes at least nine.
    EXPECT_EQ(city.route(), "9663336");  // around the upper end of the rock, which is shorter
    // Seven steps are needed, so a limit of five has to end the search without a result.
    EXPECT_FALSE(spreadMovement(city.data, city, city.from, city.to, /*maximum=*/5));
    EXPECT_TRUE(spreadMovementDirc(city.data, city, city.from, city.to));
    EXPECT_NE(city.route(), "none");

    // Rock and frame shut the start into a pocket of four by three tiles. The limit of 1000 is far
    // higher than this map needs, so it can't be the reason for the failure.
    DrawnCity closed({"....#.......", ".a..#...b...", "....#.......", "#####......."});
    EXPECT_FALSE(spreadMovement(closed.data, closed, closed.from, closed.to, 1000));
    EXPECT_FALSE(spreadMovementDirc(closed.data, closed, closed.from, closed.to));
}

TEST(Movement, takesWholeCyclesOnFoot)
{
    DrawnCity city({"a...........b"});
    // A cycle lasts ten seconds. Eleven steps of a legion take 11'000 ms, which is stretched to
    // two cycles: 20'000 / 11 = 1818 for each step, rounded down. Ten steps fill one cycle exactly
    // and stay at 1000. The barbarian usually takes 10'000 for a step, so his 80'000 need no
    // stretching either.
    const struct {
        int steps;
        entityType walker;
        int timeOfStep;  // milliseconds; all but carts slow down to arrive at the end of a cycle
        int total;       // milliseconds at the usual speed
    } cases[] = {{1, entityType::LegionMarker, 10'000, 1000},
                 {1, entityType::TradeCart, 1000, 1000},
                 {10, entityType::LegionMarker, 1000, 10'000},
                 {11, entityType::LegionMarker, 1818, 11'000},
                 {8, entityType::Barbarian, 10'000, 80'000}};
    for (const auto& [steps, walker, timeOfStep, total] : cases) {
        // The longest case ends in column 71, the last one inside the frame.
        const IPoint target = city.from + IPoint(steps, 0);
        // Stops the test on failure, because route.front() below needs a route with at least one
        // step.
        ASSERT_TRUE(spreadMovement(city.data, city, city.from, target, 100));
        const TracedRoute route = tracebackRoute(city.data, city, walker, target);
        EXPECT_EQ(route.steps, steps);
        EXPECT_EQ(route.start, city.from);
        // The total isn't stretched: it stays at 11'000 for eleven steps, even though each of them
        // then lasts 1818.
        EXPECT_EQ(route.totalWalkTime, total);
        EXPECT_EQ(city.data.route.front().time, timeOfStep);
    }
}

TEST(Movement, ofLegionsKeepsAwayFromEnemies)
{
    DrawnCity city({"............", "............", "............", ".a........b.", "............", "............",
                    "............", "............", "............", "............", "............", "............"});
    const EPtr legion = city.addArmy(1, entityType::LegionMarker, city.from, PlayerID(1));
    EXPECT_TRUE(spreadMovementLegion(city.data, city, city.from, city.to, 200, legion, /*attackCityMode=*/false));
    EXPECT_EQ(city.route(), "666666666");
    constexpr int kReach = 2;
    const IPoint enemysTile(66, 22);
    EPtr enemy = city.addArmy(2, entityType::LegionMarker, enemysTile, PlayerID(2));
    enemy.set_E1_FriendToCity(false);
    // The level acts as the reach in tiles. The legion stands five columns away, so a reach of 2
    // leaves it free to move, while the 10 set further down holds it.
    enemy.set_E1_level(kReach);
    EXPECT_TRUE(canLegionMove(city, legion, kAllZones));
    // findForum() returns 0 if there is none. The next expectation depends on that, so the test
    // stops here otherwise.
    ASSERT_EQ(city.findForum(PlayerID(1)), 0);
    EXPECT_FALSE(can2EntitiesFight(city, legion, enemy));  // the legion's owner has no forum here to defend
    city.place(Forum, {20, 20}, 1);
    EXPECT_TRUE(can2EntitiesFight(city, legion, enemy));
    EXPECT_TRUE(spreadMovementLegion(city.data, city, city.from, city.to, 200, legion, /*attackCityMode=*/false));
    // The detour costs no extra step, since a diagonal step counts as one: 336666699 runs through
    // row 25, below the enemy's reach, and also has nine digits. Several such routes exist, so the
    // test checks the length and the tiles instead of one fixed route.
    EXPECT_EQ(city.route().size(), 9u);
    for (const IPoint tile : tilesOfRoute(city.data, city.to))
        EXPECT_FALSE(isWithin(tile, enemysTile, kReach)) << tile.ToString();
    enemy.set_E1_level(10);  // now it reaches the legion
    EXPECT_FALSE(canLegionMove(city, legion, kAllZones));
    // A legion that is held by an enemy may still attack it.
    EXPECT_EQ(canPlayerAttackLocationWithRangeCheck(city, legion, enemysTile), kAccepted);
    const IPoint outsideOfWalls(5, 60);
    EXPECT_FALSE(
        spreadMovementLegion(city.data, city, city.from, outsideOfWalls, 200, legion, /*attackCityMode=*/false));
}

TEST(Combat, allowsWhatTheServerAllows)
{
    // Huts of barbarians are attacked by friendly legions, buildings of players by unfriendly
    // ones. Whether an attack is allowed and how far the building blocks are separate results: on
    // a player's map, the hut that is switched off can't be attacked but keeps its radius of 4. On
    // the resource map it can be attacked even then.
    const struct {
        ShardType shard;
        buildingTypes type;
        bool isTurnedOn;  // the building
        bool isFriendly;  // the legion
        bool canAttack;
        int radius;
    } cases[] = {
        {ShardType::RESOURCE_Wood, BarbHall3, false, true, true, 7},
        {ShardType::PLAYER_LEVEL_1_MAINLAND, BarbHall3, false, true, false, 4},
        {ShardType::PLAYER_LEVEL_1_MAINLAND, BarbHall3, true, true, true, 4},
        {ShardType::PLAYER_LEVEL_1_MAINLAND, Barracks, true, true, false, 0},
        {ShardType::PLAYER_LEVEL_1_MAINLAND, Barracks, true, false, true, 6},
        {ShardType::PLAYER_LEVEL_1_MAINLAND, Forum, true, false, true, 2},
        {ShardType::PLAYER_LEVEL_1_MAINLAND, Well, true, false, false, 0},
        {ShardType::SACRED_SPACE_2_MAINLAND, BarbTreasure1, true, true, true, 4},
    };
    for (const auto& [shard, type, isTurnedOn, isFriendly, canAttack, radius] : cases) {
        DrawnCity city({}, shard);
        // The forum gets its owner's number as its ID, just as forum 1 belongs to player 1 in the
        // other tests.
        Building building = city.place(type, {66, 22}, type == Forum ? 2 : 20, PlayerID(2));
        building.set_turnedOn(isTurnedOn);
        // The radius of 6 expected for barracks comes from this field. The radii of the other
        // types are found without setting it.
        if (type == Barracks) building.set_B1_BlockingRadius(6);
        EPtr legion = city.addArmy(1, entityType::LegionMarker, {60, 20}, PlayerID(1));
        legion.set_E1_FriendToCity(isFriendly);
        const BuildingTarget target = canEntityAttackBuilding(city, legion, building);
        EXPECT_EQ(target.canAttack, canAttack) << nameOf(type) << ' ' << nameOf(shard);
        EXPECT_EQ(target.blockingRadius, radius) << nameOf(type) << ' ' << nameOf(shard);
    }
}

TEST(Combat, needsALivingLegionWithinReach)
{
    DrawnCity city({});
    Building hut = city.place(BarbHall1, {66, 22}, 20, PlayerID::Nobody);
    const IPoint besideHut(64, 22);
    EPtr legion = city.addArmy(1, entityType::LegionMarker, {60, 30}, PlayerID(1));
    using enum ErrorCodes;
    // This tile holds the hut, but it is six columns and eight rows away. The next one holds
    // nothing, which has to give a different error.
    EXPECT_EQ(canPlayerAttackLocationWithRangeCheck(city, legion, {66, 22}), ERROR_CODE_DO_BATTLE__NOT_CLOSE_TO_TARGET);
    EXPECT_EQ(canPlayerAttackLocationWithRangeCheck(city, legion, {70, 30}), ERROR_CODE_DO_BATTLE__NO_TARGET);
    EXPECT_TRUE(canLegionMove(city, legion, kAllZones));
    EXPECT_FALSE(canLegionLeave(city, legion, besideHut, kAllZones)) << "it would have to fight the hut first";
    // Moving the legion takes two parts: the combat layer is changed from the old tile to the new
    // one, and the legion gets a target, which must be set before arriveAtTarget() makes it the
    // legion's position.
    updateCombatLayerClient(city, legion, {60, 30}, besideHut);
    legion.set_E2_TargetX(int16_t(besideHut.x));
    legion.set_E2_TargetY(int16_t(besideHut.y));
    arriveAtTarget(legion);
    // The tile that the legion has left must be free again for others.
    EXPECT_EQ(city.tile(60, 30).combat(), 0);
    EXPECT_EQ(canPlayerAttackLocationWithRangeCheck(city, legion, {66, 22}), kAccepted);
    EXPECT_EQ(getAttackableItems(city, legion, /*ignoreDeadLegion=*/false, /*attackCityMode=*/false)
                  .attackableBuildings.size(),
              1u);
    // Beside an active hut the legion is held, although it could move before it came here.
    EXPECT_FALSE(canLegionMove(city, legion, kAllZones));
    EXPECT_FALSE(hasOnlyInactiveHutsInReach(city, legion, besideHut));
    hut.set_turnedOn(false);
    EXPECT_TRUE(hasOnlyInactiveHutsInReach(city, legion, besideHut));
    // There is no hut near this tile. The answer is then false, and not true as for a condition
    // that holds for all members of an empty set.
    EXPECT_FALSE(hasOnlyInactiveHutsInReach(city, legion, {30, 22}));
    // Switched on again, so that the legion's health is the only thing that differs from the
    // accepted attack above.
    hut.set_turnedOn(true);
    legion.set_E1_FortHealthPercent(0);
    EXPECT_EQ(canPlayerAttackLocation(city, legion, {66, 22}), ERROR_CODE_DO_BATTLE__INVALID_ATTACK);
}

TEST(Barbarians, wakeWhenSomethingIsBuiltNearTheirHut)
{
    DrawnCity city({});
    constexpr int kHutID = 20;
    city.place(BarbHall1, {66, 22}, kHutID, PlayerID::Nobody);
    constexpr int kSize = 2;  // of the new building
    // The new building is four columns and four rows away from the hut's first tile, which is
    // within the range of six.
    EXPECT_THAT(triggerBarbHalls2(city.data, city, {62, 26}, kSize, /*maxRange=*/6), testing::ElementsAre(kHutID));
    EXPECT_THAT(triggerBarbHalls2(city.data, city, {0, 26}, kSize, /*maxRange=*/60), testing::IsEmpty())
        << "nothing can be built at the edge of the map";
}

TEST(Barbarians, chooseBuildingsThatTheyCanDestroy)
{
    DrawnCity city({"a...#.......", "....#.......", "....#.......", "....#.......", "............"});
    EPtr barbarian = city.addArmy(1, entityType::Barbarian, city.from, PlayerID::Nobody);
    Building well = city.place(Well, {67, 20}, 20);
    // A building whose HPs are 0 is no target, as the last of the three searches below shows.
    well.set_HPs(100);
    const IPoint firstStep(61, 21);  // of the way to the well
    // The only gap in the rock is at (64, 24), exactly four diagonal steps from the start, so the
    // first step has to be diagonal too. With a limit of three the barbarian can't even reach the
    // gap.
    EXPECT_EQ(barbSpreadForBuildings(city.data, city, 100, barbarian, kNoLockedZone), firstStep);
    EXPECT_EQ(barbSpreadForBuildings(city.data, city, 3, barbarian, kNoLockedZone), std::nullopt);
    well.set_HPs(0);
    EXPECT_EQ(barbSpreadForBuildings(city.data, city, 100, barbarian, kNoLockedZone), std::nullopt);

    city.tile(70, 30).set_type(logicType::Ruin);
    EXPECT_EQ(barbSpreadTownRuin(city.data, city, city.from)->ruin, IPoint(70, 30));

    // One byte for each tile of the whole map, in a flat array whose positions come from
    // tileIndexOf().
    const std::vector<uint8_t> map = buildBarbRouteMap(city);
    EXPECT_EQ(map[tileIndexOf({64, 20})], 255);  // blocked
    EXPECT_EQ(map[tileIndexOf({10, 10})], 0);    // out of reach: steps are counted from roads, and there are none
}

TEST(Combat, placesLegionsAroundTheirTargetFromTheNearestCornerOn)
{
    // The places form a ring around the building. For one that is six tiles wide, offsets run from
    // -1 to 6, so a legion from the south-east starts at {6, 6}, which is tile (68, 28), and one
    // from the south-west at {-1, 6}. From the corner the places move away along both sides in
    // turn; which side comes first differs between the two types.
    const struct {
        buildingTypes type;
        IPoint legion;
        std::vector<IPoint> places;  // from the building's first tile, in the order in which legions take them
    } cases[] = {{StoneCircle, {90, 90}, {{6, 6}, {5, 6}, {6, 5}, {4, 6}, {6, 4}}},
                 {StoneCircle, {50, 90}, {{-1, 6}, {0, 6}, {-1, 5}}},
                 {BarbTreasure1, {90, 90}, {{3, 3}, {3, 2}, {2, 3}, {3, 1}}}};
    for (const auto& [type, from, places] : cases) {
        DrawnCity city({});
        const Building target = city.place(type, {62, 22}, 1);
        const EPtr legion = city.addArmy(1, entityType::LegionMarker, from, PlayerID(1));
        for (const IPoint offset : places) {
            const IPoint expected = IPoint(62, 22) + offset;
            EXPECT_EQ(findPlaceAtBuilding(city, legion, target), expected);
            // Marks the place as taken. Without this, the next call would find the same place
            // again.
            city.tile(expected).set_combat(1);
        }
    }
}

TEST(BlockingCircles, leadLegionsOutOfTheCity)
{
    // The road runs through the forum's middle, one tile past its first. The last two cases lie on
    // both sides of the border between east and west: middle column 56 is 44 tiles from the arch
    // at 100 and 45 from the one at 11, while column 55 is closer to 11. The entry is two tiles
    // inside of the arch.
    const struct {
        IPoint tile;   // of the forum
        IPoint entry;  // on the road, inside of the arch
        IPoint arch;
    } cases[] = {{{80, 50}, {81, 9}, {81, 7}},
                 {{80, 110}, {81, 153}, {81, 155}},
                 {{55, 80}, {98, 81}, {100, 81}},
                 {{54, 80}, {13, 81}, {11, 81}}};
    for (const auto& [tile, entry, arch] : cases) {
        TestCity city;
        const Building forum = city.place(Forum, tile, 1);
        EXPECT_EQ(getCityEntryExitLocation(forum, /*archLocation=*/false), entry);
        EXPECT_EQ(getCityEntryExitLocation(forum, /*archLocation=*/true), arch);
    }
}

}
