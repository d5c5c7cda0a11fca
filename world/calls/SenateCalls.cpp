#include "model/actions/SenateAction.h"
#include "model/actions/TributeHall.h"
#include "world/CallTable.h"
#include "world/calls/Groups.h"
#include "world/politics/Senate.h"

#include <algorithm>

void addSenateCalls(CallTable& calls, World& world)
{
    // A refusal also describes the senate as it is now, as the client's record was out of date.
    calls.on<SenateActionParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        const int seatBefore = world.senate.seatOf(citizen.userID);
        calls.perform<SenateAction>(citizen, request, reply);
        spreadSenateNews(world);
        reply.senateData = describeSenate(world, citizen);
        reply.action = request.senateAction;
        reply.god = request.senateGod;
        reply.targetNodeID = request.targetNodeID;
        reply.originalNodeID = std::max(seatBefore, Senate::kInAntechamber);  // also for players outside the senate
        reply.originalNodeNewUserID = world.senate.holderOf(seatBefore);
        reply.antechamber = listAntechamber(world, citizen.userID);
        reply.numInAntechamber = int32_t(world.senate.antechamber.size());
    });

    calls.on<CastTributeVote>();
    calls.on<TributeHall_CollectCommodityParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        calls.perform<CollectTribute>(citizen, request, reply);
        if (reply.Success) recordTributeCollection(world, request.slot);
    });
    calls.on<TributeHall_RefreshInfoParams>(
        [](Citizen& citizen, const auto&, auto& reply) { addTributeTimeAndVotes(citizen, reply); });
}
