#include "model/actions/DockExport.h"

#include "base/Find.h"
#include "model/city/Docks.h"
#include "model/city/Wharves.h"
#include "model/rules/Quests.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/TradeRules.h"

#include <algorithm>

using enum ErrorCodes;

bool DockExport::hasFreePlace(const Shard& shard, int dockTarget)
{
    return contains(getUIDockExportSlots(shard, *getDockOfTarget(shard, dockTarget)), Commodities::nothing,
                    &WaitingGoods::commodity);
}

int DockExport::maxCargoes(const Shard& shard, int dockTarget, Commodities commodity)
{
    const int rank = getDockRank(shard, dockTarget);
    if (rank < 1) return 0;
    return std::min(getDockNumSendCargosFromDockRank(rank), countWharfCargoes(shard, commodity));
}

int DockExport::commissionOf(const Player& player, Commodities commodity, int cargoes)
{
    const int level = getResearchLevel(player.researches, Researches::Commercial_Commission);
    const int percent = getImportExportCommissionFromResearch(level);
    return cargoes * getCargoSizes(commodity) * percent / 100;
}

ErrorCodes DockExport::check(const Shard& shard, const Player& player, const Market& market, const Moment& moment,
                             const Params& request)
{
    if (moment.isIsland) return ERROR_CODE_FEATURE_UNAVAILABLE;
    if (!shard.isHomeOf(player.userID) || !market.isInCapital()) return ERROR_CODE_IMPORT_EXPORT__INCORRECT_SHARDS;
    const int rank = getDockRank(shard, request.dockTarget);
    if (rank < 1) return ERROR_CODE_IMPORT_EXPORT__INVALID_DOCK;
    if (request.amount < 1) return ERROR_CODE_IMPORT_EXPORT__ILLEGAL_COMMODITY_AMOUNT;
    if (getWharfBuildings(shard, request.commodity).empty()) return ERROR_CODE_IMPORT_EXPORT__ILLEGAL_COMMODITY;
    if (request.amount > getDockNumSendCargosFromDockRank(rank))
        return ERROR_CODE_IMPORT_EXPORT__NOT_ENOUGH_CARRY_CAPACITY;
    // Other players trade at the same wharves, so the goods may be gone.
    if (request.amount > maxCargoes(shard, request.dockTarget, request.commodity))
        return ERROR_CODE_IMPORT_EXPORT__NOT_ENOUGH_COMMODITIES_IN_WHARFS;
    if (!hasFreePlace(shard, request.dockTarget)) return ERROR_CODE_IMPORT_EXPORT__NO_AVAILABLE_SLOTS;
    if (market.isHeldByBarbarians) return ERROR_CODE_IMPORT_EXPORT__INVASION_ON_CAPITAL;
    return player.imperialPoints() < getImperialPointCostForDockExport(request.amount)
               ? ERROR_CODE_IMPORT_EXPORT__NOT_ENOUGH_IMPERIAL_POINTS
               : kAccepted;
}

void DockExport::grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply)
{
    player.spendImperialPoints(getImperialPointCostForDockExport(request.amount));
    reply.dockID = request.dockTarget;
    reply.commodity = request.commodity;
    reply.amount = request.amount;
    reply.sentTick = shard.gameTick();
    const int64_t plannedDeparture = getDockExportNextTime(shard, request.dockTarget);
    reply.shipmentSent = plannedDeparture == 0;  // no ship is waiting, so this one leaves at once
    const int64_t interval = getDockFrequencyFromDockRankInMinutes(getDockRank(shard, request.dockTarget)) * 1min / 1ms;
    reply.nextShipmentTime = reply.shipmentSent ? shard.gameTick() + interval : plannedDeparture;
}

void DockExport::apply(Shard& shard, int64_t userID, const ReturnData& granted)
{
    if (!getDockOfTarget(shard, granted.dockID)) return;
    const int units =
        std::min(int(getWharfStock(shard, granted.commodity)), granted.amount * getCargoSizes(granted.commodity));
    takeWharfGoods(shard, granted.commodity, units * kTenthsPerUnit);
    if (granted.dockSlotData)  // on the client: includes shipments that others have added
        setDockExportSlotsData(shard, granted.dockID, *granted.dockSlotData, granted.nextShipmentTime);
    else
        addDockExport(shard, granted.dockID,
                      {.commodity = granted.commodity,
                       .numCargos = granted.amount,
                       .playerID = shard.findPlayer(userID),
                       .userName = {}});  // the queue stores only playerID
    // Needed after addDockExport(), which only adds the goods.
    setDockExportNextTime(shard, granted.dockID, granted.nextShipmentTime);
    storeLastDockTrade(shard, TradeDirection::Export, granted.commodity, units, granted.dockID);
    if (granted.shipmentSent) showShip(shard, granted.dockID, granted.commodity, granted.sentTick);
}

void DockExport::updateStatistics(Player& player, const Params&, const ReturnData& reply)
{
    countInGroup(player, Statistics::STAT_GROUP_ExportedCommodities, toInt(reply.commodity),
                 reply.amount * getCargoSizes(reply.commodity));
}
