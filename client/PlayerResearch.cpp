#include "client/PlayerResearch.h"

#include "client/ClientContext.h"
#include "client/ClientUserData.h"
#include "client/Notices.h"
#include "client/ServerClock.h"
#include "model/records/ResearchCalls.h"
#include "model/rules/Cards.h"
#include "model/rules/ResearchRules.h"
#include "net/Networking.h"

#include <algorithm>

namespace {

constexpr int64_t graceSeconds = 5;  // the server ends a research first
constexpr int64_t delayedEndSeconds = 6;

}

PlayerResearch::PlayerResearch(ClientUserData& user) : m_user(user), m_researchLock(user.context.clock) {}

int32_t PlayerResearch::getResearchLevel(Researches research) const
{
    return ::getResearchLevel(m_user.researches, research);
}

std::vector<ResearchItem> PlayerResearch::ResearchListPlusQueue() const
{
    std::vector<ResearchItem> list = m_user.researches;
    const auto add = [&](Researches research) {
        if (research == Researches::NONE) return;
        const auto known = std::ranges::find(list, research, &ResearchItem::researchItem);
        if (known != list.end()) {
            ++known->level;
            return;
        }
        ResearchItem& item = list.emplace_back();
        item.researchItem = research;
        item.level = 1;
    };
    add(currentResearch);
    for (const ResearchQueueItem& item : researchQueue) add(item.researchItem);
    return list;
}

int32_t PlayerResearch::GetResearchLevelPlusQueue(Researches research) const
{
    return ::getResearchLevel(ResearchListPlusQueue(), research);
}

int32_t PlayerResearch::GetResearchLevelOfQueuedItem(Researches research, int slot) const
{
    int32_t level = getResearchLevel(research) + (currentResearch == research);
    if (slot < 0 || size_t(slot) >= researchQueue.size()) return level;
    for (int i = 0; i <= slot; ++i) level += researchQueue[size_t(i)].researchItem == research;
    return level;
}

bool PlayerResearch::ResearchIsInProgress(Researches research) const
{
    return currentResearch == research ||
           std::ranges::find(researchQueue, research, &ResearchQueueItem::researchItem) != researchQueue.end();
}

int32_t PlayerResearch::GetNumResearchesCompletedPlusQueue(int indexInQueue) const
{
    return numCompletedResearches + (indexInQueue < 0 ? int32_t(researchQueue.size()) : indexInQueue) + 1;
}

// ---- Asking the server

void PlayerResearch::doResearch(Researches research, const Lifetime& owner, std::function<void()> started)
{
    if (GetResearchLevelPlusQueue(research) >= getNumResearchLevels(research) || !m_researchLock.canCall()) return;
    StartResearchParams request;
    request.researchType = research;
    m_user.context.calls.send(request, m_lifetime,
                              [this, watch = owner.watch(), started](const StartResearch_ReturnData& reply) {
                                  m_researchLock.called();
                                  if (!reply.Success || !reply.researches) return;
                                  m_user.researches = *reply.researches;
                                  takeOver(reply);
                                  if (!watch.isOver() && started) started();
                              });
}

void PlayerResearch::cancelResearch(int64_t queueID, Researches research, const Lifetime& owner,
                                    std::function<void()> cancelled)
{
    if (!m_researchLock.canCall()) return;
    ResearchCancelParams request;
    request.queueID = queueID;
    request.researchType = research;
    m_user.context.calls.send(request, m_lifetime,
                              [this, watch = owner.watch(), cancelled](const ResearchCancel_ReturnData& reply) {
                                  m_researchLock.called();
                                  if (!reply.Success) return;
                                  takeOver(reply);
                                  if (!watch.isOver() && cancelled) cancelled();
                              });
}

bool PlayerResearch::Research_SwapQueueLocations(int first, int second)
{
    const int size = int(researchQueue.size());
    if (m_researchLock.IsInCooldown()) return false;
    if (first == second || first < 0 || second < 0 || first >= size || second >= size) return true;
    std::vector<int32_t> order;
    for (const ResearchQueueItem& item : researchQueue) order.push_back(toInt(item.researchItem));
    std::swap(order[size_t(first)], order[size_t(second)]);
    std::swap(researchQueue[size_t(first)], researchQueue[size_t(second)]);
    sendQueue(std::move(order), first, second);
    return true;
}

bool PlayerResearch::Research_SwapFirstQueueWithMain()
{
    if (m_researchLock.IsInCooldown()) return false;
    if (researchQueue.empty()) return true;
    std::vector<int32_t> order = {toInt(researchQueue[0].researchItem), toInt(currentResearch)};
    for (size_t i = 1; i < researchQueue.size(); ++i) order.push_back(toInt(researchQueue[i].researchItem));
    sendQueue(std::move(order), 0, 0);
    return true;
}

