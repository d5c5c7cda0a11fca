#include "model/empire/Market.h"

#include "model/rules/ShardIdentifier.h"
#include "model/rules/TradeRules.h"

#include <algorithm>

int32_t Market::stockOf(Commodities commodity) const
{
    const auto index = size_t(toInt(commodity));
    return index < commodityLevels.size() ? commodityLevels[index] : 0;
}

TradeNodeAccessStates Market::stateOf(Commodities commodity) const
{
    const auto index = size_t(toInt(commodity));
    return index < commodityStates.size() ? TradeNodeAccessStates(commodityStates[index])
                                          : TradeNodeAccessStates::Blocked;
}

void Markets::begin(const MapDefinition& map)
{
    constexpr int firstCargoes = 700;
    for (const auto& [xyID, place] : map.mapData) {
        const int64_t shardID = map.getShardIDFromXY(xyID);
        if (!ShardIdentifier::isCapitalShard(shardID) || find(shardID)) continue;
        Market& market = markets.emplace_back();
        market.shardID = shardID;
        market.xyID = xyID;
        for (size_t good = 1; good < market.commodityLevels.size(); ++good)
            market.commodityLevels[good] = firstCargoes * getCargoSizes(Commodities(int(good)));
    }
}

void Markets::lookAtOwners(const Places& places, const Alliances& alliances, DateTime now)
{
    for (Market& market : markets) {
        market.allianceID = places.allianceOf(market.shardID);
        market.house = alliances.houseOf(market.allianceID);
        market.isHeldByBarbarians = places.areBarbariansAt(market.shardID, now);
    }
}

Market* Markets::find(int64_t capitalShardID)
{
    const auto market = std::ranges::find(markets, static_cast<int32_t>(capitalShardID),
                                          [](const Market& one) { return static_cast<int32_t>(one.shardID); });
    return market != markets.end() ? &*market : nullptr;
}
