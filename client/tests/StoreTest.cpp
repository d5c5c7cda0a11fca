#include "client/store/CardTrade.h"
#include "client/store/GloryPillars.h"

#include <gtest/gtest.h>

namespace {

TEST(GloryPillars, showTheSmallBesideTheLarge)
{
    EXPECT_EQ(gloryBrackets(0), (std::vector{0, 1}));
    EXPECT_EQ(gloryBrackets(12'345), (std::vector{0, 100, 1'000, 10'000, 12'345, 24'690}));
    const std::vector<int32_t> brackets = gloryBrackets(12'345);
    EXPECT_EQ(heightOnScale(brackets, 50), 0.5);
    EXPECT_EQ(heightOnScale(brackets, 12'345), 4);

    std::vector<House> houses(7);
    for (int god = 0; god < 7; ++god) {
        houses[size_t(god)].HouseID = god;
        houses[size_t(god)].Points = 100 * god;
    }
    houses[0].RoundsWon = 2;
    const std::vector<GloryPillar> pillars = gloryPillars(houses);
    const int order[] = {1, 3, 5, 6, 4, 2, 0};
    for (size_t i = 0; i < pillars.size(); ++i) EXPECT_EQ(toInt(pillars[i].god), order[i]) << i;
    EXPECT_EQ(pillars[3].rise, 1);
    EXPECT_EQ(pillars[6].rise, 0);
    EXPECT_EQ(pillars[6].flame, 4) << "he has won most";
}

TEST(CardTrade, staysWithinWhatHeHas)
{
    constexpr auto card = Cards(1);
    const int32_t price = CardTrade(false, 0, {}).priceOf(card);
    ASSERT_GT(price, 0);
    const auto held = [](Cards) { return 2; };
    CardTrade buying(false, 3 * price, held);
    for (int i = 0; i < 5; ++i)
        if (buying.canAdd(card)) buying.add(card);
    EXPECT_EQ(buying.countOf(card), 3);
    EXPECT_EQ(buying.heldAfter(card), 5);
    EXPECT_EQ(buying.cardPointsAfter(), 0);
    buying.remove(card);
    EXPECT_EQ(buying.cards(), (std::vector{1, 1}));

    CardTrade selling(true, 0, held);
    for (int i = 0; i < 5; ++i)
        if (selling.canAdd(card)) selling.add(card);
    EXPECT_EQ(selling.countOf(card), 2);
    EXPECT_EQ(selling.heldAfter(card), 0);
    EXPECT_GT(selling.cardPointsAfter(), 0);
}

}
