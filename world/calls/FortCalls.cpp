/*
 * Answers requests about a player's forts and the stock at a legion's home. The two lookups fill
 * the reply straight from the world's state and refuse with an error code, while planning and
 * repairing are left to deeds. Of these, only the repair of a building's defences has a follow-up
 * step here.
 */
#include "battle/forts/FortDeeds.h"
#include "model/rules/Legions.h"
#include "world/CallTable.h"
#include "world/calls/Groups.h"
#include "world/war/Forts.h"
#include "world/war/Legions.h"

using enum ErrorCodes;

void addFortCalls(CallTable& calls, World& world)
{
    calls.on<RefreshDefenseSetupsParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        const City* city = world.cities.read(request.thisShardID);
        if (!city) return setError(reply, ERROR_CODE_GENERIC_INVALID_SHARD);
        reply.forts = fortsIn(citizen, *city);
    });

    calls.on<battle::PlanFort>();
    calls.on<battle::PlanLegionFort>();
    calls.on<battle::RepairLegionFort>();
    calls.on<RepairBuildingDefenseSetupParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        // The deed sets Success, so it has to run before the check; after a refusal showForts() is
        // skipped.
        calls.perform<battle::RepairFort>(citizen, request, reply);
        if (reply.Success) showForts(world, citizen, request.thisShardID);
    });

    calls.on<GetLegionsHomeCommoditiesParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        const Legion* legion = findLegion(citizen, request.legionID);
        // The search covers only the player's own legions. A second one by owner then tells
        // another player's legion from an ID that nobody has.
        if (!legion)
            return setError(reply, findOwner(world, request.legionID)
                                       ? ERROR_CODE_GETLEGIONSHOMECOMMODITIES__INVALID_LEGION_OWNER
                                       : ERROR_CODE_GETLEGIONSHOMECOMMODITIES__INVALID_LEGION);
        // The stock is that of the legion's home, wherever the legion stands now.
        const auto store = readStore(world, citizen, legion->homeShard);
        if (!store) return setError(reply, ERROR_CODE_GETLEGIONSHOMECOMMODITIES__NOT_IN_SHARD);
        reply.legionID = legion->legionID;
        reply.shardID = legion->homeShard;
        reply.commodities.emplace(store->commodities.begin(), store->commodities.end());
    });
}
