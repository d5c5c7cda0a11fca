#include "model/actions/CancelResearch.h"
#include "model/actions/ChangeResearchQueue.h"
#include "model/actions/RankUp.h"
#include "model/actions/StartResearch.h"

#include "world/CallTable.h"
#include "world/calls/Groups.h"
#include "world/players/Progress.h"

namespace {

constexpr int clientClockAhead = 15;  // seconds: this world's clock moves in steps of ten

}

void addResearchCalls(CallTable& calls, World& world)
{
    calls.on<StartResearch>();
    calls.on<ResearchEndedParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        finishResearches(world, citizen, clientClockAhead);
        reply.researchCompleted = request.researchType;
    });
    calls.on<CancelResearch>();
    calls.on<ChangeResearchQueue>();
    calls.on<RankUp>();
}
