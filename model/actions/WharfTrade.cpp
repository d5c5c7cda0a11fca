/*
 * Settles trades between a player and the wharves of a city. check and grant both take the
 * tradable amount from getTradeLimits, so they agree only while city, player and market stay the
 * same between them. grant fixes the amount in the reply and changes the player's coins; apply
 * then moves the goods in the city by that reply and works out no limit of its own.
 */
#include "model/actions/WharfTrade.h"

#include "model/actions/Warehouse.h"
#include "model/city/Wharves.h"
#include "model/rules/Quests.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TradeRules.h"

#include <algorithm>
#include <climits>

using enum ErrorCodes;

namespace {

/// The seller's goods and the buyer's free capacity.
struct TradeLimits {
    double goods;
    double room;
    // Only whole units are traded, so fractions are cut off: 10 wanted, 7.9 in stock and room for
    // 25 give 7.
    int clamp(int wantedAmount) const { return int(std::min({double(wantedAmount), goods, room})); }
};

// Buying and selling swap the two sides: a buyer is limited by the wharves' stock and the own
// store's room, a seller by the own stock and the wharves' room.
TradeLimits getTradeLimits(const Shard& shard, const Player& player, const ShardResources& ownSlot,
                           const WharfTradeParams& trade)
{
    if (trade.buy) return {getWharfStock(shard, trade.commodity), roomFor(shard, player, trade.commodity)};
    return {ownSlot.getCommodity(trade.commodity), getWharfRoom(shard, trade.commodity)};
}

/// Returns whether the player would pay more, or get less, than agreed, because the player's screen still showed an
/// earlier price. A request without a price is refused shortly after a change.
bool hasPriceWorsened(const Shard& shard, const Market& market, const Moment& moment, const WharfTradeParams& trade)
{
    if (!trade.price) return market.hasJustChangedPrice(trade.commodity, moment.now);
    // This is the price of the full requested amount, before any limit, because the agreed price
    // is for that amount too. If 100 was agreed for a purchase, 105 is refused and 95 passes; for
    // a sale it is the reverse.
    const int64_t price = WharfTrade::priceOf(shard, market, trade);
    return trade.buy ? price > *trade.price : price < *trade.price;
}

}

int64_t WharfTrade::priceOf(const Shard& shard, const Market& market, const Params& request)
{
    return int64_t(getResourceTradeCost(request.commodity, request.amount, request.buy,
                                        market.stockOf(request.commodity),
                                        ShardIdentifier::isFeedInShard(shard.ShardID), /*shouldCeilAndFloor=*/true));
}

int WharfTrade::maxAmount(const Shard& shard, const Player& player, Commodities commodity, bool buy)
{
    const auto ownSlot = shard.getUserShardResources(player.userID);
    if (!ownSlot) return 0;
    const TradeLimits limits = getTradeLimits(shard, player, *ownSlot, {.commodity = commodity, .buy = buy});
    // INT_MAX sets no limit of its own, so goods and room decide. The lower bound of 0 covers a
    // negative limit.
    return std::max(0, limits.clamp(INT_MAX));
}

ErrorCodes WharfTrade::check(const Shard& shard, const Player& player, const Market& market, const Moment& moment,
                             const Params& request)
{
    const auto ownSlot = shard.getUserShardResources(player.userID);
    if (!ownSlot) return ERROR_CODE_WHARF_TRADE__NO_FORUM;
    if (request.amount < 1) return ERROR_CODE_WHARF_TRADE__INVALID_TRADE;
    if (getWharfBuildings(shard, request.commodity).empty()) return ERROR_CODE_WHARF_TRADE__NOT_A_WHARF;

    const TradeLimits limits = getTradeLimits(shard, player, *ownSlot, request);
    // Less than one whole unit counts as nothing. Once both limits have passed, the clamped amount
    // below is at least 1.
    if (limits.goods < 1)
        return request.buy ? ERROR_CODE_WHARF_TRADE__NOT_ENOUGH_AT_WHARF : ERROR_CODE_WHARF_TRADE__NOT_ENOUGH_RESOURCES;
    if (limits.room < 1) return ERROR_CODE_WHARF_TRADE__NO_SPACE;
    if (hasPriceWorsened(shard, market, moment, request)) return ERROR_CODE_WHARF_TRADE__INCORRECT_COST;
    // Coins are needed only for what will change hands: a request for 100 units with 30 at the
    // wharves is checked against the price of 30.
    Params limitedRequest = request;
    limitedRequest.amount = limits.clamp(request.amount);
    const bool isTooExpensive = request.buy && double(priceOf(shard, market, limitedRequest)) > player.coinBase;
    return isTooExpensive ? ERROR_CODE_WHARF_TRADE__NOT_ENOUGH_COIN : kAccepted;
}

// Needs a request that check has accepted, since the slot is dereferenced without a test.
void WharfTrade::grant(const Shard& shard, Player& player, const Market& market, const Params& request,
                       ReturnData& reply)
{
    const auto ownSlot = *shard.getUserShardResources(player.userID);
    reply.commodity = request.commodity;
    reply.buy = request.buy;
    reply.actualAmount = getTradeLimits(shard, player, ownSlot, request).clamp(request.amount);
    Params limitedRequest = request;
    limitedRequest.amount = reply.actualAmount;
    const auto price = double(priceOf(shard, market, limitedRequest));
    // Income above the purse's free capacity is lost: a sale for 500 with room for 200 adds 200,
    // and the goods sold stay the same.
    player.coinBase += request.buy ? -price : std::min(price, roomForCoins(player));
}

void WharfTrade::apply(Shard& shard, int64_t userID, const ReturnData& granted)
{
    auto ownSlot = shard.getUserShardResources(userID);
    if (!ownSlot) return;
    // The wharf functions count in tenths, while the player's slot takes whole units.
    const int tenths = granted.actualAmount * kTenthsPerUnit;
    if (granted.buy) takeWharfGoods(shard, granted.commodity, tenths);
    else distributeWharfGoods(shard, granted.commodity, tenths);
    ownSlot->addCommodity(granted.commodity, granted.buy ? granted.actualAmount : -granted.actualAmount);
}

void WharfTrade::updateStatistics(Player& player, const Params&, const ReturnData& reply)
{
    // Only sales count, with the amount traded instead of the amount requested.
    if (!reply.buy) countAmount(player, Statistics::STAT_SellToWharf, reply.actualAmount);
}
