#include "world/trade/Supply.h"

#include "base/Find.h"
#include "model/rules/Explorers.h"
#include "model/rules/Services.h"
#include "model/rules/ShardIdentifier.h"
#include "world/World.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace {

/// Returns a number from 0 to 1 that looks random, but is always the same for the same arguments.
double drawFor(int32_t capitalXYID, Commodities commodity, int64_t turn)
{
    uint64_t bits = (uint64_t(uint32_t(capitalXYID)) << 32 | uint64_t(commodity)) + uint64_t(turn) * 1'000'003;
    // Each round of shifting and multiplying spreads the arguments' bits further over the result.
    for (const uint64_t factor : {0xbf58476d1ce4e5b9, 0x94d049bb133111eb, 0x9e3779b97f4a7c15})
        bits = (bits ^ bits >> 31) * factor;
    return double(bits >> 11) / double(uint64_t{1} << 53);
}

/// Knows how much of each commodity the capitals usually have.
class Supply {
public:
    explicit Supply(const MapDefinition& map) : m_map(map)
    {
        for (const MapDefinitionData& town : map.placesOf(ShardIdentifier::isResourceShard))
            m_goodsOfProvinces[town.provinceID].insert(getCollectedGoods(town.shardID));
        for (const SettlementDefinition& village : map.settlementLocations)
            m_goodsOfProvinces[village.provinceID].insert(getCollectedGoods(village.shardID));
    }

    /// Returns how many times the standard stock a capital usually has at this time: from 1/8 to 8.
    double factorOf(int32_t capitalXYID, Commodities commodity, DateTime time) const
    {
        // All of this is in powers of two: 1 doubles the stock, -1 halves it.
        constexpr double kSwing = 2;  // up and down
        constexpr double kLimit = 3;
        // Every two weeks the stock begins to move towards another amount, for each commodity and capital on a day of
        // its own.
        constexpr auto kTurn = 14 * 24h;
        constexpr int64_t kNoTurn = -1;
        const double turns =
            double(time.sinceYearOne() / 1h) / double(kTurn / 1h) + drawFor(capitalXYID, commodity, kNoTurn);
        const auto turn = int64_t(turns);
        const double draw = std::lerp(drawFor(capitalXYID, commodity, turn), drawFor(capitalXYID, commodity, turn + 1),
                                      turns - double(turn));
        const double power = powerOfOrigin(m_map.getProvinceID(capitalXYID), commodity) + kSwing * (2 * draw - 1);
        return std::exp2(std::clamp(power, -kLimit, kLimit));
    }

private:
    double powerOfOrigin(int provinceID, Commodities commodity) const
    {
        constexpr double kFromProvince = 1.5;
        constexpr double kFromNextProvince = 0;
        constexpr double kFromFarAway = -1.5;
        const auto makes = [&](int id) {
            const auto* goods = findIn(m_goodsOfProvinces, id);
            return goods && goods->contains(commodity);
        };
        if (makes(provinceID)) return kFromProvince;
        return std::ranges::any_of(m_map.provinceData[provinceID].connectedProvinceIDs, makes) ? kFromNextProvince
                                                                                               : kFromFarAway;
    }

    const MapDefinition& m_map;
    std::map<int, std::set<Commodities>> m_goodsOfProvinces;  // what their towns and villages give
};

}

void stockMarkets(World& world)
{
    constexpr auto kLongEnough = 100 * 24h;  // for the usual stocks
    tradeWithCapitals(world, world.now() - kLongEnough, world.now());
    for (Market& market : world.markets.markets) market.steppedAt.clear();  // nobody has seen other prices
}

void tradeWithCapitals(World& world, const Absence& absence)
{
    const DateTime lastMidnight = absence.from.startOf(24h);  // before the absence
    const DateTime lastButOne = absence.until.startOf(24h) - 24h;
    if (lastButOne > lastMidnight) tradeWithCapitals(world, lastMidnight, lastButOne);
}

void tradeWithCapitals(World& world, DateTime from, DateTime until)
{
    constexpr double kKeptPerDay = 1 - 1.0 / Market::kRestockDivisor;  // by Market::restock()
    const int64_t days = (until - from) / 24h;
    const double kept = std::pow(kKeptPerDay, days);
    const Supply supply(world.map);
    const Market& standard = *world.markets.find(0);
    for (Market& market : world.markets.markets) {
        for (int64_t day = 0; day < days; ++day) market.restock(until);
        for (const Commodities commodity : allGoods()) {
            // What the capital usually has in addition to the standard stock
            const double former = supply.factorOf(market.xyID, commodity, from) - 1;
            const double present = supply.factorOf(market.xyID, commodity, until) - 1;
            market.changeStock(commodity, std::llround(standard.stockOf(commodity) * (present - former * kept)), until);
        }
    }
}
