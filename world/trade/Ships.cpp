/*
 * Keeps the ships between cities and capitals: adds them at departure, and on arrival unloads or
 * removes them. Imports carry goods to a city and may wait there for room, while goods for a
 * capital enter its market when the ship leaves. The ships share one list and one counter for
 * their IDs, and nextShip() gives the time at which landShips() next has work.
 */
#include "world/trade/Ships.h"

#include "model/actions/ImportExport.h"
#include "model/city/Docks.h"
#include "model/city/Wharves.h"
#include "model/rules/TradeRules.h"
#include "world/ScheduledEvents.h"
#include "world/World.h"
#include "world/news/Neighbours.h"
#include "world/trade/Collectors.h"

#include <algorithm>
#include <utility>

namespace {

/// Returns false while a part of the cargo waits for room, or for a city that can't be read at present.
bool unload(World& world, TradeShipment& ship)
{
    City* city = world.city(ship.DestShardID);
    if (!city && !world.cities.isFounded(ship.DestShardID)) return true;
    // With 50 units aboard and room for 30, 20 stay for the next try. A city that can't be read
    // takes none.
    const int units = city ? std::min(ship.Amount, int(getWharfRoom(city->shard, ship.CommodityType))) : 0;
    // A negative result means that the wharf took nothing, so the cargo stays aboard.
    if (units > 0 && registerIncomingWharfDelivery(city->shard, ship.CommodityType, units, ship.DockTarget) >= 0) {
        storeLastDockTrade(city->shard, TradeDirection::Import, ship.CommodityType, units, ship.DockTarget);
        ship.Amount -= units;
    }
    ship.SourceShardID = ship.DestShardID;  // marks the ship as arrived
    ship.ArrivalDate += kTimeUntilNextTry;
    return ship.Amount < 1;
}

}

TradeShipment& Ships::sail(int64_t from, int64_t to, EmpireTradeTypes type)
{
    // The reference points into the list and holds until another ship is added, so callers fill in
    // the rest at once.
    return ships.emplace_back(
        TradeShipment{.ShipmentID = ++lastShipmentID, .SourceShardID = from, .DestShardID = to, .TradeType = type});
}

void sailFromCapital(World& world, const Citizen& citizen, ImportExport_ReturnData& reply)
{
    // Comes first, since the ship is made from the reply.
    reply.shipmentID = ++world.ships.lastShipmentID;
    world.ships.ships.push_back(ImportExport::shipOf(reply));

    Report report;
    report.reportType = ReportTypes::ImportRequested;
    report.otherShardID = reply.capitalShardID;
    report.reportData1 = toInt(reply.commodity);
    report.reportData2 = reply.amount;
    report.reportData3 = int32_t((reply.arrivalTime - reply.startTime) / 1s);
    reportToNeighbours(world, reply.thisShardID, citizen, report);
}

void sailToCapital(World& world, const Shard& city, const DockDeparture& departure)
{
    const int64_t capital = marketOfCity(world.map, city.ShardID);
    Market* market = world.markets.find(capital);
    const Commodities commodity = departure.goods.commodity;
    const int units = departure.goods.numCargos * getCargoSizes(commodity);
    // Without a market in a capital no ship sails and no stock changes.
    if (!market || !market->isInCapital()) return;
    market->changeStock(commodity, units, world.now());

    TradeShipment& ship = world.ships.sail(city.ShardID, capital, EmpireTradeTypes::OutToNode);
    ship.CommodityType = commodity;
    ship.Amount = units;
    ship.DockTarget = departure.dockTarget;
    ship.StartDate = world.now();
    const int rank = getDockRank(city, departure.dockTarget);
    ship.ArrivalDate =
        world.now() + calcImportExportTravelTime(city.ShardID, capital, rank, /*inPlayCards=*/{}).milliseconds * 1ms;
}

DateTime nextShip(const World& world) { return earliestTime(world.ships.ships, &TradeShipment::ArrivalDate); }

void landShips(World& world)
{
    // A city that awakes for its cargo may send ships of its own meanwhile.
    std::vector<TradeShipment> sailing = std::exchange(world.ships.ships, {});
    std::erase_if(sailing, [&world](TradeShipment& ship) {
        if (ship.ArrivalDate > world.now()) return false;
        // The capital got the goods of ships to it when they left, see sailToCapital().
        return ship.TradeType != EmpireTradeTypes::FromNodeToCity || unload(world, ship);
    });
    // The ships still at sea or waiting go in front of those added meanwhile, so older ones stay
    // first.
    world.ships.ships.insert(world.ships.ships.begin(), sailing.begin(), sailing.end());
}
