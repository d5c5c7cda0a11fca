/*
 * Reads or writes everything that travels across the empire: legions, shipments and explorers. The
 * order of the calls is the layout of the file in both directions, so a new field needs its own
 * `since` check, or older files can no longer be read.
 */
#include "model/empire/sections/Sections.h"

#include "model/empire/sections/Fields.h"

namespace EmpireFile {
namespace {

void legion(Fields& file, Legion& legion)
{
    file.user(legion.UserID);
    file.node(legion.startShard);
    file.node(legion.destShard);
    file.date(legion.arrivalTime);
    file.int32(legion.legionID);
    file.date(legion.startTime);
    file.boolean(legion.hostile);
    file.uint8(legion.healthPercent);
    file.uint8(legion.legionNameID);
    file.int32(legion.AllianceID);
    // Fields that a file is too old for are neither read nor written, and the legion keeps the
    // values it had.
    if (file.since(25)) file.date(legion.battleLockTimeout);
    if (file.since(26)) file.boolean(legion.cancelled);
    if (file.since(32)) file.int8(legion.fortHealthPercent);
    if (file.since(33)) file.uint8(legion.maxCohorts);
    if (file.since(58)) file.int32(legion.empireEnemyLegionID);
}

void shipment(Fields& file, TradeShipment& shipment)
{
    file.int64(shipment.ShipmentID);
    file.node(shipment.SourceShardID);
    file.node(shipment.DestShardID);
    file.int32(shipment.TradeType);
    file.int32(shipment.CommodityType);
    file.int32(shipment.Amount);
    file.date(shipment.StartDate);
    file.date(shipment.ArrivalDate);
}

void explorer(Fields& file, Explorer& explorer)
{
    file.int64(explorer.ExplorersID);
    // Explorers have their places stored as complete 64-bit IDs, while legions and shipments use
    // `node`, which stores only the xyID and rebuilds the rest when reading.
    file.int64(explorer.ShardID);
    file.int64(explorer.SettlementID);
    file.uint8(explorer.State);
    file.int32(explorer.CommodityType);
    file.int32(explorer.AmountRemaining);
    file.date(explorer.StartDate);
    file.date(explorer.EndDate);
    if (file.since(24)) file.user(explorer.UserID);
}

}

void legions(Fields& file, EmpireChanges& changes)
{
    file.list(changes.legions, [&](Legion& entry) { legion(file, entry); });
}

void shipments(Fields& file, EmpireChanges& changes)
{
    file.list(changes.tradeShipments, [&](TradeShipment& entry) { shipment(file, entry); });
}

void explorers(Fields& file, EmpireChanges& changes)
{
    file.list(changes.explorers, [&](Explorer& entry) { explorer(file, entry); });
    // Only files with changes have these IDs, and only since version 27; both conditions must
    // hold, or the bytes that follow would be taken for the list.
    if (file.isDifference && file.since(27)) file.list(changes.existingExplorers, [&](int64_t& id) { file.int64(id); });
}

}
