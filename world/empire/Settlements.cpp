/*
 * Lists each settlement of the map with its goods, owner, points, protection and highest claim.
 * The fixed facts come from the map's definition, the changing ones from the state of the place
 * with the same ID.
 */
#include "model/empire/Cargoes.h"
#include "model/rules/Explorers.h"
#include "world/World.h"
#include "world/empire/Sections.h"

void addSettlements(World& world, EmpireStatus& status)
{
    for (const SettlementDefinition& settlement : world.map.settlementLocations) {
        Settlements& entry = status.settlements.emplace_back();
        entry.SettlementID = settlement.shardID;
        entry.ProvinceID = settlement.provinceID;
        entry.CommodityType = getCollectedGoods(settlement.shardID);
        const Place place = world.places.stateOf(settlement.shardID);
        entry.OwningShardID = place.ownerShardID;
        entry.CaptureIPs = place.captureIPs;
        entry.ProtectionExpires = place.captureProtectionExpiry;
        // Cargoes and the claim below are worked out for the present moment, not read from stored
        // fields.
        entry.AmountCargoesRemaining = countAvailableCargoes(world.places, settlement.shardID, world.now());
        entry.NextRestock = place.nextRestock;
        const ShardClaim claim = world.places.highestClaim(place, world.now());
        entry.claimerShardID = claim.claimerShardID;
        entry.claimerIPs = claim.numIPs;
    }
}
