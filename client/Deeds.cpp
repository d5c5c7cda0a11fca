#include "client/Deeds.h"

#include "base/Find.h"
#include "client/ClientContext.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "loc/texts/Error.h"
#include "model/rules/TutorialStages.h"
#include "net/AccountLine.h"

#include <algorithm>

namespace {

// Since an order was given
constexpr auto kLongestSilence = 8s;    // afterwards the player is told that the server is slow
constexpr auto kLongestDoubleTap = 1s;  // the same order within this time is a double tap

// Afterwards the next deed of a topic is sent even if the last one has no answer. It may revoke the last one, so it
// mustn't overtake a request that was lost and is repeated.
constexpr auto kTopicLockTime = 45s;

}

Deeds::Deeds(ClientContext& context, ClientUserData& user, ShardHandling& shards)
    : m_context(context),
      m_user(user),
      m_shards(shards),
      m_queues(size_t(Topic::Count), {ClickLock(context.clock, kTopicLockTime)})
{
}

const Shard* Deeds::city() const { return m_shards.playingShard(); }

std::optional<Store> Deeds::storeIn(int64_t cityShardID) const
{
    const auto* stock = m_user.stocks.getUserShardForumCommoditiesFromAnywhere(cityShardID, city());
    if (!stock) return {};
    Store store;
    store.shardID = cityShardID;
    store.commodities = stock->commodities;
    store.commodityCaps.assign(stock->caps.begin(), stock->caps.end());
    return store;
}

void Deeds::addToStore(int64_t cityShardID, Commodities commodity, int32_t amount, std::optional<int64_t> updateID)
{
    if (!updateID && city()) updateID = city()->updateID;
    if (updateID && cityShardID == m_user.game.PlayingShardID)
        return m_user.addCommoditiesToCurrentShard(*updateID, commodity, amount);
    std::optional<Store> store = storeIn(cityShardID);
    if (!store) return;
    if (amount < 0) store->take(commodity, -amount);
    else store->put(commodity, amount);
    m_user.stocks.takeOver(*store);
}

Moment Deeds::moment() const
{
    return {m_context.serverClock.getCurrentSystemTime(), m_user.map(), m_user.settings(),
            m_user.game.isOnFeedInWorld(), m_user.gloryRoundEndDate};
}

void Deeds::forget()
{
    m_lifetime.end();
    m_answers.clear();
    m_orders.clear();
    for (Queue& queue : m_queues) {
        queue.lock.called();  // releases it
        queue.beingSent.clear();
        queue.waiting.clear();
    }
}

/// Returns true if the same order has no answer yet: a player who reopens a panel and gives the order again must not
/// pay twice. The player is told of the refusal, except after a double tap.
bool Deeds::refuseRepetition(const std::string& order) const
{
    const auto* earlier = findIn(m_orders, order);
    if (!earlier) return false;
    const int64_t elapsed = m_context.clock.machineMilliseconds() - earlier->time;
    // kAccepted shows the text as a note, not as an error.
    if (elapsed > kLongestDoubleTap / 1ms) m_context.showError(kAccepted, Loc::Error::key_OrderIsOnItsWay());
    return true;
}

bool Deeds::isBlockedByGuide(std::string_view callName) const
{
    const auto deed = tutorialCallOf(callName);
    return deed && m_user.tutorial.blocks(*deed);
}

bool Deeds::isOnItsWay(Topic topic) const
{
    return std::ranges::any_of(m_orders, [topic](const auto& entry) { return entry.second.topic == topic; });
}

bool Deeds::isAnswerLate(std::string_view callName) const
{
    return std::ranges::any_of(m_orders, [callName](const auto& entry) {
        const auto& [order, sent] = entry;
        return sent.isPlayerTold && order.starts_with(callName);
    });
}

void Deeds::enqueue(Topic topic, Queue::Order order)
{
    Queue& queue = m_queues[size_t(topic)];
    queue.waiting.push_back(std::move(order));
    sendNext(topic);
    if (!queue.waiting.empty()) queue.waiting.back().hasWaited = true;
    m_context.notices.changed(topic);  // panels show that the order is on its way
}

void Deeds::sendNext(Topic topic)
{
    // The world would refuse a card that the account server hasn't sold yet.
    if (topic == Topic::Cards && m_context.accounts.isPurchasing()) return;
    Queue& queue = m_queues[size_t(topic)];
    while (!queue.waiting.empty()) {
        const bool hasTakenLock = queue.lock.canCall();
        if (!hasTakenLock) return;
        const Queue::Order next = std::move(queue.waiting.front());
        queue.waiting.pop_front();
        queue.beingSent = next.text;
        if (!next.trySending(next.hasWaited)) finish(topic, next.text);
    }
}

void Deeds::finish(Topic topic, const std::string& order)
{
    m_orders.erase(order);
    if (topic == Topic::Count) return;  // a deed without a topic isn't in a queue
    m_context.notices.changed(topic);
    Queue& queue = m_queues[size_t(topic)];
    if (queue.beingSent != order) return;  // the order has timed out, and another one is being sent
    queue.beingSent.clear();
    queue.lock.called();
}

void Deeds::update()
{
    for (size_t topic = 0; topic < m_queues.size(); ++topic) sendNext(Topic(topic));
    const int64_t now = m_context.clock.machineMilliseconds();
    for (auto& [order, sent] : m_orders) {
        if (sent.isPlayerTold || now - sent.time <= kLongestSilence / 1ms) continue;
        sent.isPlayerTold = true;
        m_context.showError(kAccepted, Loc::Error::key_ServerIsSlow());
    }
}
