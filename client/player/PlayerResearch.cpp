#include "client/player/PlayerResearch.h"

#include "base/Find.h"
#include "client/Act.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "model/actions/CancelResearch.h"
#include "model/actions/ChangeResearchQueue.h"
#include "model/actions/StartResearch.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"
#include "net/Networking.h"

namespace {

constexpr auto kPointsDelay = 6s;  // between the end of a research and the request for the new points

}

bool PlayerResearch::canResearch() const
{
    return m_user.researchPoints > 0 && m_user.currentResearch == Researches::NONE;
}

int PlayerResearch::getResearchLevel(Researches research) const
{
    return ::getResearchLevel(m_user.researches, research);
}

std::vector<ResearchItem> PlayerResearch::ResearchListPlusQueue() const { return researchesAfterQueue(m_user); }

int PlayerResearch::GetResearchLevelOfQueuedItem(Researches research, int slot) const
{
    const bool isInQueue = size_t(slot) < m_user.researchQueue.size();
    return ::getResearchLevel(researchesAfterQueue(m_user, isInQueue ? slot + 1 : 0), research);
}

int PlayerResearch::GetNumResearchesCompletedPlusQueue(int indexInQueue) const
{
    const int numAhead = indexInQueue < 0 ? int(m_user.researchQueue.size()) : indexInQueue;
    // + 1 for the entry itself. The running research is included in numCompletedResearches.
    return m_user.numCompletedResearches + numAhead + 1;
}

// ---- Asking the server

bool PlayerResearch::ResearchIsInProgress(Researches research) const
{
    return m_user.currentResearch == research ||
           contains(m_user.researchQueue, research, &ResearchQueueItem::researchItem);
}

void PlayerResearch::cancelResearch(int64_t queueID, Researches research, const Lifetime& owner,
                                    std::function<void()> cancelled)
{
    m_deeds.act<CancelResearch>({.queueID = queueID, .researchType = research}, owner,
                                [cancelled = std::move(cancelled)](const auto& reply) {
                                    if (reply.Success && cancelled) cancelled();
                                });
}

bool PlayerResearch::Research_SwapQueueLocations(int first, int second)
{
    const int size = int(m_user.researchQueue.size());
    if (first == second || first < 0 || second < 0 || first >= size || second >= size) return true;
    std::vector<int32_t> alteredQueue = ChangeResearchQueue::orderOf(m_user);
    std::swap(alteredQueue[first], alteredQueue[second]);
    return sendQueue(std::move(alteredQueue));
}

bool PlayerResearch::Research_SwapFirstQueueWithMain()
{
    std::vector<int32_t> alteredQueue = ChangeResearchQueue::orderOf(m_user);
    if (alteredQueue.empty()) return true;
    // The server sees from the additional entry that the first one is to run now.
    alteredQueue.insert(alteredQueue.begin() + 1, toInt(m_user.currentResearch));
    return sendQueue(std::move(alteredQueue));
}

bool PlayerResearch::sendQueue(std::vector<int32_t> alteredQueue)
{
    return m_deeds.act<ChangeResearchQueue>({.alteredQueue = std::move(alteredQueue)});
}

// ---- The clock

// The client completes a research kGrace after researchEndTime, so that the server does it first.

void PlayerResearch::update()
{
    const DateTime now = m_user.context.serverClock.getCurrentSystemTime();
    if (m_timeToAsk < now) {
        m_timeToAsk = DateTime::maximum();
        m_deeds.ask(CallKind::refresh(), ResearchEndedParams{.researchType = Researches::Imperial_Points_Cap},
                    m_lifetime);
    }
    // A deed that the server hasn't answered yet may have cancelled the current research.
    const bool canEnd = !m_deeds.isOnItsWay(Topic::Research);
    const std::vector<EndedResearch> completed =
        canEnd ? endResearches(m_user, now - kGrace) : std::vector<EndedResearch>();
    if (contains(completed, Researches::Imperial_Points_Cap, &EndedResearch::research))
        m_timeToAsk = now + kPointsDelay;
    if (!completed.empty()) m_user.rankOrResearchChanged();
    const bool canStart = m_user.currentResearch == Researches::NONE && !m_user.researchQueue.empty();
    if (canStart) startNextResearch(m_user, now);
    if (!completed.empty() || canStart) changed();
}

int64_t PlayerResearch::GetResearchDurationInMS(int numCompleted, int nextLevel, Researches research,
                                                std::optional<DateTime> start) const
{
    const DateTime from = start.value_or(m_user.context.serverClock.getCurrentSystemTime());
    return (getResearchDurationWithCards(m_user, numCompleted, nextLevel, research, from) + kGrace) / 1ms;
}

void PlayerResearch::forget() { m_timeToAsk = DateTime::maximum(); }

void PlayerResearch::changed() { m_user.context.notices.changed(Topic::Research); }

// Unused part of the agreed interface:

int PlayerResearch::GetResearchLevelPlusQueue(Researches research) const
{
    return ::getResearchLevel(ResearchListPlusQueue(), research);
}

void PlayerResearch::doResearch(Researches research, const Lifetime& owner, std::function<void()> started)
{
    m_deeds.act<StartResearch>({.researchType = research}, owner, [started = std::move(started)](const auto& reply) {
        if (reply.Success && started) started();
    });
}
