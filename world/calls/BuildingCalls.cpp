#include "model/actions/BuildingAction.h"
#include "model/actions/BuildingDonations.h"
#include "model/actions/BuildingsDelete.h"
#include "model/actions/ChangeWharfType.h"
#include "model/actions/CreateWorkerCommand.h"
#include "model/actions/ManageRoad.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/PlaceBuilding.h"
#include "model/actions/WharfTrade.h"
#include "model/city/CityHistory.h"
#include "world/CallTable.h"
#include "world/calls/Topics.h"

namespace {

/// Gifts to the city go down in its history, which travels with the reply.
void remember(Shard& shard, const Citizen& citizen, BuildingDonations_ReturnData& reply)
{
    using enum Commodities;
    const int id = reply.donatedBuildingID;
    const buildingTypes type = shard.getBuildingPtr(id)->Type();
    if (reply.unlocked) reply.historySlot = addDonationUnlock(shard, citizen.userID, type, id);
    else if (reply.commodityDonated == fakeCommand_DoUpgrade)
        reply.historySlot = addDonationUpgrade(shard, citizen.userID, type, id);
    else
        reply.historySlot = addDonationHistory(shard, citizen.userID, id,
                                               {{Wood, reply.consumedWood},
                                                {Stone, reply.consumedStone},
                                                {Clay, reply.consumedClay},
                                                {Iron, reply.consumedIron},
                                                {Exotic_plants, reply.consumedExoticPlants},
                                                {Exotic_Animals, reply.consumedExoticAnimals},
                                                {Marble, reply.consumedMarble},
                                                {Gold, reply.consumedGold},
                                                {fakeCoin, reply.consumedCoin}});
    reply.numSlots = reply.historySlot >= 0;
    if (reply.numSlots) reply.historyData = getHistoryData(shard, reply.historySlot, reply.numSlots);
}

}

void addBuildingCalls(CallTable& calls, World& world)
{
    calls.on<PlaceBuilding>();
    calls.on<MoveBuilding>();
    calls.on<BuildingsDelete>();
    calls.on<ManageRoad>();
    calls.on<CreateWorkerCommand>();
    calls.on<BuildingAction>();
    calls.on<WharfTrade>();
    calls.on<ChangeWharfType>();
    calls.on<BuildingDonationsParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        calls.perform<BuildingDonations>(citizen, request, reply);
        if (reply.Success) remember(world.city(request.thisShardID)->shard, citizen, reply);
    });
}
