#include "model/actions/ImportExport.h"

#include "base/Find.h"
#include "model/actions/DockExport.h"
#include "model/actions/Warehouse.h"
#include "model/city/Docks.h"
#include "model/city/Wharves.h"
#include "model/rules/Cards.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Quests.h"
#include "model/rules/TradeRules.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

/// Returns the game time from which the berth is free. The dock stores it for its first berth, the city for the second.
int64_t berthFreeAt(const Shard& shard, const Building& dock, int subDock)
{
    return subDock == 0 ? dock.B5_Dock_NextImport_Available_Tick() : getDockImportNextTime(shard, getDockTarget(dock));
}

/// Uses up the card that speeds up the next ship, if the player has one in play.
Undo useUpSpeedCard(Player& player)
{
    const auto isSpeedBoost = [](const InPlayAccountCard& card) {
        return getCardDefinition(card, CardEffectType::ImportExport_Speed_Boost_OneShot) != nullptr;
    };
    auto* card = findWhere(player.accountCards, isSpeedBoost);
    if (!card) return {};
    card->expired = true;
    return [id = card->inPlayCardID](Player& player) {
        if (auto* card = findIn(player.accountCards, id, &InPlayAccountCard::inPlayCardID)) card->expired = false;
    };
}

}

ImportExport::Berth ImportExport::berthAt(const Shard& shard, const Player& player, const Moment& moment,
                                          int64_t capitalShardID, int dockTarget, int subDock)
{
    Berth berth;
    berth.rank = getDockRank(shard, dockTarget);
    berth.isOpen = berth.rank > 0 && subDock >= 0 && subDock < numBerths(berth.rank);
    if (!berth.isOpen) return berth;
    const std::vector<InPlayAccountCard> cards = cardsActive(player.accountCards, moment.now);
    berth.freeAt = berthFreeAt(shard, *getDockOfTarget(shard, dockTarget), subDock);
    berth.travelTime = calcImportExportTravelTime(shard.ShardID, capitalShardID, berth.rank, cards).milliseconds * 1ms;
    berth.cargoes = getNumImportExportCargosForDock(berth.rank, cards);
    return berth;
}

int ImportExport::maxCargoes(const Shard& shard, const Market& market, const Berth& berth, Commodities commodity)
{
    const int cargoSize = getCargoSizes(commodity);
    return std::min(
        {berth.cargoes, int(getWharfRoom(shard, commodity)) / cargoSize, market.stockOf(commodity) / cargoSize});
}

int ImportExport::priceOf(const Shard& shard, const Moment& moment, const Params& request)
{
    const MapDefinitionData* city = moment.map.getMapDataShard(shard.ShardID);
    const MapDefinitionData* capital = moment.map.getMapDataShard(request.capitalShardID);
    if (!city || !capital) return 0;
    return calcImportExportImperialPointCost(shard.ShardID, city->provinceID, request.capitalShardID,
                                             capital->provinceID, capital->provinceLevel, request.commodity,
                                             request.amount);
}

ErrorCodes ImportExport::check(const Shard& shard, const Player& player, const Market& market,
                               const Alliances& alliances, const Moment& moment, const Params& request)
{
    const bool isExport = !request.import;  // DockExport is the deed for exports
    if (moment.isIsland || isExport) return ERROR_CODE_FEATURE_UNAVAILABLE;
    if (!shard.isHomeOf(player.userID) || !market.isInCapital()) return ERROR_CODE_IMPORT_EXPORT__INCORRECT_SHARDS;
    const Berth berth = berthAt(shard, player, moment, market.shardID, request.dockID, request.subDock);
    if (berth.rank < 1) return ERROR_CODE_IMPORT_EXPORT__INVALID_DOCK;
    if (!berth.isOpen) return ERROR_CODE_IMPORT_EXPORT__NO_AVAILABLE_SLOTS;

    const Commodities commodity = request.commodity;
    const int cargoSize = getCargoSizes(commodity);
    if (request.amount < 1 || request.amount % cargoSize != 0)
        return ERROR_CODE_IMPORT_EXPORT__ILLEGAL_COMMODITY_AMOUNT;
    if (getWharfBuildings(shard, commodity).empty()) return ERROR_CODE_IMPORT_EXPORT__ILLEGAL_COMMODITY;
    if (request.amount / cargoSize > berth.cargoes) return ERROR_CODE_IMPORT_EXPORT__NOT_ENOUGH_CARRY_CAPACITY;
    if (!market.canImportCommodityBasedOnNodeState(commodity, alliances.houseOfPlayer(player.userID))) {
        const bool isForHouse = market.stateOf(commodity) == TradeNodeAccessStates::House;
        return isForHouse ? ERROR_CODE_IMPORT_EXPORT__ACCESS_HOUSE_BLOCKED : ERROR_CODE_IMPORT_EXPORT__ACCESS_BLOCKED;
    }
    if (market.isHeldByBarbarians) return ERROR_CODE_IMPORT_EXPORT__INVASION_ON_CAPITAL;
    if (berth.freeAt > shard.nextUpdateTick()) return ERROR_CODE_IMPORT_EXPORT__DOCK_TRADE_ALREADY_IN_PROGRESS;
    if (request.amount > market.stockOf(commodity)) return ERROR_CODE_IMPORT_EXPORT__NOT_ENOUGH_COMMODITIES_AVAILABLE;
    if (player.imperialPoints() < priceOf(shard, moment, request))
        return ERROR_CODE_IMPORT_EXPORT__NOT_ENOUGH_IMPERIAL_POINTS;
    return request.amount > getWharfRoom(shard, commodity) ? ERROR_CODE_IMPORT_EXPORT__NOT_ENOUGH_ROOM_IN_WHARFS
                                                           : kAccepted;
}

