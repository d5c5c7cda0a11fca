/*
 * Builds the empire map's status: one entry for each place that the map defines, and the residents
 * of cities apart in `occupancyData`. City levels, destroyed huts and residents come from the
 * cities' outlines, which copyOutlines() in EmpirePublisher.cpp has to store in the places first.
 */
#include "model/empire/Cargoes.h"
#include "model/empire/SacredSpaces.h"
#include "model/rules/ShardIdentifier.h"
#include "world/World.h"
#include "world/citizens/Donations.h"
#include "world/empire/Sections.h"

void addPlaces(World& world, EmpireStatus& status)
{
    status.empireMap.reserve(world.map.mapData.size());
    for (const auto& [xyID, definition] : world.map.mapData) {
        const int64_t shardID = definition.shardID;
        EmpireMapShardStatus& node = status.empireMap.emplace_back();
        node.shardID = shardID;
        const Place place = world.places.stateOf(shardID);
        node.ownershardID = place.ownerShardID;
        node.allianceID = place.allianceID;
        node.captureIPs = place.captureIPs;
        node.captureProtectionExpiry = place.captureProtectionExpiry;
        node.numCommodities = int16_t(countAvailableCargoes(world.places, shardID, world.now()));
        node.IPDecayCount = place.IPDecayCount;
        node.nextIPDecay = place.nextIPDecay;
        // The claim is evaluated for the present moment, like the cargoes and barbarians, so the
        // same place can yield another entry later without having been changed.
        const ShardClaim claim = world.places.highestClaim(place, world.now());
        node.claimerShardID = claim.claimerShardID;
        node.claimerIPs = claim.numIPs;
        node.numHutsDestroyed = int16_t(place.numHutsDestroyed);
        node.strongholdPacified = place.state == strongholdState::pacified;
        node.strongholdDominated = !isLawless(place.state);
        node.strongholdNextInvasion = place.strongholdNextInvasion;
        node.barbPresence = world.places.areBarbariansAt(shardID, world.now());
        node.activePlayers = int16_t(countLanesInUse(place));  // in a sacred space; cities count their residents below
        node.numPlayerCanExit = int16_t(countUsedUpLanes(place));
        // Other places end here: they keep the default city and glory levels and get no entry in
        // `occupancyData`.
        if (!ShardIdentifier::isPlayerShard(shardID)) continue;
        node.cityLevel = place.cityLevel > 0 ? place.cityLevel : levelOfNewCity();  // 0 = not founded yet
        node.gloryLevel = place.glory;
        // Replaces the number of lanes set above.
        node.activePlayers = int16_t(place.residents.size());
        status.occupancyData[shardID] = place.residents;
    }
}
