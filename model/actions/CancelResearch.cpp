#include "model/actions/CancelResearch.h"

#include "base/Find.h"
#include "model/rules/ResearchQueue.h"

namespace {

bool namesQueueEntry(const ResearchCancelParams& request) { return request.queueID >= 0; }

}

/// Fails if the research has been completed meanwhile.
ErrorCodes CancelResearch::check(const Player& player, const Params& request)
{
    const bool isPending =
        namesQueueEntry(request)
            ? contains(player.researchQueue, request.queueID, &ResearchQueueItem::queueID)
            : player.currentResearch != Researches::NONE && player.currentResearch == request.researchType;
    return isPending ? kAccepted : ErrorCodes::ERROR_CODE_RESEARCH_QUEUE__MISMATCHED_QUEUES;
}

void CancelResearch::grant(Player& player, const Moment& moment, const Params& request)
{
    // Each research costs one point, which is refunded.
    if (namesQueueEntry(request)) {
        player.researchPoints += int32_t(eraseFrom(player.researchQueue, request.queueID, &ResearchQueueItem::queueID));
    } else {
        ++player.researchPoints;
        cancelCurrentResearch(player);
        startNextResearch(player, moment.now);
    }
}
