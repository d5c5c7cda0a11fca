/*
 * Keeps the stock of each market, from which prices follow, and the rules on who may trade there.
 * `changeStock` is where stocks change after a market is created; `restock` goes through it too,
 * so that steps of the price are noted for `hasJustChangedPrice`. Ownership is copied from the map
 * by `updateOwners`. `liftFormerRestrictions` compares that copy with the house that set the
 * restrictions, so it needs up-to-date owners.
 */
#include "model/empire/Market.h"

#include "base/Find.h"
#include "base/ValueAt.h"
#include "model/rules/Services.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TradeRules.h"

#include <algorithm>

namespace {

// Fits into 32 bits, so a clamped stock can be stored as `int32_t` without loss.
constexpr int64_t kMaxUnits = 1'000'000'000;

/// The number of units at which a commodity has its standard price.
int standardStock(Commodities commodity)
{
    constexpr int kStandardCargoes = 700;
    return kStandardCargoes * getCargoSizes(commodity);
}

}

int Market::stockOf(Commodities commodity) const { return valueAt(commodityLevels, commodity); }

TradeNodeAccessStates Market::stateOf(Commodities commodity) const
{
    return TradeNodeAccessStates(valueAt(commodityStates, commodity, toInt(TradeNodeAccessStates::Blocked)));
}

void Market::setState(Commodities commodity, TradeNodeAccessStates state)
{
    const auto index = size_t(commodity);
    // A commodity without an entry is ignored; the list doesn't grow.
    if (index < commodityStates.size()) commodityStates[index] = uint8_t(state);
}

bool Market::canImportCommodityBasedOnNodeState(Commodities commodity, SenateGods playersHouse) const
{
    // In an owned market, states other than `Public` and `House` refuse everyone, including the
    // owner's house.
    const TradeNodeAccessStates state = stateOf(commodity);
    if (state == TradeNodeAccessStates::Public || allianceID < 0) return true;
    // `House` admits the owner's house, or all houses if the owner has none.
    return state == TradeNodeAccessStates::House && (house == SenateGods::none || house == playersHouse);
}

void Market::changeStock(Commodities commodity, int64_t units, DateTime now)
{
    const auto index = size_t(commodity);
    if (index >= commodityLevels.size()) return;
    const double factorBefore = getTradeCapitalLevelAdjuster(commodity, commodityLevels[index]);
    // The sum has 64 bits, so it can exceed the range of a stock before it is clamped. Removing
    // 500 units from a stock of 300 leaves 0.
    commodityLevels[index] = int32_t(std::clamp<int64_t>(commodityLevels[index] + units, 0, kMaxUnits));
    // Both factors come from the same function, so comparing them exactly is enough. Changes of
    // the stock that leave the factor alone don't count as a change of price.
    const bool hasPriceChanged = getTradeCapitalLevelAdjuster(commodity, commodityLevels[index]) != factorBefore;
    if (!hasPriceChanged) return;
    // The list may still be shorter than the stocks. Times that are already there are kept.
    steppedAt.resize(commodityLevels.size());
    steppedAt[index] = now;
}

bool Market::hasJustChangedPrice(Commodities commodity, DateTime now) const
{
    constexpr auto kUpdateDelay = 20s;  // two updates of the world's file
    // After a change at 12:00:00 this is true until just before 12:00:20.
    return now < valueAt(steppedAt, commodity) + kUpdateDelay;
}

void Market::restock(DateTime now)
{
    // The division drops the remainder: a gap of 350 units moves the stock by 35, and a gap of 9
    // or less, in either direction, no longer moves it.
    for (const Commodities commodity : allGoods())
        changeStock(commodity, (standardStock(commodity) - stockOf(commodity)) / kRestockDivisor, now);
}

Market Markets::standardMarket()
{
    Market market;
    // Relies on a new market having an entry for each of the goods, as the index isn't checked.
    for (const Commodities commodity : allGoods()) market.commodityLevels[size_t(commodity)] = standardStock(commodity);
    return market;
}

int64_t marketOfCity(const MapDefinition& map, int64_t cityShardID)
{
    using namespace ShardIdentifier;
    return isFeedInShard(cityShardID) ? 0 : map.getShardIDFromXY(map.getTradeNodeXY(getXYID(cityShardID)));
}

void Markets::createMarkets(const MapDefinition& map)
{
    for (const MapDefinitionData& capital : map.placesOf(ShardIdentifier::isCapitalShard)) {
        // Existing markets keep their stock and restrictions, so a repeated call only adds those
        // that are lacking. Adding one can move the others, which invalidates pointers from
        // `find`.
        if (find(capital.shardID)) continue;
        Market& market = markets.emplace_back(standardMarket());
        market.shardID = capital.shardID;
        market.xyID = capital.XYID;
    }
}

void Markets::updateOwners(const Places& places, const Alliances& alliances, DateTime now)
{
    for (Market& market : markets) {
        market.allianceID = places.allianceOf(market.shardID);
        market.house = alliances.houseOf(market.allianceID);
        market.isHeldByBarbarians = places.areBarbariansAt(market.shardID, now);
    }
}

void Markets::liftFormerRestrictions()
{
    // `setBy` is the house that restricted the market. The market opens to everyone when it has no owner any more or
    // belongs to another house. If the new owner has no house, the restrictions remain, but every house can change
    // them.
    for (Market& market : markets) {
        const bool isHeldByOtherHouse = market.house != market.setBy && market.house != SenateGods::none;
        const bool hasHouseLostMarket = market.allianceID < 0 || isHeldByOtherHouse;
        // Without `setBy` there is no restriction to lift. Resetting it below makes the next call
        // skip this market.
        if (market.setBy == SenateGods::none || !hasHouseLostMarket) continue;
        std::ranges::fill(market.commodityStates, uint8_t(TradeNodeAccessStates::Public));
        market.setBy = SenateGods::none;
    }
}

Market* Markets::find(int64_t capitalShardID)
{
    // This market is a single shared object outside `markets`, so the updates of owners and
    // restrictions don't reach it.
    if (capitalShardID == 0) return &m_standardMarket;  // for newcomers, who have no capital
    return findWhere(
        markets, [=](const Market& market) { return ShardIdentifier::isSamePlace(market.shardID, capitalShardID); });
}
