#include "base/Find.h"
#include "world/World.h"
#include "world/empire/Sections.h"

void addMarkets(World& world, EmpireStatus& status)
{
    // Since the last file, capitals may have changed hands.
    world.markets.updateOwners(world.places, world.alliances, world.now());
    world.markets.liftFormerRestrictions();
    append(status.tradeNodeData, world.markets.markets);
}

/// Leaves out ships that wait before a city for room in its wharves. They have the city as source and destination.
void addShipments(World& world, EmpireChanges& changes)
{
    changes.tradeShipments =
        allWhere(world.ships.ships, [](const TradeShipment& ship) { return ship.SourceShardID != ship.DestShardID; });
}