void PlayerResearch::sendQueue(std::vector<int32_t> order, int first, int second)
{
    m_researchLock.canCall();
    changed();
    ResearchQueueChangeParams request;
    request.alteredQueue = std::move(order);
    m_user.context.calls.send(request, m_lifetime, [this, first, second](const ResearchQueueChange_ReturnData& reply) {
        m_researchLock.called();
        if (reply.Success) return takeOver(reply);
        // Refused: the two change places again, unless the queue has moved on meanwhile.
        if (size_t(std::max(first, second)) < researchQueue.size())
            std::swap(researchQueue[size_t(first)], researchQueue[size_t(second)]);
        changed();
    });
}

// ---- The clock

void PlayerResearch::update()
{
    const DateTime now = m_user.context.serverClock.getCurrentSystemTime();
    if (m_delayedEnd != Researches::NONE && m_delayedEndTime < now)
        sendResearchEnded(std::exchange(m_delayedEnd, Researches::NONE));
    if (currentResearch != Researches::NONE && researchEndTime < now.plusSeconds(-graceSeconds))
        endCurrentResearch(now);
    if (currentResearch != Researches::NONE || researchQueue.empty()) return;

    currentResearch = researchQueue.front().researchItem;
    researchQueue.erase(researchQueue.begin());
    ++numCompletedResearches;
    const int64_t duration =
        GetResearchDurationInMS(numCompletedResearches, getResearchLevel(currentResearch) + 1, currentResearch);
    researchEndTime = {now.ticks + (duration - graceSeconds * 1'000) * DateTime::ticksPerMillisecond, now.kind};
    changed();
}

int64_t PlayerResearch::GetResearchDurationInMS(int numCompleted, int nextLevel, Researches research) const
{
    auto duration = static_cast<float>(getResearchDuration(numCompleted, nextLevel, research, m_user.CurrentEpoch()));
    for (const InPlayAccountCard& card : m_user.AccountCardsActive()) {
        const CardDefinitionData* definition = getCardDefinition(card.cardType);
        const bool isBoost = definition && definition->effectType == CardEffectType::Research_Speed_Boost;
        if (isBoost && definition->fEffectValue > 0) duration /= definition->fEffectValue;
    }
    return static_cast<int64_t>(duration + graceSeconds * 1'000);
}

void PlayerResearch::endCurrentResearch(DateTime now)
{
    const Researches ended = std::exchange(currentResearch, Researches::NONE);
    const int level = getResearchLevel(ended);
    addLocalResearch(ended);
    if (ended == Researches::Imperial_Points_Cap) {
        m_delayedEnd = ended;
        m_delayedEndTime = now.plusSeconds(delayedEndSeconds);
    }
    // Each level of politics opens the temple of one god more.
    constexpr int numGods = 7, betweenGods = 10;
    if (ended == Researches::Senate_Politics && level < numGods) {
        const int worship = toInt(Researches::Senate_God_Ceres_Worship) + level * betweenGods;
        addLocalResearch(Researches(worship));
        addLocalResearch(Researches(worship + 1));
    }
    m_user.researchEnded(ended);
    changed();
}

void PlayerResearch::addLocalResearch(Researches research)
{
    const auto known = std::ranges::find(m_user.researches, research, &ResearchItem::researchItem);
    if (known != m_user.researches.end() && known->level > 0) {
        if (known->level < getNumResearchLevels(research)) ++known->level;
        return;
    }
    const auto begin = [this](Researches started) {
        const auto entry = std::ranges::find(m_user.researches, started, &ResearchItem::researchItem);
        ResearchItem& item = entry != m_user.researches.end() ? *entry : m_user.researches.emplace_back();
        item.researchItem = started;
        item.level = std::max(item.level, 1);
    };
    // What it brings along may bring something along itself.
    for (Researches next = research; next != Researches::NONE; next = getAttachedResearch(next)) begin(next);
}

void PlayerResearch::sendResearchEnded(Researches research)
{
    ResearchEndedParams request;
    request.researchType = research;
    m_user.context.calls.send(request, m_lifetime, [this](const ResearchEnded_ReturnData& reply) {
        if (!reply.Success) return;
        takeOver(reply);
        if (reply.researchCompleted == Researches::Imperial_Points_Cap) m_user.takeOver(reply);
    });
}

void PlayerResearch::forget()
{
    m_user.researches.clear();
    researchQueue.clear();
    currentResearch = m_delayedEnd = Researches::NONE;
    researchEndTime = DateTime::maximum();
    numResearchPoints = numCompletedResearches = 0;
    m_researchLock.called();
}

void PlayerResearch::changed() { m_user.context.notices.changed(Topic::Research); }
