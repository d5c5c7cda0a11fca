#include "model/actions/CapitalStateChange.h"

#include "model/politics/Members.h"
#include "model/rules/AllianceVotes.h"
#include "model/rules/Relocation.h"
#include "model/rules/Services.h"

#include <algorithm>

using enum ErrorCodes;

ErrorCodes CapitalStateChange::check(const Market& market, const Alliances& alliances, const Player& player,
                                     const Moment& moment, const Params& request)
{
    if (moment.isIsland) return ERROR_CODE_FEATURE_UNAVAILABLE;
    if (!isGoods(request.commodity) && request.commodity != Commodities::fakeAllCommodities)
        return ERROR_CODE_CAPITAL_STATE_CHANGE__ILLEGAL_COMMODITY;

    if (!market.isInCapital() || moment.map.levelOf(market.shardID) <= kHomeland)
        return ERROR_CODE_CAPITAL_STATE_CHANGE__INCORRECT_SHARDS;
    if (!isBetween(request.state, TradeNodeAccessStates::Public, TradeNodeAccessStates::Blocked))
        return ERROR_CODE_CAPITAL_STATE_CHANGE__INVALID_STATE;
    if (market.allianceID < 0) return ERROR_CODE_CAPITAL_STATE_CHANGE__UNOWNED;

    const Alliance* ownAlliance = alliances.allianceOf(player.userID);
    if (!ownAlliance) return ERROR_CODE_CAPITAL_STATE_CHANGE__NOT_IN_ALLIANCE;
    const AllianceMember& member = *getMemberData(*ownAlliance, player.userID);
    if (!IsUserPositionWithinAllianceAllowedToChangeCapitalTradeState(member.positionWithinAlliance))
        return ERROR_CODE_CAPITAL_STATE_CHANGE__NOT_ALLIANCE_OFFICER;
    const SenateGods house = HouseIDForClient(*ownAlliance);
    if (house == SenateGods::none) return ERROR_CODE_CAPITAL_STATE_CHANGE__UNALIGNED_HOUSE;
    if (!IsAlliancePositionWithinHouseAllowedToChangeCapitalTradeState(ownAlliance->alliancePositionWithinHouse))
        return ERROR_CODE_CAPITAL_STATE_CHANGE__NOT_HOUSE_OFFICER;
    return market.house == house || market.house == SenateGods::none ? kAccepted
                                                                     : ERROR_CODE_CAPITAL_STATE_CHANGE__WRONG_HOUSE;
}

void CapitalStateChange::grant(Market& market, const Alliances& alliances, const Player& player, const Params& request,
                               ReturnData& reply)
{
    // If this house loses the market, the market opens to everyone again.
    market.setBy = alliances.houseOfPlayer(player.userID);
    reply.capitalShardID = market.shardID;
    reply.commodity = request.commodity;
    reply.state = request.state;
    apply(market, reply);
}

void CapitalStateChange::apply(Market& market, const ReturnData& granted)
{
    if (granted.commodity == Commodities::fakeAllCommodities)
        std::ranges::fill(market.commodityStates, uint8_t(granted.state));
    else market.setState(granted.commodity, granted.state);
}
