#include "client/empire/Imports.h"

#include "client/Act.h"
#include "client/Notices.h"
#include "model/actions/ImportExport.h"

#include <algorithm>

namespace {

void storeImport(Client& client, const ImportExport_ReturnData& reply)
{
    const Market* market = client.things.markets.find(reply.capitalShardID);
    const int remaining = market ? std::max(0, market->stockOf(reply.commodity) - reply.amount) : 0;
    const TradeShipment ship = ImportExport::shipOf(reply);
    client.things.write([=](Things& things) {
        put(things.ships, ship, &TradeShipment::ShipmentID);
        // write() repeats this change after the next files arrive. A file may contain the sale already, so the amount
        // isn't subtracted again: the stock only falls to `remaining`.
        if (Market* source = things.markets.find(ship.SourceShardID))
            source->changeStock(ship.CommodityType, std::min(0, remaining - source->stockOf(ship.CommodityType)),
                                ship.StartDate);
    });
    client.notices.changed(Topic::Empire);
}

}

bool importGoods(Client& client, const ImportExportParams& request, const Lifetime& owner,
                 std::function<void(const ImportExport_ReturnData&)> then)
{
    return client.act<ImportExport>(request, Lifetime::forever(),
                                    [&client, then = owner.guard(std::move(then))](const auto& reply) {
                                        if (reply.Success) storeImport(client, reply);
                                        then(reply);
                                    });
}
