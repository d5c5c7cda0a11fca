#include "client/empire/Imports.h"

#include "client/Act.h"
#include "client/Notices.h"
#include "client/empire/EmpireReader.h"
#include "client/empire/EmpireVillages.h"
#include "model/actions/ImportExport.h"

static void takeOver(Client& client, const ImportExport_ReturnData& reply)
{
    if (Market* market = client.things.markets.find(reply.capitalShardID)) {
        market->change(reply.commodity, -reply.amount, reply.startTime);
        client.empireFiles.overrides.addTradeNodeCommoditiesOverride(reply.capitalShardID, reply.commodity,
                                                                     market->stockOf(reply.commodity));
    }
    TradeShipment ship;
    ship.ShipmentID = reply.shipmentID;
    ship.SourceShardID = reply.capitalShardID, ship.DestShardID = reply.thisShardID;
    ship.TradeType = EmpireTradeTypes::FromNodeToCity;
    ship.CommodityType = reply.commodity, ship.Amount = reply.amount;
    ship.DockTarget = reply.dockID;
    ship.StartDate = reply.startTime, ship.ArrivalDate = reply.arrivalTime;
    client.empire.movers.importSingleTradeShipment(ship);
    client.notices.changed(Topic::Empire);
}

bool importGoods(Client& client, const ImportExportParams& request, const Lifetime& owner,
                 std::function<void(const ImportExport_ReturnData&)> then)
{
    return client.act<ImportExport>(request, Lifetime::forever(),
                                    [&client, watch = owner.watch(), then = std::move(then)](const auto& reply) {
                                        if (reply.Success) takeOver(client, reply);
                                        if (!watch.isOver()) then(reply);
                                    });
}
