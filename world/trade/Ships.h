#pragma once

#include "base/Record.h"
#include "model/records/Empire.h"
#include "model/records/TradeCalls.h"

class Shard;
class World;
struct Citizen;
struct DockDeparture;

// clang-format off

/// Ships between cities and capitals, as everybody sees them on the empire map.
RECORD(ShipLists, Record,
    (std::vector<TradeShipment>, ships),
    (int64_t, lastShipmentID))

// clang-format on

struct Ships : ShipLists {
    TradeShipment& sail(int64_t from, int64_t to, EmpireTradeTypes type);
};

/// A player has loaded a ship at a capital. His city hears of it.
void sailFromCapital(World& world, const Citizen& citizen, ImportExport_ReturnData& reply);
/// What it carries is the capital's from now on.
void sailToCapital(World& world, const Shard& city, const DockDeparture& ship);

DateTime nextShip(const World& world);
/// Whoever has arrived unloads. What finds no room in the wharves waits outside: nothing is lost.
void landShips(World& world);
