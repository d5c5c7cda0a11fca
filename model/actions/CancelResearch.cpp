#include "model/actions/CancelResearch.h"

#include "model/rules/ResearchQueue.h"

ErrorCodes CancelResearch::check(const Player&, const Params&) { return kAccepted; }

ErrorCodes CancelResearch::grant(Player& player, const Moment& moment, const Params& request)
{
    if (request.queueID >= 0) {
        player.researchPoints += int32_t(std::erase_if(
            player.researchQueue, [&](const ResearchQueueItem& item) { return item.queueID == request.queueID; }));
    } else if (player.currentResearch != Researches::NONE && player.currentResearch == request.researchType) {
        ++player.researchPoints;  // another one may run by now: that goes on
        dropCurrentResearch(player);
        startNextResearch(player, moment.now);
    }
    return kAccepted;
}
