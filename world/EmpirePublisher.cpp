#include "world/EmpirePublisher.h"

#include "model/empire/EmpireFile.h"
#include "model/rules/ShardIdentifier.h"
#include "world/World.h"

namespace {

constexpr int64_t keptFiles = 12;  // two minutes: a client that hangs for longer is sent to its login screen

void fillPlaces(World& world, EmpireStatus& status)
{
    std::map<int64_t, CityOutline> cities = world.cities.outlines();
    for (const auto& [xyID, place] : world.map.mapData) {
        const int64_t shardID = world.map.getShardIDFromXY(xyID);
        if (shardID <= 0) continue;
        EmpireMapShardStatus& node = status.empireMap.emplace_back();
        node.shardID = shardID;
        node.ownershardID = -1;
        node.allianceID = -1;
        node.claimerShardID = -1;
        node.barbPresence = true;
        const auto city = cities.find(shardID);
        if (city == cities.end()) continue;
        node.numHutsDestroyed = city->second.destroyedHuts;
        if (!ShardIdentifier::isPlayerShard(shardID)) continue;
        node.activePlayers = static_cast<int16_t>(city->second.occupants.size());
        status.occupancyData[shardID] = std::move(city->second.occupants);
    }
    for (const SettlementDefinition& settlement : world.map.settlementLocations) {
        Settlements& entry = status.settlements.emplace_back();
        entry.SettlementID = settlement.shardID;
        entry.ProvinceID = settlement.provinceID;
        entry.OwningShardID = entry.claimerShardID = -1;
    }
}

/// Who owns what, and who wants it.
void fillOwners(World& world, EmpireStatus& status)
{
    std::map<int64_t, OwnedPlace> places;
    for (OwnedPlace& place : world.territory.all()) places[place.shardID] = std::move(place);
    const auto fill = [&](int64_t shardID, int64_t& owner, int32_t& captureIPs, int64_t& claimer, int32_t& claimerIPs) {
        const auto found = places.find(shardID);
        if (found == places.end()) return;
        owner = found->second.ownerShardID;
        captureIPs = found->second.captureIPs;
        for (const ShardClaim& claim : found->second.claims)
            if (claim.numIPs > claimerIPs) std::tie(claimer, claimerIPs) = std::tie(claim.claimerShardID, claim.numIPs);
    };
    for (EmpireMapShardStatus& node : status.empireMap)
        fill(node.shardID, node.ownershardID, node.captureIPs, node.claimerShardID, node.claimerIPs);
    for (Settlements& entry : status.settlements) {
        fill(entry.SettlementID, entry.OwningShardID, entry.CaptureIPs, entry.claimerShardID, entry.claimerIPs);
        entry.CommodityType = goodsOf(entry.SettlementID);
        const auto found = places.find(entry.SettlementID);
        entry.AmountCargoesRemaining = (found == places.end() ? OwnedPlace() : found->second).cargoes;
    }
}

void fillPlayers(World& world, EmpireChanges& changes)
{
    for (const int64_t userID : world.citizens.ids()) {
        const Citizen* citizen = world.citizens.read(userID);
        if (!citizen) continue;
        changes.userNames[userID] = citizen->userName;
        if (citizen->shield) changes.shields[userID] = *citizen->shield;
        changes.explorers.insert(changes.explorers.end(), citizen->explorers.begin(), citizen->explorers.end());
        for (const Legion& legion : citizen->legions)
            if (legion.destShard > 0 || legion.currentShard > 0) changes.legions.push_back(legion);
    }
    for (int house = 0; house < toInt(SenateGods::none); ++house) changes.houses.emplace_back().HouseID = house;
    for (const auto& [id, province] : world.map.provinceData) changes.activeProvinces.push_back(id);
}

}

void publishEmpire(World& world)
{
    EmpireStatus status;
    const GameSettingsDataCore settings = world.settings();
    status.currentEpoch = settings.currentEpoch;
    status.numRoundsPerEpoch = *settings.numRoundsPerEpoch;
    status.gloryPerRound = *settings.gloryPerRound;
    EmpireChanges changes;
    fillPlaces(world, status);
    fillOwners(world, status);
    fillPlayers(world, changes);

    EmpireFile::Context context;
    context.knownShardID = world.cityID();
    context.now = world.now();
    context.typeOf = [&world](int32_t xyID) {
        const MapDefinitionData* place = world.map.getMapData(xyID);
        return place ? place->type : ShardType{};
    };
    const int64_t number = world.updateID() - 1;  // what clients at the newest update ask for
    world.database().run("INSERT OR REPLACE INTO files (path, body) VALUES (?, ?)",
                         EmpireFile::path(world.plan.worldID, number),
                         EmpireFile::writeComplete(status, changes, context));
    world.database().run("DELETE FROM files WHERE path = ?", EmpireFile::path(world.plan.worldID, number - keptFiles));
}
