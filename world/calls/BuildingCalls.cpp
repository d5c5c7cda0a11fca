#include "model/actions/BuildingAction.h"
#include "model/actions/BuildingDonations.h"
#include "model/actions/BuildingsDelete.h"
#include "model/actions/CollectDailyCP.h"
#include "model/actions/CreateWorkerCommand.h"
#include "model/actions/ManageRoad.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/PlaceBuilding.h"
#include "model/actions/TownBuildings.h"
#include "model/actions/Warehouse.h"
#include "model/city/CityHistory.h"
#include "model/city/PlayerInSlot.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/PlayerSlots.h"
#include "model/shard/Tiles.h"
#include "world/CallTable.h"
#include "world/calls/Groups.h"
#include "world/news/Neighbours.h"
#include "world/war/Legions.h"

using ShardIdentifier::isResourceShard;

namespace {

/// Adds a donation to the city's history, and the new entry to the reply.
void addToHistory(Shard& shard, const Citizen& citizen, BuildingDonations_ReturnData& reply)
{
    const int buildingID = reply.donatedBuildingID;
    const buildingTypes type = shard.getBuildingPtr(buildingID)->Type();
    // An upgrade is ordered in place of a donation.
    const bool isUpgrade = reply.commodityDonated == Commodities::fakeCommand_DoUpgrade;
    if (reply.unlocked) reply.historySlot = addDonationUnlock(shard, citizen.userID, type, buildingID);
    else if (isUpgrade) reply.historySlot = addDonationUpgrade(shard, citizen.userID, type, buildingID);
    else
        reply.historySlot = addDonationHistory(shard, citizen.userID, buildingID,
                                               {{reply.commodityDonated, BuildingDonations::donatedAmount(reply)}});
    reply.numSlots = reply.historySlot >= 0 ? 1 : 0;
    if (reply.numSlots) reply.historyData = getHistoryData(shard, reply.historySlot, reply.numSlots);
}

/// Gives the owner of a building a share of the goods that a neighbour has collected from it, as far as there is room,
/// and counts the collection for the owner's command points of the next day.
void payOwner(World& world, Shard& shard, CreateWorkerCommand_ReturnData& reply)
{
    const auto building = buildingOn(shard, tileOfIndex(reply.selectedLocation));
    const Citizen* owner = building ? world.citizens.findResident(shard, building->Player()) : nullptr;
    const Commodities goods = reply.commodityType;
    reply.numResourcesToOwner = owner ? putIntoStore(shard, *owner, goods, reply.numResourcesToOwner) : 0;
    if (!owner) return;
    const PlayerID collector = shard.getBuildingPtr(reply.forumID)->Player();
    addCollectionHistory(shard, collector, goods, reply.numResourcesCollected, building->Player());
    addCollectionsByOthers(*shard.getPlayerSlot(building->Player()), goods, reply.numResourcesCollected);
}

/// Adds the legion of new barracks to the reply if it stands in the city, as the client shows it at once.
void addEnteredLegion(const Shard& city, const Citizen& citizen, PlaceBuilding_ReturnData& reply)
{
    const Legion* legion = findLegion(citizen, city.getBuildingPtr(reply.buildingID)->B4_LegionID());
    const auto marker = legion ? findMarker(city, *legion) : std::nullopt;
    if (!marker) return;
    reply.legionEntityID = legion->currentShardEntityID;
    reply.legionData = marker->getAsByteArray();
    reply.legions = citizen.legions;
}

}

void addBuildingCalls(CallTable& calls, World& world)
{
    calls.on<PlaceBuildingParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        if (isResourceShard(request.thisShardID)) calls.perform<BuildInTown>(citizen, request, reply);
        else calls.perform<PlaceBuilding>(citizen, request, reply);
        // Barracks from the vault have a legion already, which may be waiting outside the city.
        const bool isStored = request.transientID >= 0;
        if (!reply.Success || request.buildAction != buildingTypes::Barracks || !isStored) return;
        Shard& city = world.city(request.thisShardID)->shard;
        leadInWaitingLegions(world, citizen, city);
        addEnteredLegion(city, citizen, reply);
    });
    // Clients send this call to move a building or to upgrade it. In a town buildings can only be upgraded.
    calls.on<MoveBuildingParams>([&calls](Citizen& citizen, const auto& request, auto& reply) {
        if (isResourceShard(request.thisShardID)) calls.perform<UpgradeInTown>(citizen, request, reply);
        else calls.perform<MoveBuilding>(citizen, request, reply);
    });
    calls.on<BuildingsDelete>();
    calls.on<ManageRoadParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        calls.perform<ManageRoad>(citizen, request, reply);
        if (!reply.Success || citizen.tutorialState != TutorialStates::Build_PlaceRoad) return;
        advanceGuide(world, citizen, Call<ManageRoadParams>::kName);  // fills the well, which the client shows at once
        const Shard& city = world.cities.read(request.thisShardID)->shard;
        for (const Building& building : city.getUserBuildings(citizen.userID))
            if (building.Type() == buildingTypes::Well) {
                reply.wellID = building.buildingID;
                reply.tutorialWell = building.getAsByteArray();
            }
    });
    calls.on<CreateWorkerCommandParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        calls.perform<CreateWorkerCommand>(citizen, request, reply);
        City* city = world.city(request.thisShardID);
        if (reply.Success && reply.numResourcesToOwner > 0) payOwner(world, city->shard, reply);
        // After a refusal the client needs to know what is left: a neighbour may have been faster.
        const auto source = city && !reply.Success ? city->shard.findBuilding(request.sourceBuildingID) : std::nullopt;
        if (!source) return;
        reply.shardID = request.thisShardID;
        reply.updateID = city->shard.updateID;
        reply.dataBuildingID = source->buildingID;
        reply.buildingData = source->getAsByteArray();
    });
    calls.on<CollectDailyCP>();
    calls.on<BuildingAction>();
    calls.on<BuildingDonationsParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        calls.perform<BuildingDonations>(citizen, request, reply);
        if (!reply.Success) return;
        Shard& shard = world.city(request.thisShardID)->shard;
        addToHistory(shard, citizen, reply);
        if (reply.commodityDonated == Commodities::fakeCommand_DoUpgrade)
            reportToDonors(world, shard, citizen, *shard.getBuildingPtr(reply.donatedBuildingID));
    });
}
