#include "base/Find.h"
#include "model/actions/CityPolitics.h"
#include "model/actions/DonateGloryToHouse.h"
#include "world/CallTable.h"
#include "world/calls/Groups.h"
#include "world/citizens/Turn.h"
#include "world/homes/Evictions.h"
#include "world/politics/GloryOfCities.h"
#include "world/politics/Membership.h"
#include "world/politics/Rankings.h"

namespace {

/// Records that the player has given up the lead of a city. Otherwise the simulated citizens would elect the player
/// again at once.
void recordResignation(Citizen& citizen, int64_t cityShardID, DateTime now)
{
    put(citizen.cityResignations, {.shardID = cityShardID, .time = now}, &CityResignation::shardID);
}

}

void addCouncilCalls(CallTable& calls, World& world)
{
    calls.on<CastCityVoteParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        const City* city = world.cities.read(request.thisShardID);
        const auto ownSlot = slotIn(city, citizen.userID);
        const bool wasLeader = ownSlot && ownSlot->SR1_Status_IsLeader();
        calls.perform<CastCityVote>(citizen, request, reply);
        if (!reply.Success || !reply.targetIsNowLeader) return;
        // Leaders whose own votes make another resident the leader have resigned.
        if (wasLeader && request.targetUserID != citizen.userID)
            recordResignation(citizen, request.thisShardID, world.now());
        // Missed votes of neighbours may change the lead again. takeMissedTurns() updates the leader after them.
        if (!isTurnMissedIn(world, request.thisShardID))
            updateCityLeader(world, request.thisShardID, /*actorID=*/citizen.userID);
    });
    calls.on<CityLeaderActionParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        calls.perform<CityLeaderAction>(citizen, request, reply);
        if (!reply.Success) return;
        if (request.action == CityLeaderActions::ResignLeadership) {
            recordResignation(citizen, request.thisShardID, world.now());
            updateCityLeader(world, request.thisShardID, /*actorID=*/citizen.userID);
        } else if (request.action == CityLeaderActions::AppointDeputy ||
                   request.action == CityLeaderActions::RemoveDeputy) {
            reportOffice(world, request.thisShardID, request.targetUserID, /*isLeader=*/false,
                         request.action == CityLeaderActions::AppointDeputy);
        } else {  // the action has begun or cancelled an eviction
            announceEviction(world, citizen, request, reply);
        }
    });
    calls.on<DonateGloryToHouseParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        calls.perform<DonateGloryToHouse>(citizen, request, reply);
        if (reply.Success) scheduleGloryDelivery(world, request.shardID, reply);
    });
    calls.on<GetLeaderboardParams>(
        [rankings = std::make_shared<Rankings>(world)](Citizen&, const auto& request, auto& reply) {
            if (const ErrorCodes refusal = rankings->fillIn(request.leaderboardType, reply); refusal != kAccepted)
                setError(reply, refusal);
        });
}
