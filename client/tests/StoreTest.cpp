#include "client/store/CardTrade.h"

#include <gmock/gmock.h>

namespace {

TEST(CardTrade, staysWithinCardsAndPoints)
{
    constexpr Cards kCard{1};
    const int price = CardTrade(/*isSelling=*/false, 0, {}).priceOf(kCard);
    ASSERT_GT(price, 0);
    const auto numHeld = [](Cards) { return 2; };
    CardTrade buying(/*isSelling=*/false, 3 * price, numHeld);
    for (int i = 0; i < 5; ++i)
        if (buying.canAdd(kCard)) buying.add(kCard);
    EXPECT_EQ(buying.countOf(kCard), 3);
    EXPECT_EQ(buying.heldAfter(kCard), 5);
    EXPECT_EQ(buying.cardPointsAfter(), 0);
    buying.remove(kCard);
    EXPECT_THAT(buying.cards(), testing::ElementsAre(kCard, kCard));

    CardTrade selling(/*isSelling=*/true, 0, numHeld);
    for (int i = 0; i < 5; ++i)
        if (selling.canAdd(kCard)) selling.add(kCard);
    EXPECT_EQ(selling.countOf(kCard), 2);
    EXPECT_EQ(selling.heldAfter(kCard), 0);
    EXPECT_GT(selling.cardPointsAfter(), 0);
}

}
