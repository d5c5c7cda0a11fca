#include "model/records/ResearchCalls.h"

#include "world/CallTable.h"
#include "world/Progress.h"
#include "world/calls/Topics.h"

namespace {

/// What every reply about researches tells.
template <class Reply> void tellResearch(const Citizen& citizen, Reply& reply)
{
    reply.researchQueue = citizen.researchQueue;
    reply.currentResearch = citizen.currentResearch;
    reply.researchEndTime = citizen.researchEndTime;
    reply.numCompletedResearches = citizen.numCompletedResearches;
}

constexpr int clientClockAhead = 15;  // seconds: this world's clock moves in steps of ten

}

void addResearchCalls(CallTable& calls, World& world)
{
    calls.on<StartResearchParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        if (const ErrorCodes refusal = startResearch(world, citizen, request.researchType); refusal != kAccepted)
            return setError(reply, refusal);
        reply.researches = citizen.researches;
        tellResearch(citizen, reply);
    });
    calls.on<ResearchEndedParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        finishResearches(world, citizen, clientClockAhead);
        reply.researchCompleted = request.researchType;
        tellResearch(citizen, reply);
    });
    calls.on<ResearchCancelParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        cancelResearch(world, citizen, request.queueID);
        tellResearch(citizen, reply);
    });
    calls.on<ResearchQueueChangeParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        const ErrorCodes refusal =
            reorderResearches(world, citizen, request.alteredQueue.value_or(std::vector<int32_t>()));
        if (refusal != kAccepted) return setError(reply, refusal);
        tellResearch(citizen, reply);
    });
    calls.on<RankUpParams>([&world](Citizen& citizen, const auto&, auto& reply) {
        if (const ErrorCodes refusal = rankUp(world, citizen, reply.coinsAdded); refusal != kAccepted)
            setError(reply, refusal);
    });
}
