/*
 * Pins down the fixed rules that battles are calculated with: trigonometry, rounding, angles,
 * random numbers, the order of placement offsets and the tables of map setups. The expected values
 * are exact wherever a recorded battle could depend on them. No simulation runs here, the tests
 * call the functions directly and are independent of each other. A failure means that existing
 * battles may play out differently, even if the new result looks just as plausible.
 */
#include "battle/forts/FortItems.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "battle/simulation/CombatRand.h"
#include "battle/simulation/ExactMath.h"
#include "battle/simulation/Geometry.h"
#include "model/rules/Troops.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <set>

namespace battle {
namespace {

TEST(ExactMath, matchesTheStandardLibrary)
{
    // Covers -40 to 39.99 radians, which is several turns in both directions and includes 0. The
    // loop variable is the first argument of one arc tangent and the second of the other, so both
    // signs occur in both places.
    for (int i = -4000; i < 4000; ++i) {
        const double angle = i * 0.01;
        EXPECT_NEAR(sine(angle), std::sin(angle), 1e-15) << angle;
        EXPECT_NEAR(cosine(angle), std::cos(angle), 1e-15) << angle;
        EXPECT_NEAR(arcTangent(angle, 7), std::atan2(angle, 7), 1e-15);
        EXPECT_NEAR(arcTangent(3, angle), std::atan2(3, angle), 1e-15);
    }
}

TEST(ExactMath, roundsToFourDecimals)
{
    // Ties go to the even digit. 0.00015 is slightly less than a tie.
    for (const auto& [value, rounded] : {std::pair(0.00005, 0.0),
                                         {0.00025, 0.0002},
                                         {0.00035, 0.0004},
                                         {0.00015, 0.0001},
                                         {-0.00025, -0.0002},
                                         {1.23456, 1.2346}})
        EXPECT_EQ(roundToFourDecimals(value), rounded) << value;
}

TEST(Geometry, anglesRunClockwiseFromRowZero)
{
    // The last case differs from {-1, 0} in the sign of the zero. Recorded battles depend on its angle.
    const struct {
        float dx;
        float dy;
        float angle;
    } cases[] = {{0, -1, 0},   {1, -1, 45},  {1, 0, 90},    {0, 1, 180},
                 {-1, 1, 225}, {-1, 0, 270}, {-1, -1, 315}, {-1, -0.0f, -90}};
    // Compares without tolerance, since a facing that is off by the last bit could change a
    // recorded battle.
    for (const auto& [dx, dy, angle] : cases) EXPECT_EQ(getAngleToPoint(dx, dy), angle) << dx << " " << dy;
    EXPECT_EQ(getPointfromAngle(90).x, 1);
    EXPECT_LT(getPointfromAngle(90).y, 0);  // very small, but not 0
}

TEST(Geometry, turnsInTheShorterDirection)
{
    // The step is the most that one call turns. From 355 towards 10 by 8 gives 363, which wraps to
    // 3, and from 90 towards 92 by 5 stops at 92. If both directions are equally long, the angle
    // decreases: 0 towards 180 becomes 355.
    const struct {
        float facing;
        float desired;
        int step;
        float turned;
    } cases[] = {{350, 10, 5, 355}, {355, 10, 8, 3},  {10, 350, 5, 5}, {3, 350, 8, 355},
                 {0, 180, 5, 355},  {180, 0, 5, 175}, {90, 92, 5, 92}};
    for (const auto& [facing, desired, step, turned] : cases)
        EXPECT_EQ(rotateToNewfacing(facing, desired, step), turned);
}

/// Each battle uses the same 5000 numbers, made from a table of 2000, and starts again after the last.
TEST(RandomNumbers, areTheSameInEachBattle)
{
    constexpr int kNumbers = 5000;
    constexpr int kUnlimited = 65'536;  // above all numbers
    GameLib gameLib;
    EXPECT_EQ(gameLib.getRandomNumber(kUnlimited), 25'128);
    EXPECT_EQ(gameLib.getRandomNumber(100), 55);
    EXPECT_EQ(gameLib.getRandomNumber(100), 36);
    // Three numbers are drawn above, and this loop draws the other 4997. The next draw is then the
    // first number again, 25,128.
    for (int i = 3; i < kNumbers; ++i) gameLib.getRandomNumber(100);
    EXPECT_EQ(gameLib.getRandomNumber(kUnlimited), 25'128);
    EXPECT_EQ(CombatRand(/*seed=*/0).Next(kUnlimited), 16'464);
    const std::set different(randomValues().begin(), randomValues().end());
    EXPECT_EQ(different.size(), 1972u) << "28 of the 2000 numbers in the table repeat others";
}

TEST(PlacementOffsets, leadOutwardsInASpiral)
{
    // After the cell itself comes the ring at distance 1, then the ring at distance 2. Within a
    // ring the row above comes first, starting at its middle, then the sides, then the row below,
    // which ends with its middle. The order decides which free cell is found first, so it has to
    // stay as it is.
    const auto offsets = placementOffsets();
    const Cell first[] = {{0, 0},  {0, -1}, {-1, -1}, {1, -1}, {-1, 0},  {1, 0},
                          {-1, 1}, {1, 1},  {0, 1},   {0, -2}, {-1, -2}, {1, -2}};
    ASSERT_EQ(offsets.size(), 129u * 65u) << "columns and rows";
    EXPECT_TRUE(std::ranges::equal(first, offsets.first(std::size(first))));
}

TEST(MapDefinitions, idsSelectSetups)
{
    using namespace SBattleMapDefinitions;
    // Neighbouring IDs can share a setup: 0 and 2 give the same name, 3 the next one. The cases
    // sit mostly at the borders between groups, and IDs without a setup, including negative ones,
    // give an empty name.
    const std::pair<int, const char*> names[] = {{0, "GermanicArmy001A"},
                                                 {2, "GermanicArmy001A"},
                                                 {3, "GermanicArmy001D"},
                                                 {199, "GermanicArmy050B"},
                                                 {201, "GermanicArmy050B"},
                                                 {400, "GermanicCamp001A"},
                                                 {635, "GermanicCamp050B"},
                                                 {636, "GermanicCamp060A"},
                                                 {839, "GermanicStoneCircle010A"},
                                                 {900, ""},
                                                 {1715, ""},
                                                 {1717, "ItalianArmy010A"},
                                                 {1868, "ItalianArmy047A"},
                                                 {2250, "ItalianCamp043A"},
                                                 {2268, "ItalianCamp047A"},
                                                 {2276, "ItalianCamp050A"},
                                                 {2479, "ItalianCamp100A"},
                                                 {2480, ""},
                                                 {16800, ""},
                                                 {-1, ""}};
    for (const auto& [id, name] : names) EXPECT_EQ(getMapSetupName(id), name) << id;
    // Levels count from 0, so level 9 leads to a setup numbered 010. The two results appear in the
    // table above, as 1717 and 400.
    EXPECT_EQ(getMapSetupID(/*level=*/9, MapSetupTypes::Army, /*random=*/1, eRace::ItalianPirates), 1717);
    EXPECT_EQ(getMapSetupID(/*level=*/0, MapSetupTypes::Hut, /*random=*/0, eRace::Picts), 400);
}

/// A battle needs exactly one chief, whose death ends it.
TEST(MapDefinitions, everySetupIsValid)
{
    using namespace SBattleMapDefinitions;
    constexpr int kEndOfIds = 16'800;
    constexpr size_t kBytesOfRock = 3;
    constexpr size_t kTooFewRocks = 78;
    int withUnits = 0;
    int withBuildings = 0;
    for (int id = 0; id < kEndOfIds; ++id) {
        const auto units = getUnitDefinitions(id);
        // Adds 1 for a setup that exists, even if its list is empty.
        withUnits += units.has_value();
        withBuildings += getBuildingDefinitions(id).has_value();
        // An existing but empty list is allowed and has no chief to count. ID 2250 at the end of
        // this test is such a case.
        if (!units || units->empty()) continue;
        // The first byte of a placed unit is its type.
        const auto isChief = [](const Placed& unit) { return isTroopTypeACaptain(eTroopType(unit[0])); };
        EXPECT_EQ(std::ranges::count_if(*units, isChief), 1) << id;
        // The definitions are a flat run of bytes, three for each rock, so the size has to exceed
        // 78 * 3 = 234.
        EXPECT_GT(getRockDefinitions(id).size(), kTooFewRocks * kBytesOfRock) << id;
    }
    EXPECT_EQ(withUnits, 1568);
    EXPECT_EQ(withBuildings, 1258);
    const Placed chief{uint8_t(eTroopType::germanicChief), 14, 35, 1};
    EXPECT_EQ(getUnitDefinitions(0)->front(), chief);
    EXPECT_EQ(getRockDefinitions(0).size(), 176 * kBytesOfRock);
    // This ID has a value, so it counts towards withUnits, but the value is an empty list.
    constexpr int kIdWithoutUnits = 2250;
    EXPECT_TRUE(getUnitDefinitions(kIdWithoutUnits)->empty());
}

}
}
