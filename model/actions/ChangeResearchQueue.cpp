#include "model/actions/ChangeResearchQueue.h"

#include "base/Find.h"
#include "model/rules/ResearchQueue.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

/// Returns the numbers of the researches, sorted, so that lists in different orders can be compared.
std::vector<int32_t> listQueuedResearches(const Player& player, bool withCurrent)
{
    std::vector<int32_t> list = ChangeResearchQueue::orderOf(player);
    if (withCurrent) list.push_back(toInt(player.currentResearch));
    std::ranges::sort(list);
    return list;
}

/// The requested order includes the current research if it has one entry more than the queue.
bool includesCurrent(const Player& player, const ResearchQueueChangeParams& request)
{
    return player.currentResearch != Researches::NONE &&
           elementsOf(request.alteredQueue).size() == player.researchQueue.size() + 1;
}

/// Brings the queue into the order of the listed researches. Each keeps its queue ID, by which panels refer to it.
void arrange(std::vector<ResearchQueueItem>& queue, std::span<const int32_t> order)
{
    for (size_t i = 0; i < queue.size(); ++i) {
        const auto firstUnordered = queue.begin() + ptrdiff_t(i);
        const auto wanted =
            std::ranges::find(firstUnordered, queue.end(), Researches(order[i]), &ResearchQueueItem::researchItem);
        std::rotate(firstUnordered, wanted, wanted + 1);
    }
}

}

ErrorCodes ChangeResearchQueue::check(const Player& player, const Params& request)
{
    std::vector<int32_t> order = vectorOf(request.alteredQueue);
    std::ranges::sort(order);
    return order == listQueuedResearches(player, includesCurrent(player, request))
               ? kAccepted
               : ERROR_CODE_RESEARCH_QUEUE__MISMATCHED_QUEUES;
}

void ChangeResearchQueue::grant(Player& player, const Moment& moment, const Params& request)
{
    const bool interruptsCurrent = includesCurrent(player, request);
    if (interruptsCurrent)
        player.researchQueue.push_back({.researchItem = player.currentResearch, .queueID = ++player.lastQueueID});
    arrange(player.researchQueue, elementsOf(request.alteredQueue));
    if (interruptsCurrent) {  // the interrupted research starts again later
        cancelCurrentResearch(player);
        startNextResearch(player, moment.now);
    }
}

Undo ChangeResearchQueue::predict(Player& player, const Params& request)
{
    if (includesCurrent(player, request)) return {};  // only the server knows when the next research starts
    const std::vector<ResearchQueueItem> previousQueue = player.researchQueue;
    arrange(player.researchQueue, elementsOf(request.alteredQueue));
    // If a research of the queue has been started meanwhile, the previous queue would bring it back.
    return [previousQueue](Player& player) {
        if (player.researchQueue.size() == previousQueue.size()) player.researchQueue = previousQueue;
    };
}

std::vector<int32_t> ChangeResearchQueue::orderOf(const Player& player)
{
    return partOfEach(player.researchQueue, [](const ResearchQueueItem& item) { return toInt(item.researchItem); });
}
