/*
 * Handles trade at wharfs, exports from docks, and shipments to and from the capital. Most
 * handlers let calls.perform() run the action, which fills the reply, and do nothing more unless
 * reply.Success is set. What then follows is for the rest of the world: departing ships, reports
 * to neighbours, the player's share of a shipment. State that an action overwrites, such as a
 * wharf's type or a card's expiry, is read before perform(), because the report needs the former
 * value.
 */
#include "model/actions/CapitalStateChange.h"
#include "model/actions/ChangeWharfType.h"
#include "model/actions/DockExport.h"
#include "model/actions/ImportExport.h"
#include "model/actions/Warehouse.h"
#include "model/actions/WharfTrade.h"
#include "model/city/Docks.h"
#include "model/rules/Buildings.h"
#include "model/rules/TradeRules.h"
#include "model/shard/PlayerSlots.h"
#include "world/CallTable.h"
#include "world/calls/Groups.h"
#include "world/news/CardReports.h"
#include "world/news/Neighbours.h"

namespace {

/// Puts the player's share of a shipment into the player's store, and reports the shipment. If no other one waits at
/// the dock, its ship departs for the capital.
void sendShipment(World& world, const Citizen& citizen, DockExport_ReturnData& reply)
{
    Shard& shard = world.city(reply.thisShardID)->shard;
    reply.dockSlotData = getDockExportSlotsData(shard, reply.dockID);
    putIntoStore(shard, citizen, reply.commodity, DockExport::commissionOf(citizen, reply.commodity, reply.amount));
    // A shipment that has to wait leaves later: Cities::advance() passes the ships from
    // manageDockExports() to the same onShipDeparture().
    if (reply.shipmentSent)
        world.cities.onShipDeparture(
            shard, {.dockTarget = reply.dockID, .goods = {.commodity = reply.commodity, .numCargos = reply.amount}});

    Report report;
    report.reportType = ReportTypes::ExportSent;
    report.otherShardID = marketOfCity(world.map, shard.ShardID);
    report.reportData1 = toInt(reply.commodity);
    // The amount counts cargos, but the report counts units: 3 cargos of 10 units each would give
    // 30.
    report.reportData2 = reply.amount * getCargoSizes(reply.commodity);
    // Simulated neighbours export something every day, which would bury the city's other news.
    if (isPerson(citizen)) reportToNeighbours(world, shard.ShardID, citizen, report);
}

// Expects `wharf` to show its new type already, so the former type comes separately. Both are
// reported as commodities, the former one first.
void reportWharfChange(World& world, int64_t cityShardID, const Citizen& citizen, const Building& wharf,
                       buildingTypes formerType)
{
    Report report;
    report.reportType = ReportTypes::Wharf_Type_Change;
    report.mapX = wharf.X();
    report.mapY = wharf.Y();
    report.reportData1 = toInt(getCommodityTypeFromBuildingType(formerType));
    report.reportData2 = toInt(getCommodityTypeFromBuildingType(wharf.Type()));
    reportToNeighbours(world, cityShardID, citizen, report);
}

}

void addTradeCalls(CallTable& calls, World& world)
{
    calls.on<WharfTradeParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        calls.perform<WharfTrade>(citizen, request, reply);
        if (!reply.Success) return;
        Shard& shard = world.city(request.thisShardID)->shard;
        // The client shows a cart with the goods.
        setRecentTrade(*shard.getUserShardResources(citizen.userID), reply.commodity, reply.buy, shard.gameTick());
    });
    calls.on<ChangeWharfTypeParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        const City* city = world.cities.read(request.thisShardID);
        // Stays empty if the city can't be read or has no such building. The report below relies
        // on the action succeeding only for a wharf found here.
        const auto wharf = city ? city->shard.findBuilding(request.buildingID) : std::nullopt;
        const buildingTypes formerType = wharf ? wharf->Type() : buildingTypes{};
        calls.perform<ChangeWharfType>(citizen, request, reply);  // `wharf` shows the new type afterwards
        if (reply.Success) reportWharfChange(world, request.thisShardID, citizen, *wharf, formerType);
    });
    calls.on<DockExportParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        calls.perform<DockExport>(citizen, request, reply);
        if (reply.Success) sendShipment(world, citizen, reply);
    });
    calls.on<ImportExportParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        // This has to be a copy, as the action marks used cards in the citizen's own list. The
        // loop below pairs both lists by index, so the action must neither remove nor reorder
        // cards. One that had expired before the call isn't reported again.
        const std::vector<InPlayAccountCard> cards = citizen.accountCards;
        calls.perform<ImportExport>(citizen, request, reply);
        if (!reply.Success) return;
        sailFromCapital(world, citizen, reply);
        for (size_t i = 0; i < cards.size(); ++i)
            if (!cards[i].expired && citizen.accountCards[i].expired)  // the card was used up for this ship
                reportCard(world, citizen, ReportTypes::Cards_Card_One_Shot_triggered, cards[i].cardType, kWholeAccount,
                           world.now());
    });
    calls.on<CapitalStateChange>();
}
