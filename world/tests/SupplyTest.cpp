/*
 * Checks how the stocks of the capitals, and the prices that follow from them, develop without
 * players. tradeWithCapitals() gets a span of time and changes `world.markets`, while the world's
 * clock stands still. So the same span can be run on several copies of the markets, and two of the
 * tests compare the results of such runs.
 */
#include "base/Find.h"
#include "model/rules/Services.h"
#include "model/rules/TradeRules.h"
#include "world/tests/Empire.h"
#include "world/trade/Supply.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <utility>

namespace {

/// The capitals of a world in which nobody plays.
struct SupplyTest : testing::Test {
    World world{std::make_unique<Database>(), loadEmpire(), kStart};

    /// Returns the prices of all commodities at a capital, in percent of the standard price.
    static std::vector<int> pricesAt(const Market& market)
    {
        // Rounded to the nearest percent and not cut off, as 100 * 1.15 is slightly less than 115
        // in floating point.
        std::vector<int> prices;
        for (const Commodities commodity : allGoods())
            prices.push_back(
                int(std::lround(100 * getTradeCapitalLevelAdjuster(commodity, market.stockOf(commodity)))));
        return prices;
    }
    std::vector<std::vector<int>> allPrices() const { return partOfEach(world.markets.markets, pricesAt); }
    // Doesn't move world.now(), so each call covers days from the same beginning.
    void passDays(int days) { tradeWithCapitals(world, world.now(), world.now() + days * 24h); }
};

TEST_F(SupplyTest, pricesDifferByCapitalAndChangeSlowly)
{
    const auto prices = allPrices();
    EXPECT_EQ(std::set(prices.begin(), prices.end()).size(), world.markets.markets.size()) << "all differ";
    for (const std::vector<int>& atCapital : prices) {
        // Each capital has to offer something cheap and something dear, at 90 or less and at 120
        // or more, with no price outside 80 to 140.
        EXPECT_LE(std::ranges::min(atCapital), 90);
        EXPECT_GE(std::ranges::max(atCapital), 120);
        EXPECT_GE(std::ranges::min(atCapital), 80);
        EXPECT_LE(std::ranges::max(atCapital), 140);
    }
    passDays(7);
    const auto later = allPrices();
    size_t all = 0;
    size_t changed = 0;
    for (size_t capital = 0; capital < prices.size(); ++capital)
        for (size_t goods = 0; goods < prices[capital].size(); ++goods) {
            ++all;
            changed += prices[capital][goods] != later[capital][goods];
        }
    // Of 100 prices, between 21 and 49 would have to differ after the week.
    EXPECT_GT(changed, all / 5);
    EXPECT_LT(changed, all / 2) << "a merchant can rely on most prices for a week";
}

TEST_F(SupplyTest, forgetsWhatPlayersHaveTraded)
{
    constexpr int kCargoes = 1000;
    constexpr auto kGoods = Commodities::Pottery;
    const int units = kCargoes * getCargoSizes(kGoods);
    const Markets untouched = world.markets;
    // Only the first capital gets the additional cargoes. `untouched` was copied before, so the
    // difference between the two runs is what remains of them.
    world.markets.markets.front().changeStock(kGoods, units, world.now());
    // Takes the markets by value, puts them into the world for the run and swaps them back. The
    // world has its own markets again afterwards, and the copy holds the result.
    const auto stockAfter = [&](int days, Markets markets) {
        std::swap(world.markets, markets);
        passDays(days);
        std::swap(world.markets, markets);
        return markets.markets.front().stockOf(kGoods);
    };
    // About a tenth of the surplus goes each day: of 1000 cargoes 900 are left after one day and,
    // as 0.9 to the power of 7 is 0.48, about 480 after a week.
    const struct {
        int days;
        double left;  // of the additional cargoes
    } cases[] = {{1, 0.9}, {7, 0.48}, {60, 0}};
    for (const auto& [days, left] : cases)
        EXPECT_NEAR(stockAfter(days, world.markets) - stockAfter(days, untouched), units * left, units * 0.01) << days;
}

TEST_F(SupplyTest, missesNoNightOfALongAbsence)
{
    const DateTime firstMidnight = kStart + 24h;
    const DateTime lastMidnight = kStart + 30 * 24h;
    const Markets marketsBefore = world.markets;
    for (DateTime midnight = firstMidnight; midnight <= lastMidnight; midnight += 24h)
        tradeWithCapitals(world, midnight - 24h, midnight);
    // Keeps the result of the 30 single nights and puts the old stocks back, so that the second
    // run starts from the same state.
    const Markets marketsOfRunningServer = std::exchange(world.markets, marketsBefore);

    // The absence reaches from the first evening to 19 hours after the last midnight, and the last
    // night is traded by a call of its own. Together both calls have to match the 30 nights above.
    tradeWithCapitals(world, Absence{{.from = kStart + 20h, .until = lastMidnight + 19h}});
    tradeWithCapitals(world, lastMidnight - 24h, lastMidnight);
    for (size_t capital = 0; capital < world.markets.markets.size(); ++capital)
        for (const Commodities goods : {Commodities::Wood, Commodities::Iron, Commodities::Wine}) {
            constexpr int kRounding = 20;  // up to a unit a night
            EXPECT_NEAR(world.markets.markets[capital].stockOf(goods),
                        marketsOfRunningServer.markets[capital].stockOf(goods), kRounding);
        }
}

}
