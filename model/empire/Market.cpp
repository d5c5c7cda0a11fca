#include "model/empire/Market.h"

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

Market* Markets::find(int64_t capitalShardID)
{
    const auto market = std::ranges::find(markets, static_cast<int32_t>(capitalShardID),
                                          [](const Market& one) { return static_cast<int32_t>(one.shardID); });
    return market != markets.end() ? &*market : nullptr;
}
