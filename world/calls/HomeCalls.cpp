#include "base/Find.h"
#include "battle/forts/Forts.h"
#include "model/actions/NewHome.h"
#include "model/rules/Belongings.h"
#include "world/CallTable.h"
#include "world/calls/Groups.h"
#include "world/homes/Emigration.h"
#include "world/homes/Homes.h"
#include "world/war/Battles.h"

namespace {

/// Adds a new home to the reply. After a refusal or a reservation the reply only has the city's residents and the
/// cities that are closed to the player, who may have been evicted since the login.
template <class Reply> void addHomeToReply(World& world, const Citizen& citizen, int64_t cityShardID, Reply& reply)
{
    reply.occupancyData = world.places.occupantsFor(citizen.userID, cityShardID, world.now());
    reply.evictionBlockInfo = citizen.evictionBlockInfo;
    if (!reply.Success || reply.preAllocate) return;
    reply.cityData = citizen.cityData;
    reply.userShardEntries = listHomes(world, citizen);
    reply.transientItems = citizen.transientItems;
    reply.legions = citizen.legions;
    if (const City* city = world.cities.read(cityShardID)) {
        reply.newPlayer = toInt(city->shard.findPlayer(citizen.userID));
        addNewForum(city->shard, citizen.userID, reply);
    }
}

/// Carries out a deed of two calls: the first reserves a plot (`preAllocate`), the second settles on it.
/// The deed refuses a home that the player doesn't have (`cityID` -1).
template <class Deed>
void settleHome(CallTable& calls, World& world, Citizen& citizen, const typename Deed::Params& request, int cityID,
                int64_t cityShardID, int forumSlot, typename Deed::ReturnData& reply)
{
    calls.perform<Deed>(citizen, request, reply);
    if (reply.Success && !request.preAllocate && !settleOn(world, citizen, cityShardID, forumSlot, cityID))
        setError(reply, ErrorCodes::ERROR_CODE_ADD_USER_TO_SHARD__NO_SPACE);
    addHomeToReply(world, citizen, cityShardID, reply);
}

}

void addHomeCalls(CallTable& calls, World& world)
{
    calls.on<AddUserToShardParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        settleHome<AddUserToShard>(calls, world, citizen, request, request.cityID, request.thisShardID, request.slot,
                                   reply);
    });
    calls.on<MoveShardsParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        if (world.plan.isIsland()) {
            for (const auto flag : NotificationStates::kVaultFlags)  // the buildings will be in the vault
                setFlagState(citizen.notificationFlags, flag, false);
            const ErrorCodes refusal = emigrate(world, citizen, request);
            if (refusal != kAccepted) return setError(reply, refusal);
            reply.crossworld = true;  // the player has to log in to the other world
            return;
        }
        const City* home = world.cities.read(request.oldShardID);
        if (!home && world.places.livesIn(citizen.userID, request.oldShardID))  // the buildings couldn't come along
            return refuseUnreadableCity(reply);
        const bool isFighting = hasTimedBattle(citizen) || battle::isAttackingFrom(citizen, request.oldShardID);
        if (home && (isFighting || battle::isInFight(home->shard, citizen, world.now())))
            return setError(reply, ErrorCodes::ERROR_CODE_ADD_USER_TO_SHARD__CITY_UNDERATTACK_BY_USERS);
        const int cityID = cityIDAt(citizen, request.oldShardID);
        settleHome<MoveShards>(calls, world, citizen, request, cityID, request.newShardID, request.forumSlot, reply);
    });
    // Newcomers on their island ask whether a plot of the main world is free. They have no session there.
    calls.onWithoutSession<PreMoveShardsCWParams>([&world](const auto& request, auto& reply) {
        const int64_t cityShardID = request.newShardID;
        const ErrorCodes refusal = !world.worlds.accountOf(request.token)
                                       ? ErrorCodes::ERROR_CODE_INVALID_LOGIN_TOKEN
                                       : checkPlotForNewcomer(world, cityShardID, request.forumSlot);
        if (refusal != kAccepted) setError(reply, refusal);
        reply.newShardID = cityShardID;
        reply.occupancyData = world.places.occupantsFor(kNewcomer, cityShardID, world.now());
    });
    calls.on<GetUserShardInfoParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        if (!world.map.hasShard(request.thisShardID))
            return setError(reply, ErrorCodes::ERROR_CODE_GENERIC_INVALID_SHARD);
        reply.userID = citizen.userID;
        reply.shardID = request.thisShardID;
        reply.legions =
            allWhere(citizen.legions, [&](const Legion& legion) { return legion.currentShard == request.thisShardID; });
    });
}
