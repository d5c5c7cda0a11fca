#pragma once

#include "base/Lifetime.h"
#include "client/ClickLock.h"
#include "model/Topic.h"
#include "model/actions/Deed.h"
#include "model/actions/Moment.h"
#include "model/records/Call.h"
#include "model/rules/Store.h"
#include "net/CallKind.h"

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class ClientContext;
class ClientUserData;
class Shard;
class ShardHandling;

/// Sends the player's deeds to the server, one at a time for each topic. Client has these functions, too. Include
/// client/Act.h to use them.
class Deeds {
public:
    Deeds(ClientContext& context, ClientUserData& user, ShardHandling& shards);

    /// Returns kAccepted if the rules allow a deed, otherwise the reason for the refusal. Buttons use the same check as
    /// the server.
    template <class Deed> ErrorCodes check(const typename Deed::Params& request);
    /// Explains to the player why a deed isn't allowed: "This legion is still on the march. It arrives in 4h 12m."
    /// Empty if it is allowed.
    template <class Deed> std::string explain(const typename Deed::Params& request);
    /// The current time and settings, for functions that call the rules directly.
    Moment moment() const;

    /// Checks the deed and sends it to the server. The client's state has been updated when `then` receives the answer.
    /// While another deed of the same topic is being sent, the new one waits; then it is checked again, and `then` also
    /// receives a refusal by this second check. Returns false if the deed won't be sent: the rules refuse it at once,
    /// or the same order is already on its way.
    template <class Deed>
    bool act(typename Deed::Params request, const Lifetime& owner = Lifetime::forever(),
             std::function<void(const typename Deed::ReturnData&)> then = {});

    /// Sends a call that the rules needn't check first, and takes over the balances in the answer. An answer younger
    /// than `maxAge` is reused at once. Networking::send() is for classes that have no Deeds, such as the parts of
    /// ClientUserData, and for battles, which take over their answers themselves.
    template <class Params>
    void ask(CallKind kind, const Params& request, const Lifetime& owner,
             std::function<void(const typename Call<Params>::ReturnData&)> then = {},
             std::chrono::milliseconds maxAge = {});

    /// Returns whether an order of this topic has no answer yet. Buttons, rings and hints ask this, so that they wait
    /// for the answer to the order itself.
    bool isOnItsWay(Topic topic) const;
    /// Returns whether exactly this order has no answer yet.
    template <class Deed> bool isOnItsWay(typename Deed::Params request) const;

    /// Returns whether any order has no answer yet. It may still wait here for the one before it.
    bool hasOrders() const { return !m_orders.empty(); }
    /// Returns whether the answer to an order is so late that the player has been told. `callName` limits this to
    /// orders of one kind.
    bool isAnswerLate(std::string_view callName = {}) const;
    /// Sends the next deeds of topics whose lock has timed out. Called once a frame.
    void update();
    void forget();

    /// Returns the player's store in a city. If it isn't known yet, returns none and requests it.
    std::optional<Store> storeIn(int64_t cityShardID) const;
    /// Adds goods that the server has given to the player in a city. A negative amount removes what it has taken.
    /// `updateID` is the reply's, if it has one.
    void addToStore(int64_t cityShardID, Commodities commodity, int32_t amount, std::optional<int64_t> updateID = {});

private:
    /// The deeds of one topic: one is being sent, the others wait in the order in which they were given.
    struct Queue {
        ClickLock lock;
        std::string beingSent;  // text of the order; empty = none
        struct Order {
            std::string text;  // the call and its request, which tell whether two orders are the same
            std::function<bool(bool hasWaited)> trySending;  // returns false if the rules refuse it now
            bool hasWaited = false;                          // for another order of the topic
        };
        std::deque<Order> waiting;
    };
    /// Returns the text by which an order is recognised. Sets the city of an order in the city on the screen.
    template <class Deed> std::string describe(typename Deed::Params& request) const;
    bool refuseRepetition(const std::string& order) const;
    bool isBlockedByGuide(std::string_view callName) const;
    void enqueue(Topic topic, Queue::Order order);
    /// Forgets an order after its answer or refusal.
    void finish(Topic topic, const std::string& order);
    void sendNext(Topic topic);

    template <class Deed> ErrorCodes checkAgain(const typename Deed::Params& request);
    template <class Deed>
    void send(const typename Deed::Params& request, const std::string& order,
              const std::function<void(const typename Deed::ReturnData&)>& then);
    template <class Deed> void takeOver(const typename Deed::Params& request, const typename Deed::ReturnData& reply);
    template <class Deed> std::string explain(ErrorCodes refusal, const typename Deed::Params& request);
    template <class Deed> struct Finder;
    const Shard* city() const;

    ClientContext& m_context;
    ClientUserData& m_user;
    ShardHandling& m_shards;
    std::vector<Queue> m_queues;  // by topic
    struct SentOrder {
        Topic topic;
        int64_t time;               // in milliseconds of the machine's clock
        bool isPlayerTold = false;  // the player knows that the answer is slow
    };
    std::map<std::string, SentOrder> m_orders;  // orders without an answer yet, by text
    struct CachedAnswer {
        int64_t time;  // in milliseconds of the game's clock
        std::shared_ptr<const void> reply;
    };
    std::map<std::string, CachedAnswer> m_answers;  // by call and request
    Lifetime m_lifetime;
};
