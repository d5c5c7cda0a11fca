#include "client/epochs/GloryPillars.h"

#include "base/Find.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

TEST(GloryPillars, smallHousesStayVisible)
{
    EXPECT_THAT(gloryMarks(0), ElementsAre(0, 1));
    // 0, the three highest powers of ten below the leader's glory, that glory, and twice as much.
    EXPECT_THAT(gloryMarks(12'345), ElementsAre(0, 100, 1000, 10'000, 12'345, 24'690));
    const std::vector<int32_t> marks = gloryMarks(12'345);
    EXPECT_EQ(heightOnScale(marks, 50), 0.5);
    EXPECT_EQ(heightOnScale(marks, 12'345), 4);

    std::vector<House> houses(kNumGods);
    for (int god = 0; god < kNumGods; ++god) {
        houses[god].HouseID = god;
        houses[god].Points = 100 * god;
    }
    houses[0].RoundsWon = 2;
    houses[5].Points = houses[6].Points;
    houses[6].EpochPoints = 1;  // decides a round that ends in a tie
    const std::vector<GloryPillar> pillars = gloryPillars(houses);
    EXPECT_THAT(partOfEach(pillars, [](const GloryPillar& pillar) { return toInt(pillar.god); }),
                ElementsAre(1, 3, 5, 6, 4, 2, 0));  // the leader in the middle
    EXPECT_EQ(pillars[3].rise, 1);
    EXPECT_EQ(pillars[6].rise, 0);
    EXPECT_EQ(pillars[6].flame, 4) << "the largest flame for the house that won the most rounds";
}

}
