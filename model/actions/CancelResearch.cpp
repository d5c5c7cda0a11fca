#include "model/actions/CancelResearch.h"

#include "model/rules/ResearchQueue.h"

#include <algorithm>

/// Fails if the research has been completed meanwhile.
ErrorCodes CancelResearch::check(const Player& player, const Params& request)
{
    const bool isCurrentOrQueued =
        request.queueID >= 0
            ? std::ranges::count(player.researchQueue, request.queueID, &ResearchQueueItem::queueID) > 0
            : player.currentResearch != Researches::NONE && player.currentResearch == request.researchType;
    return isCurrentOrQueued ? kAccepted : ErrorCodes::ERROR_CODE_RESEARCH_QUEUE__MISMATCHED_QUEUES;
}

void CancelResearch::grant(Player& player, const Moment& moment, const Params& request)
{
    if (request.queueID >= 0) {
        player.researchPoints += int32_t(std::erase_if(
            player.researchQueue, [&](const ResearchQueueItem& item) { return item.queueID == request.queueID; }));
    } else {
        ++player.researchPoints;
        cancelCurrentResearch(player);
        startNextResearch(player, moment.now);
    }
}
