#include "model/actions/AllianceMembership.h"
#include "model/actions/AllianceOffices.h"
#include "model/actions/HouseMembership.h"
#include "world/Alliance.h"
#include "world/CallTable.h"
#include "world/calls/Topics.h"

namespace {

/// Every answer tells the player's own alliance as it is now, a refusal, too: what he saw was out of date.
template <class Deed> void on(CallTable& calls, World& world)
{
    calls.on<typename Deed::Params>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        calls.perform<Deed>(citizen, request, reply);
        spreadAllianceNews(world);
        if constexpr (requires { reply.alliance; }) reply.alliance = describeOwnAlliance(world, citizen);
        if constexpr (requires { reply.allianceAppliedTo; })
            reply.allianceAppliedTo = findAllianceAppliedTo(world, citizen);
        if constexpr (requires { reply.targetAlliance; })
            if (const Alliance* target = world.alliances.find(request.targetAllianceID))
                reply.targetAlliance = describeAlliance(world, citizen, *target);
        if constexpr (requires { request.status; })
            if (reply.Success && (request.status == AllianceHouseActions::StandDownAsPrinceps ||
                                  request.status == AllianceHouseActions::StandDownAsDux))
                citizen.lastResignation = world.now();
    });
}

}

void addAllianceCalls(CallTable& calls, World& world)
{
    on<CreateAlliance>(calls, world);
    on<JoinAlliance>(calls, world);
    on<LeaveAlliance>(calls, world);
    on<CastPrincepsVote>(calls, world);
    on<AllianceMemberStatusChange>(calls, world);
    on<JoinHouse>(calls, world);
    on<CastDuxVote>(calls, world);
    on<HouseMemberStatusChange>(calls, world);

    // An alliance that has ended is missing in a good answer.
    calls.on<GetAllianceMemberDataParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        if (world.plan.isIsland()) return setError(reply, ErrorCodes::ERROR_CODE_FEATURE_UNAVAILABLE);
        if (const Alliance* alliance = world.alliances.find(request.allianceID))
            reply.alliance = describeAlliance(world, citizen, *alliance);
    });
}
