#include "client/Things.h"

#include "client/empire/EmpireAlliances.h"
#include "model/empire/EmpireFile.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>

namespace {

void addClaim(Place& place, int64_t claimerShardID, int32_t points)
{
    if (claimerShardID <= 0) return;
    ShardClaim& claim = place.claims.emplace_back();
    claim.claimerShardID = claimerShardID;
    claim.targetShardID = place.shardID;
    claim.numIPs = points;
    claim.isClaimAndNotAlreadyOwned = true;
}

Place placeOf(const EmpireMapShardStatus& node)
{
    Place place;
    place.shardID = node.shardID;
    place.ownerShardID = node.ownershardID;
    place.captureIPs = node.captureIPs;
    place.captureProtectionExpiry = node.captureProtectionExpiry;
    place.IPDecayCount = node.IPDecayCount;
    place.nextIPDecay = node.nextIPDecay;
    place.cargoes = node.numCommodities;
    if (ShardIdentifier::isBarbarianStrongholdShard(node.shardID))
        place.state = node.strongholdPacified    ? strongholdState::pacified
                      : node.strongholdDominated ? strongholdState::dominated
                                                 : strongholdState::lawless;
    place.numHutsDestroyed = node.numHutsDestroyed;
    place.strongholdNextInvasion = node.strongholdNextInvasion;
    place.allianceID = node.allianceID;
    place.cityLevel = node.cityLevel;
    place.glory = node.gloryLevel;
    addClaim(place, node.claimerShardID, node.claimerIPs);
    return place;
}

Place placeOf(const Settlements& settlement)
{
    Place place;
    place.shardID = settlement.SettlementID;
    place.ownerShardID = settlement.OwningShardID;
    place.captureIPs = settlement.CaptureIPs;
    place.captureProtectionExpiry = settlement.ProtectionExpires;
    place.cargoes = settlement.AmountCargoesRemaining;
    place.nextRestock = settlement.NextRestock;
    addClaim(place, settlement.claimerShardID, settlement.claimerIPs);
    return place;
}

}

void Things::takeOver(const EmpireStatus& status, const EmpireChanges& changes, const EmpireAlliances& known,
                      DateTime now)
{
    places = {};
    places.legions = changes.legions;
    places.invasions = changes.invasions;
    for (const EmpireMapShardStatus& node : status.empireMap) {
        Place& place = places.places.emplace_back(placeOf(node));
        if (const auto residents = status.occupancyData.find(node.shardID); residents != status.occupancyData.end())
            place.residents = residents->second;
    }
    for (const Settlements& settlement : status.settlements) places.places.push_back(placeOf(settlement));
    places.sort();

    alliances.houses = known.getHouseData();
    alliances.alliances.clear();
    for (const Alliance* alliance : known.GetAllAlliancesSortedByTotalRank()) alliances.alliances.push_back(*alliance);

    senate.activeGod = changes.activeGod;
    senate.antechamber = changes.senateAntechamber;
    senate.seats.clear();
    std::ranges::copy_if(changes.senateMap, std::back_inserter(senate.seats),
                         [](const SenateEmpireData& seat) { return seat.userID > 0; });

    markets.markets.clear();
    for (const TradeNodeData& node : status.tradeNodeData)
        static_cast<TradeNodeData&>(markets.markets.emplace_back()) = node;
    markets.lookAtOwners(places, alliances, now);
}
