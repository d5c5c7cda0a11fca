#include "model/actions/AllianceMembership.h"
#include "model/actions/AllianceOffices.h"
#include "model/actions/HouseMembership.h"
#include "world/CallTable.h"
#include "world/calls/Groups.h"
#include "world/politics/LostHouses.h"
#include "world/politics/Membership.h"

namespace {

/// Returns the other alliance that the reply describes: the one that the player has decided about, or the one that
/// leads the house after a resignation.
const Alliance* findDescribedAlliance(const World& world, const Citizen& citizen,
                                      const HouseMemberStatusChangeParams& request)
{
    const bool hasStoodDown = request.status == AllianceHouseActions::StandDownAsDux;
    if (!hasStoodDown) return world.alliances.find(request.targetAllianceID);
    const auto leaders = world.alliances.leadersOf(world.alliances.houseOfPlayer(citizen.userID));
    return leaders.empty() ? nullptr : leaders.front();
}

/// Registers a deed. Every reply describes the player's alliance as it is now. Refusals do, too: the client's copy was
/// out of date, otherwise the client wouldn't have sent the deed.
template <class Deed> void on(CallTable& calls, World& world)
{
    calls.on<typename Deed::Params>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        const SenateGods house = world.alliances.houseOfPlayer(citizen.userID);
        changeHouse(world, world.alliances.allInHouse(house), citizen.userID,
                    [&] { calls.perform<Deed>(citizen, request, reply); });
        spreadAllianceNews(world);
        if constexpr (requires { reply.alliance; }) reply.alliance = describeOwnAlliance(world, citizen);
        if constexpr (requires { reply.allianceAppliedTo; })
            reply.allianceAppliedTo = idOf(world.alliances.appliedTo(citizen.userID));
        if constexpr (requires { reply.targetAlliance; })
            if (const Alliance* target = findDescribedAlliance(world, citizen, request))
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

    // For an alliance that no longer exists the call succeeds with an empty reply.
    calls.on<GetAllianceMemberDataParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        if (world.plan.isIsland()) return setError(reply, ErrorCodes::ERROR_CODE_FEATURE_UNAVAILABLE);
        if (const Alliance* alliance = world.alliances.find(request.allianceID))
            reply.alliance = describeAlliance(world, citizen, *alliance);
    });
}
