#include "model/actions/CancelResearch.h"
#include "model/actions/ChangeResearchQueue.h"
#include "model/actions/RankUp.h"
#include "model/actions/StartResearch.h"
#include "world/CallTable.h"
#include "world/calls/Groups.h"

void addResearchCalls(CallTable& calls, World&)
{
    calls.on<StartResearch>();
    // Due researches are completed before any call is answered.
    calls.on<ResearchEndedParams>(
        [](Citizen&, const auto& request, auto& reply) { reply.researchCompleted = request.researchType; });
    calls.on<CancelResearch>();
    calls.on<ChangeResearchQueue>();
    calls.on<RankUp>();
}
