#pragma once

#include "base/Record.h"
#include "model/records/Empire.h"
#include "model/records/TradeCalls.h"

class Shard;
class World;
struct Citizen;
struct DockDeparture;

// clang-format off

/// Ships between cities and capitals, which all players see on the empire map.
RECORD(ShipLists, Record,
    (std::vector<TradeShipment>, ships),
    (int64_t, lastShipmentID))

// clang-format on

struct Ships : ShipLists {
    /// Adds a ship without cargo and times.
    TradeShipment& sail(int64_t from, int64_t to, EmpireTradeTypes type);
};

/// Sends a ship that a player has loaded at a capital. The city's other residents get a report.
void sailFromCapital(World& world, const Citizen& citizen, ImportExport_ReturnData& reply);
/// Sends a city's ship to its capital, which owns the cargo at once.
void sailToCapital(World& world, const Shard& city, const DockDeparture& departure);

/// Returns when the next ship arrives.
DateTime nextShip(const World& world);
/// Unloads the ships that have arrived. Cargo without room in the wharves waits outside.
void landShips(World& world);