Figures ImportExport::figures(ErrorCodes refusal, const Shard& shard, const Moment& moment, const Params& request)
{
    if (refusal != ERROR_CODE_IMPORT_EXPORT__NOT_ENOUGH_IMPERIAL_POINTS) return {};
    return {Figure::number(priceOf(shard, moment, request))};
}

void ImportExport::grant(const Shard& shard, Player& player, Market& market, const Moment& moment,
                         const Params& request, ReturnData& reply)
{
    const Berth berth = berthAt(shard, player, moment, market.shardID, request.dockID, request.subDock);
    player.spendImperialPoints(priceOf(shard, moment, request));
    market.changeStock(request.commodity, -request.amount, moment.now);
    useUpSpeedCard(player);

    reply.capitalShardID = market.shardID;
    reply.dockID = request.dockID;
    reply.subDock = request.subDock;
    reply.commodity = request.commodity;
    reply.amount = request.amount;
    reply.import = true;
    reply.startTime = moment.now;
    reply.arrivalTime = moment.now + berth.travelTime;
    const int cargoes = request.amount / getCargoSizes(request.commodity);
    const int commission = DockExport::commissionOf(player, request.commodity, cargoes);
    reply.commissionAmount = countFitting(shard, player, request.commodity, commission);
}

Undo ImportExport::predict(Player& player, const Params&) { return useUpSpeedCard(player); }

void ImportExport::apply(Shard& shard, int64_t userID, const ReturnData& granted)
{
    auto dock = getDockOfTarget(shard, granted.dockID);
    if (!dock) return;
    // The shard's own time isn't used, so that applying the reply again to a later update gives the same result.
    const int64_t departureTick = GameSettings::tickOfUpdate(granted.updateID);
    const int64_t arrivalTick = departureTick + (granted.arrivalTime - granted.startTime) / 1ms;
    if (granted.subDock == 0) dock->set_B5_Dock_NextImport_Available_Tick(arrivalTick);
    else setDockImportNextTime(shard, granted.dockID, arrivalTick);
    if (auto ownSlot = shard.getUserShardResources(userID))
        ownSlot->addCommodity(granted.commodity, granted.commissionAmount);
}

TradeShipment ImportExport::shipOf(const ReturnData& granted)
{
    return {.ShipmentID = granted.shipmentID,
            .SourceShardID = granted.capitalShardID,
            .DestShardID = granted.thisShardID,
            .TradeType = EmpireTradeTypes::FromNodeToCity,
            .CommodityType = granted.commodity,
            .Amount = granted.amount,
            .DockTarget = granted.dockID,
            .StartDate = granted.startTime,
            .ArrivalDate = granted.arrivalTime};
}

bool ImportExport::isBringing(const TradeShipment& ship, int64_t cityShardID, Commodities commodity)
{
    return ship.TradeType == EmpireTradeTypes::FromNodeToCity && ship.DestShardID == cityShardID &&
           ship.CommodityType == commodity;
}

void ImportExport::updateStatistics(Player& player, const Params&, const ReturnData& reply)
{
    countInGroup(player, Statistics::STAT_GROUP_ImportedCommodities, toInt(reply.commodity), reply.amount);
}
