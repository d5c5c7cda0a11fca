#include "model/records/ProgressCalls.h"
#include "model/rules/ScreensSeen.h"
#include "world/CallTable.h"
#include "world/calls/Topics.h"

void addQuestCalls(CallTable& calls, World&)
{
    calls.on<QuestActionParams>([](Citizen& citizen, const auto& request, auto& reply) {
        const auto flag = screenFlag(Statistics(request.data));
        if (request.questAction != Quest_Actions::FlagScreenViewed || !flag)
            return setError(reply, ErrorCodes::ERROR_CODE_QUEST_ACTION__UNKNOWN_ACTION);
        citizen.stats.*flag = true;
        reply.stats = citizen.stats;
    });
}
