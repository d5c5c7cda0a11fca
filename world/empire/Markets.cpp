#include "world/World.h"
#include "world/empire/Sections.h"

void tellMarkets(World& world, EmpireStatus& status)
{
    world.markets.lookAtOwners(world.places, world.alliances, world.now());
    for (const Market& market : world.markets.markets) status.tradeNodeData.push_back(market);
}

/// No ship sails yet.
void tellShipments(World&, EmpireChanges&) {}
