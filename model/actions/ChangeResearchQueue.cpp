#include "model/actions/ChangeResearchQueue.h"

#include "model/rules/ResearchQueue.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

std::vector<int32_t> listOf(const Player& player, bool withRunning)
{
    std::vector<int32_t> list;
    for (const ResearchQueueItem& item : player.researchQueue) list.push_back(toInt(item.researchItem));
    if (withRunning) list.push_back(toInt(player.currentResearch));
    std::ranges::sort(list);
    return list;
}

bool isWithRunning(const Player& player, const ResearchQueueChangeParams& request)
{
    return player.currentResearch != Researches::NONE && request.alteredQueue &&
           request.alteredQueue->size() == player.researchQueue.size() + 1;
}

}

ErrorCodes ChangeResearchQueue::check(const Player& player, const Params& request)
{
    std::vector<int32_t> order = request.alteredQueue.value_or(std::vector<int32_t>());
    std::ranges::sort(order);
    return order == listOf(player, isWithRunning(player, request)) ? kAccepted
                                                                   : ERROR_CODE_RESEARCH_QUEUE__MISMATCHED_QUEUES;
}

void ChangeResearchQueue::grant(Player& player, const Moment& moment, const Params& request)
{
    const bool withRunning = isWithRunning(player, request);
    player.researchQueue.clear();
    for (const int32_t research : request.alteredQueue.value_or(std::vector<int32_t>()))
        player.researchQueue.push_back({.researchItem = Researches(research), .queueID = ++player.lastQueueID});
    if (withRunning) {  // the one that ran begins anew when its turn comes
        dropCurrentResearch(player);
        startNextResearch(player, moment.now);
    }
}

Undo ChangeResearchQueue::foretell(Player& player, const Params& request)
{
    if (isWithRunning(player, request)) return {};
    const std::vector<ResearchQueueItem> before = player.researchQueue;
    for (size_t i = 0; i < before.size(); ++i) {
        const auto from = std::next(player.researchQueue.begin(), ptrdiff_t(i));
        const auto next = std::find_if(from, player.researchQueue.end(), [&](const ResearchQueueItem& item) {
            return toInt(item.researchItem) == (*request.alteredQueue)[i];
        });
        std::rotate(from, next, std::next(next));
    }
    // Unless the queue has moved on meanwhile.
    return [before](Player& player) {
        if (player.researchQueue.size() == before.size()) player.researchQueue = before;
    };
}
