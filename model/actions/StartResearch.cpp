#include "model/actions/StartResearch.h"

#include "base/Find.h"
#include "model/rules/ResearchOrder.h"
#include "model/rules/ResearchQueue.h"

#include <algorithm>

using enum ErrorCodes;

ErrorCodes StartResearch::check(const Player& player, const Moment& moment, const Params& request)
{
    const Researches research = request.researchType;
    const std::vector<ResearchItem> planned = researchesAfterQueue(player);
    if (getNumResearchLevels(research) < 1) return ERROR_CODE_START_RESEARCH__CANNOT_RESEARCH_THIS_ITEM;
    if (getResearchLevel(planned, research) >= getNumResearchLevels(research))
        return ERROR_CODE_START_RESEARCH__RESEARCH_MAXXED;
    if (!contains(getResearchOrder(player.rank, planned), research))
        return ERROR_CODE_START_RESEARCH__CANNOT_RESEARCH_THIS_ITEM;
    if (player.researchPoints < 1) return ERROR_CODE_START_RESEARCH__NO_RESEARCH_POINTS;
    if (player.currentResearch != Researches::NONE &&
        int(player.researchQueue.size()) >= getQueuePlaces(player, moment.now))
        return ERROR_CODE_START_RESEARCH__QUEUE_FULL;
    return kAccepted;
}

Figures StartResearch::figures(ErrorCodes refusal, const Player& player, const Moment& moment)
{
    // Without a place in the queue, the player has to wait until the current research ends.
    const bool hasNoPlaces = refusal == ERROR_CODE_START_RESEARCH__QUEUE_FULL && player.researchQueue.empty();
    return hasNoPlaces ? Figures{Figure::until(player.researchEndTime, moment.now)} : Figures();
}

void StartResearch::grant(Player& player, const Moment& moment, const Params& request)
{
    --player.researchPoints;
    player.researchQueue.push_back({.researchItem = request.researchType, .queueID = ++player.lastQueueID});
    if (player.currentResearch == Researches::NONE) startNextResearch(player, moment.now);
}

Undo StartResearch::predict(Player& player, const Params& request)
{
    int64_t queueID = 1;  // differs from those in the queue; the reply brings the final one
    for (const ResearchQueueItem& item : player.researchQueue) queueID = std::max(queueID, item.queueID + 1);
    --player.researchPoints;
    player.researchQueue.push_back({.researchItem = request.researchType, .queueID = queueID});
    return [research = request.researchType, queueID](Player& player) {
        ++player.researchPoints;
        const bool isWaiting = eraseFrom(player.researchQueue, queueID, &ResearchQueueItem::queueID) > 0;
        if (!isWaiting && player.currentResearch == research) cancelCurrentResearch(player);
    };
}
